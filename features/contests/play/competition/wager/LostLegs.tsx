/*
 * Renders a warning card that gives a line to each leg in a map of reasons, in the map's insertion
 * order. Titles are looked up by hash in the contest's contracts, and an empty map renders
 * nothing.
 */
import type { CompetitionContract, OrderContextHash } from '@quorvex/api'
import { counted } from '@quorvex/exchange/engagements'
import { Card, Text } from '@quorvex/ui'

type LostLegsProps = {
  contracts?: CompetitionContract[]
  reasons: ReadonlyMap<OrderContextHash, string>
}

/** Says which legs have left a parlay while it was being built, and why. */
export function LostLegs({ contracts = [], reasons }: LostLegsProps) {
  if (reasons.size === 0) return null
  // The contracts may be absent, so a leg without a match still gets its line and reason.
  const titleOf = (leg: OrderContextHash) =>
    contracts.find(({ order_context_hash }) => order_context_hash === leg)?.title ?? 'A selection'
  return (
    <Card gap="xs" testID="parlay-lost">
      <Text color="warning">{`Your parlay has lost ${counted(reasons.size, 'leg')}:`}</Text>
      {[...reasons].map(([leg, reason]) => (
        <Text key={leg} variant="caption" color="textSecondary">
          {`· ${titleOf(leg)} — ${reason}`}
        </Text>
      ))}
    </Card>
  )
}
