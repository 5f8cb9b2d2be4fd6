/*
 * Lists parlays as cards under one heading, or renders nothing when there are none. The list hands
 * the market type and a title lookup down to each card, which derives its texts from the parlay
 * record and keeps no state.
 */
import type { CompetitionParlay, MarketType } from '@quorvex/api'
import { currencyOf } from '@quorvex/exchange/money'
import { formatAmerican } from '@quorvex/exchange/odds'
import { Badge, Card, HStack, SectionHeader, Text, VStack } from '@quorvex/ui'

type OwnParlaysProps = {
  parlays: CompetitionParlay[]
  marketType?: MarketType
  titleOf: (hash: string) => string
}

export function OwnParlays({ parlays, marketType, titleOf }: OwnParlaysProps) {
  if (parlays.length === 0) return null
  return (
    <VStack gap="md">
      <SectionHeader title="Your parlays" />
      {parlays.map(parlay => (
        <Parlay
          key={parlay.competition_parlay_id}
          parlay={parlay}
          marketType={marketType}
          titleOf={titleOf}
        />
      ))}
    </VStack>
  )
}

type ParlayProps = Omit<OwnParlaysProps, 'parlays'> & { parlay: CompetitionParlay }

function Parlay({ parlay, marketType, titleOf }: ParlayProps) {
  // A missing result marks the parlay as open, which switches the badge to OPEN and the money from
  // actual to potential winnings. Settled odds take precedence over the combined ones; when they
  // are missing or 0, the combined odds are shown.
  const { legs = [], settled_odds, combined_odds, result_ind: result } = parlay
  const mark = currencyOf(marketType) === 'USD' ? '$' : 'Z'
  // A missing sum counts as 0, so it reads 0.00 after the mark; 12.5 reads 12.50.
  const amount = (value = 0) => `${mark}${value.toFixed(2)}`
  const outcome = result
    ? `returned ${amount(parlay.winnings)}`
    : `to return ${amount(parlay.potential_winnings)}`
  // Results other than "win" and "lose" get the same neutral tone as an open parlay.
  return (
    <Card gap="sm">
      <HStack gap="sm" justify="space-between">
        <Text variant="bodyMedium">
          {`${legs.length} legs · ${formatAmerican(settled_odds || combined_odds || 0)}`}
        </Text>
        <Badge
          label={result ? result.toUpperCase() : 'OPEN'}
          tone={result === 'win' ? 'positive' : result === 'lose' ? 'negative' : 'neutral'}
        />
      </HStack>
      <Text color="textSecondary">{`Staked ${amount(parlay.stake)} · ${outcome}`}</Text>
      {legs.map(leg => (
        <Text key={leg.order_context_hash} variant="caption" color="textSecondary">
          {`· ${titleOf(leg.order_context_hash)}${leg.result_ind ? ` — ${leg.result_ind}` : ''}`}
        </Text>
      ))}
    </Card>
  )
}
