/*
 * Turns a contest's stored state into the records that the app receives. Amounts are kept in cents
 * and divided by 100 on the way out. Results and payouts aren't stored: they are worked out from
 * the games through `resultOfPick`, `wagerResult` and `payoutTerms` on each call. Players get
 * their own picks in full, while `fieldPicks` masks what others took until it can't be copied.
 */
import type { World } from '@quorvex/service/world'
import type { Engagement } from '../core/engagement'
import { feePreview } from '../core/money'
import {
  type Competition,
  competitionOf,
  PAYOUT_MODES,
  type Parlay,
  type PlayerPick,
  type Selection,
} from './competition'
import { hasStarted, remainingBalance } from './picks'
import { payoutTerms, resultOfPick, wagerResult } from './results'

/**
 * Without a `viewer` there is no `wager_balance`. A viewer who has staked nothing gets the whole
 * starting balance.
 */
export function detail(world: World, engagement: Engagement, viewer?: string) {
  const game = competitionOf(engagement)
  const { scoring, payoutMode, requiredPicks, startingBalance, selections } = game
  return {
    contracts: selections.map(selectionRecord),
    scoring_mode: scoring,
    starting_balance: startingBalance / 100,
    wager_balance: viewer === undefined ? undefined : remainingBalance(game, viewer) / 100,
    required_picks: requiredPicks,
    payout_mode: payoutMode,
    payout_rules: tiersOf(payoutMode),
    fee_preview: feePreview(world, engagement),
  }
}

/**
 * Place modes become one tier per paid place, so "podium" gives tiers 1 to 3 with 50, 30 and 20
 * percent. "top half" isn't a list and needs its own tier: 50 percent of the players share 100
 * percent of the pot.
 */
function tiersOf(mode: Competition['payoutMode']) {
  const weights = PAYOUT_MODES[mode]
  if (weights === 'top half') return [{ tier: 1, tier_type: 'pct', tier_amt: 50, payout: 100 }]
  return weights.map((payout, index) => ({
    tier: index + 1,
    tier_type: 'place',
    tier_amt: 1,
    payout,
  }))
}

function selectionRecord({ selection_id, outcome, title, subtitle }: Selection, index: number) {
  const { contest, definition } = outcome.pair
  return {
    competition_contract_id: selection_id,
    order_context_hash: outcome.key,
    event_id: contest.contest_id,
    event_type: contest.contest_type,
    market_id: definition.market_id,
    status: 'open',
    sort_order: index,
    title,
    subtitle,
  }
}

export function legsOn(engagement: Engagement, contest_id: string) {
  return competitionOf(engagement)
    .selections.filter(({ outcome }) => outcome.pair.contest.contest_id === contest_id)
    .map(({ selection_id, title }) => ({ competition_contract_id: selection_id, title }))
}

export function ownPicks(engagement: Engagement, player_id: string) {
  const { picks, parlays } = competitionOf(engagement)
  const own = (each: PlayerPick | Parlay) => each.player_id === player_id
  // The arrow function around `pickRecord` matters: passed directly to `map`, it would take the
  // array index as its `parlay_id`.
  return {
    picks: picks.filter(own).map(pick => pickRecord(pick)),
    parlays: parlays.filter(own).map(parlayRecord),
  }
}

/**
 * Serves single picks and parlay legs. Legs carry a stake and potential of 0, because the money is
 * on the parlay's own record.
 */
function pickRecord(pick: PlayerPick, parlay_id?: string) {
  const { contest } = pick.selection.outcome.pair
  return {
    competition_pick_id: pick.pick_id,
    order_context_hash: pick.selection.outcome.key,
    stake: pick.stake / 100,
    potential_winnings: pick.potential / 100,
    competition_parlay_id: parlay_id,
    result_ind: resultOfPick(pick),
    grade_note: contest.status === 'postponed' ? 'The game was postponed.' : undefined,
  }
}

/**
 * `combined_odds` stays as it was when the parlay was placed, while `settled_odds` leaves out
 * drawn legs. With $10 on two legs at 0.5, the odds are 300 and the potential is $40. If one leg
 * is drawn, they become 100 and $20. `winnings` is missing until there is a result, and 0 after a
 * loss.
 */
function parlayRecord(parlay: Parlay) {
  const { result, returned } = wagerResult(parlay)
  const { odds, potential } = payoutTerms(parlay)
  return {
    competition_parlay_id: parlay.parlay_id,
    legs: parlay.legs.map(leg => pickRecord(leg, parlay.parlay_id)),
    stake: parlay.stake / 100,
    potential_winnings: potential / 100,
    winnings: result && returned / 100,
    combined_odds: parlay.odds,
    settled_odds: odds,
    result_ind: result,
  }
}

/**
 * Returns the picks of other players, but hides those that the viewer could still copy: in a pick'em until
 * the game starts, in a wager contest until the game is over.
 */
export function fieldPicks(
  world: World,
  engagement: Engagement,
  { viewer, player_id }: { viewer: string; player_id?: string },
) {
  const { picks, parlays, scoring } = competitionOf(engagement)
  const all = [...picks, ...parlays.flatMap(({ legs }) => legs)]
  // Without a `player_id` this takes everyone but the viewer. Parlay legs are listed like single
  // picks.
  const wanted = all.filter(pick =>
    player_id === undefined ? pick.player_id !== viewer : pick.player_id === player_id,
  )
  return {
    scoring_mode: scoring,
    picks: wanted.map(pick => {
      const { selection, odds, pick_id } = pick
      // In a wager contest `resultOfPick` serves as the test, since it's undefined while the game
      // is open.
      const shown =
        pick.player_id === viewer ||
        (scoring === 'wins' ? hasStarted(world, engagement, selection) : resultOfPick(pick))
      // A hidden pick still appears with its id and the reason, so the number of picks can be seen
      // but not what they are on.
      if (!shown) {
        const hidden_reason = scoring === 'wins' ? 'not_started' : 'not_graded'
        return { competition_pick_id: pick_id, hidden: true, hidden_reason }
      }
      return {
        competition_pick_id: pick_id,
        order_context_hash: selection.outcome.key,
        contract_title: selection.title,
        contract_subtitle: selection.subtitle,
        odds_at_pick: odds,
        result_ind: resultOfPick(pick),
        hidden: false,
      }
    }),
  }
}
