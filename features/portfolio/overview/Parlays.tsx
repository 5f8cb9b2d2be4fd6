/*
 * Lays out the parlay cards in a grid of up to two columns under a common heading.
 */
import type { PortfolioEntry } from '@quorvex/api'
import { ContentContainer, Grid, SectionHeader, spacing, VStack } from '@quorvex/ui'
import { ParlayCard } from './ParlayCard'

export function Parlays({ entries }: { entries: PortfolioEntry[] }) {
  // Returns early so that no heading stands above an empty grid.
  if (entries.length === 0) return null
  return (
    <ContentContainer width="wide" style={{ paddingTop: spacing.xl }}>
      <VStack gap="sm">
        <SectionHeader title="Parlays" />
        <Grid min={340} maxColumns={2}>
          {entries.map(entry => (
            <ParlayCard key={entry.order_context_hash} entry={entry} />
          ))}
        </Grid>
      </VStack>
    </ContentContainer>
  )
}
