/*
 * Renders the money side of a squares board, period by period: the live score with the square it
 * points to, the payout rules, and the settled results. All three sections read board.results,
 * where an entry for a period means that the period has been paid, and each renders nothing when
 * it has no rows. Names go through nameOf, which puts "You" in place of the viewer's own name.
 */
import type { SquaresPayoutRule, SquaresPeriodScore } from '@quorvex/api'
import { money } from '@quorvex/exchange/engagements'
import type { PlayerIdentity } from '@quorvex/frame/player'
import { Badge, Card, HStack, SectionHeader, Text, VStack } from '@quorvex/ui'
import { type Board, formatDigits, idToString, payoutOf, periodLabel } from './board'

/**
 * Looks up how a player is presented. Components receive it as a prop, and nameOf calls it only
 * for players other than the viewer.
 */
type Identity = (id: string | undefined) => PlayerIdentity

type LiveScoringProps = { board: Board; scores: SquaresPeriodScore[]; identity: Identity }

/** Shows which square each period's score points to. */
export function LiveScoring({ board, scores, identity }: LiveScoringProps) {
  if (scores.length === 0) return null
  return (
    <VStack gap="sm">
      <SectionHeader title="Live scoring" />
      <Card gap="sm">
        {scores.map(score => {
          // The period is also the key into board.results, so scores and results must number their
          // periods alike.
          const { period, home_score, away_score } = score
          // The winner is the player who held the square at the end of the period,
          // even if they have sold it since.
          const result = board.results.get(period)
          // The existence of a result decides, not whether it has a winner. If a period was
          // settled on an unsold square, the owner stays undefined here and doesn't fall back to
          // whoever holds the square now.
          const owner = idToString(result ? result.winner_player_id : score.owner_player_id)
          return (
            <HStack key={period} gap="sm">
              <Text variant="numSm" color="textSecondary" style={{ width: 24 }}>
                {`P${period}`}
              </Text>
              <Text variant="num" style={{ width: 56 }}>{`${home_score}-${away_score}`}</Text>
              <Text variant="numSm" color="textSecondary" style={{ width: 32 }}>
                {formatDigits(score)}
              </Text>
              <HStack gap="xs" justify="flex-end" flex={1} style={{ flexWrap: 'wrap' }}>
                <Text numberOfLines={1} style={{ flexGrow: 1, flexShrink: 1 }}>
                  {nameOf(board, identity, owner, 'Unsold')}
                </Text>
                <Badge {...periodBadge(board, score, owner)} />
              </HStack>
            </HStack>
          )
        })}
        <Text variant="caption" color="textSecondary">
          From the live score. A period pays when the board admin settles it, not when the score
          changes.
        </Text>
      </Card>
    </VStack>
  )
}

/**
 * The order of the checks matters. A settled period reads "Paid" even if nobody won it, and a
 * period without an owner never promises a payout. What remains has an owner and no result, so the
 * status separates a running period from one that waits for settlement.
 */
function periodBadge({ results }: Board, { period, status }: SquaresPeriodScore, owner?: string) {
  // `as const` keeps the tone a literal type, which the Badge props need when the object is
  // spread.
  if (results.has(period)) return { label: 'Paid', tone: 'neutral' } as const
  if (!owner) return { label: 'No winner', tone: 'neutral' } as const
  return status === 'active'
    ? ({ label: 'In the money', tone: 'info' } as const)
    : ({ label: 'Awaiting payout', tone: 'warning' } as const)
}

/**
 * Lists what each period is worth, whether or not it has been played. The amount comes from
 * payoutOf, while the percentage is the rule's own, rounded to a whole number for display.
 */
export function Payouts({ board, rules }: { board: Board; rules: SquaresPayoutRule[] }) {
  if (rules.length === 0) return null
  return (
    <VStack gap="sm">
      <SectionHeader title="Payouts" />
      <Card gap="sm">
        {rules.map(rule => (
          <HStack key={rule.period} gap="sm">
            <Text style={{ flex: 1 }}>{periodLabel(rule)}</Text>
            <Text variant="numSm" color="textSecondary">{`${rule.payout_pct.toFixed(0)}%`}</Text>
            <Text variant="num">{money(payoutOf(board, rule), board.marketType)}</Text>
            <PayoutBadge board={board} period={rule.period} />
          </HStack>
        ))}
      </Card>
    </VStack>
  )
}

function PayoutBadge({ board: { results, viewer }, period }: { board: Board; period: number }) {
  const result = results.get(period)
  // A period without a result has no badge yet.
  if (!result) return null
  const winner = idToString(result.winner_player_id)
  // Settled, but the winning square had no owner. Because this case returns first, an undefined
  // viewer can't equal the winner below and see "You won".
  if (!winner) return <Badge label="Unsold" tone="warning" />
  return winner === viewer ? (
    <Badge label="You won" tone="positive" />
  ) : (
    <Badge label="Paid" tone="neutral" />
  )
}

/**
 * Shows one card per settled period. A result without a payout amount is shown as 0.
 */
export function Results({ board, identity }: { board: Board; identity: Identity }) {
  const { results, home, away, marketType } = board
  if (results.size === 0) return null
  // A Map yields its values in the order of insertion, which needn't be the order of the periods.
  // Spreading them makes a new array, so the sort leaves the board untouched.
  const inOrder = [...results.values()].sort((one, other) => one.period - other.period)
  return (
    <VStack gap="sm">
      <SectionHeader title="Results" />
      {inOrder.map(result => {
        const { period, home_score, away_score, score_x, score_y, payout = 0 } = result
        return (
          <Card key={period} padding="md">
            <HStack gap="sm">
              <VStack gap="none" flex={1}>
                <Text variant="bodyMedium">{`Period ${period}`}</Text>
                <Text variant="caption" color="textSecondary">
                  {`${home.name} ${home_score} — ${away.name} ${away_score} · square ${score_x},${score_y}`}
                </Text>
              </VStack>
              <VStack gap="none" align="flex-end">
                <Text variant="num">{money(payout, marketType)}</Text>
                <Text variant="caption" color="textSecondary">
                  {nameOf(board, identity, idToString(result.winner_player_id), 'Nobody owned it')}
                </Text>
              </VStack>
            </HStack>
          </Card>
        )
      })}
    </VStack>
  )
}

/**
 * `nobody` is the text for a square without an owner, which differs between the live score and the
 * results.
 */
function nameOf({ viewer }: Board, identity: Identity, id: string | undefined, nobody: string) {
  // This has to come before the comparison with the viewer: if both ids were undefined, an unowned
  // square would otherwise be shown as "You".
  if (id === undefined) return nobody
  return id === viewer ? 'You' : identity(id).name
}
