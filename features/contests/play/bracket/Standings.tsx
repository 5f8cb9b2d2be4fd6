/*
 * Lists the brackets of a contest in the order in which the rows arrive, without sorting or
 * ranking them. The player's own row is found by its entry id, and the caption under each name
 * comes from a helper that looks up the picked champion in the map of side names.
 */
import type { BracketStanding, MarketType } from '@quorvex/api'
import { money } from '@quorvex/exchange/engagements'
import { Badge, Card, HStack, SectionHeader, Text, VStack } from '@quorvex/ui'

type StandingsProps = {
  rows: BracketStanding[]
  /** Names of the sides, keyed by id. */
  names: ReadonlyMap<string, string>
  /**
   * Compared strictly with each row's id after that is turned into a string, so a number here
   * would never match.
   */
  ownEntryId: string
  marketType?: MarketType
}

/** Lists brackets instead of players, because a player can have several. */
export function Standings({ rows, names, ownEntryId, marketType }: StandingsProps) {
  if (rows.length === 0) return null
  return (
    <VStack gap="sm">
      <SectionHeader title="Standings" />
      {rows.map(row => {
        // Missing winnings count as 0 and hide the amount. A missing place shows a dash, and an
        // empty name falls back to the id, such as “Bracket 12”.
        const { entry_id, entry_name, place, winnings = 0 } = row
        return (
          <Card key={String(entry_id)} padding="md">
            <HStack gap="md">
              <Text variant="num" color="textSecondary">
                {place ? `#${place}` : '—'}
              </Text>
              <VStack gap="none" flex={1}>
                <Text variant="bodyMedium" numberOfLines={1}>
                  {entry_name || `Bracket ${entry_id}`}
                </Text>
                <Text variant="caption" color="textSecondary">
                  {pointsText(row, names)}
                </Text>
              </VStack>
              {String(entry_id) === ownEntryId && <Badge label="You" tone="primary" />}
              {winnings > 0 && (
                <Text variant="num" color="positive">
                  {money(winnings, marketType)}
                </Text>
              )}
            </HStack>
          </Card>
        )
      })}
    </VStack>
  )
}

/**
 * With 12 points, 40 possible and the champion Ants, returns “12 pts · 40 possible · Ants”. If the
 * map lacks that side, the last part reads “champion picked”.
 */
function pointsText(row: BracketStanding, names: StandingsProps['names']): string {
  const { points = 0, possible_points = 0, champion_side_id: champion } = row
  const text = `${points} pts · ${possible_points} possible`
  return champion ? `${text} · ${names.get(String(champion)) ?? 'champion picked'}` : text
}
