import { parseAmount } from '@quorvex/exchange/money'
import { upcomingStart } from '../selections/selections'
import { type ContestFields, type CreateType, isPickem, parseCount, selectionsOf } from './fields'

const DAY_MS = 86_400_000

/** How long a contest lasts. This is enough for all games to be played, graded and paid out. */
const CONTEST_DURATION_MS = 9 * DAY_MS

/** A contest with an entry cost is always for real money: the organiser can't choose this separately. */
export function marketTypeOf({ shared }: ContestFields) {
  return parseAmount(shared.entry_cost) > 0 ? 'FOR_MONEY' : 'FREE'
}

const PAYLOADS: Record<CreateType, (fields: ContestFields, now: number) => object> = {
  competition: competitionPayload,
  squares: squaresPayload,
}

/** Returns the body of the request that creates a contest. Undefined fields are left out of the JSON. */
export function payloadOf(fields: ContestFields, now: number): Record<string, unknown> {
  const { type, shared } = fields
  const description = shared.description.trim()
  return {
    title: shared.title.trim(),
    description,
    detail: description,
    market_type: marketTypeOf(fields),
    invite_only: shared.invite_only,
    scheduled_datetime: shared.scheduled_datetime,
    competition_code: shared.competition_code.trim() || undefined,
    image: shared.image,
    max_players: parseCount(shared.capacity),
    ...(type && PAYLOADS[type](fields, now)),
  }
}

function competitionPayload(fields: ContestFields, now: number) {
  const { shared, extras } = fields
  const hasPicks = isPickem(fields)
  const lock = Date.parse(shared.scheduled_datetime)
  return {
    competition_type_id: extras.competition_type_id,
    competition_result_type_id: extras.competition_result_type_id,
    buy_in: parseAmount(shared.entry_cost),
    scoring_mode: hasPicks ? 'wins' : 'net',
    payout_mode: extras.payout_mode,
    required_picks: hasPicks ? parseCount(extras.max_pick_count) : undefined,
    starting_balance: hasPicks ? 0 : parseAmount(extras.initial_balance),
    closes_at: shared.scheduled_datetime,
    // If entries close late, the contest ends later too.
    end_datetime: new Date(
      (lock > now + CONTEST_DURATION_MS ? lock : now) + CONTEST_DURATION_MS,
    ).toISOString(),
  }
}

function squaresPayload({ shared, extras }: ContestFields) {
  return {
    event_id: extras.game?.event_id,
    league_id: extras.league_id,
    square_price: parseAmount(shared.entry_cost),
    auction_type: extras.squares_auction_type,
    auction_closes_at: shared.scheduled_datetime,
    payout_frequency: Number(extras.payout_frequency),
    secondary_market: extras.secondary_market,
    board_code: shared.competition_code.trim() || undefined,
  }
}

/** Returns the selections in the service's format. They are sent after the contest has been created. */
export function contractsPayload(fields: ContestFields, now: number) {
  return selectionsOf(fields).map(selection => {
    const { order_context_hash, title, subtitle } = selection
    const closes_at = isPickem(fields) ? upcomingStart(selection, now) : undefined
    return { order_context_hash, title, subtitle, closes_at }
  })
}
