/*
 * Renders one market of a contest: a heading with the amount invested in it, then a row for each
 * outcome, keyed by its order context hash.
 */
import type { PortfolioMarketGroup } from '@quorvex/exchange/holdings'
import { MoneyText, SectionHeader, VStack } from '@quorvex/ui'
import { OutcomeRow } from './OutcomeRow'

export function MarketBreakdown({ market }: { market: PortfolioMarketGroup }) {
  return (
    <VStack gap="sm">
      <SectionHeader
        title={market.label}
        right={<MoneyText amount={market.invested} size="numSm" tone="secondary" />}
      />
      {market.entries.map(entry => (
        <OutcomeRow key={entry.order_context_hash} entry={entry} />
      ))}
    </VStack>
  )
}
