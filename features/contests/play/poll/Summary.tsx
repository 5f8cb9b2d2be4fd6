/*
 * Shows the player's own standing and the money at stake above the questions. The standing comes
 * from the player's leaderboard row, with fallbacks for a player who has none, and formatPool
 * turns the fee preview into one line. Feedback campaigns show a count of answers and leave out
 * units and the explanation of stakes.
 */
import type { FeePreview, Id, PollDetail } from '@quorvex/api'
import { BALANCE_LABELS, formatMoneyWithMark } from '@quorvex/frame/balance'
import { Card, HStack, StatTile, Text } from '@quorvex/ui'
import { formatUnits } from './questions'

type SummaryProps = { detail: PollDetail; playerId?: Id }

/** The player's score, and what there is to win. */
export function Summary({ detail, playerId }: SummaryProps) {
  const { leaderboard = [], my_responses = [], fee_preview, campaign_type } = detail
  const { speed_bonus_units = 0 } = detail
  // Ids are compared as text, so 7 matches '7'. Without a row the units read 0.00 and the
  // "Correct" tile is left out.
  const row = leaderboard.find(each => String(each.player_id) === String(playerId))
  // A missing campaign_type counts as scored.
  const scored = campaign_type !== 'feedback'
  return (
    <Card gap="sm">
      {scored ? (
        <HStack justify="space-between">
          <StatTile label="Your units" value={formatUnits(row?.units)} />
          {row && <StatTile label="Correct" value={`${row.correct ?? 0} / ${row.answered ?? 0}`} />}
        </HStack>
      ) : (
        <StatTile label="Answers given" value={row?.answered ?? my_responses.length} />
      )}
      {fee_preview && (fee_preview.pot ?? 0) > 0 && (
        <Text variant="caption" color="textSecondary">
          {formatPool(fee_preview)}
        </Text>
      )}
      {scored && (
        <Text variant="caption" color="textSecondary">
          {`Every answer stakes ${speed_bonus_units > 0 ? 'units' : 'a unit'}, and everyone who gets a question right splits those units. A question few people get right is worth far more than one everybody gets.${speed_bonus_units > 0 ? ' Answering quickly stakes more.' : ''}`}
        </Text>
      )}
    </Card>
  )
}

/**
 * Example: a pot of 100 with a fee of 10, a fee_pct of 0.1 and a payout of 90 reads as pot 100,
 * fee 10 (10%), 90 paid out. The percentage is a fraction here, hence the multiplication.
 */
function formatPool({ pot = 0, fee = 0, fee_pct = 0, payout = 0 }: FeePreview): string {
  const [pool, kept, paid] = [pot, fee, payout].map(amount =>
    formatMoneyWithMark(amount, BALANCE_LABELS.zelto.mark),
  )
  // "Prize pool" means the amount that is paid out, as in the page's header. With a fee, the pot is larger.
  if (fee <= 0) return `Prize pool ${pool} · no fee`
  return `Pot ${pool} · ${kept} fee (${Math.round(fee_pct * 100)}%) · ${paid} paid out`
}
