import { americanOdds, type Outcome, quotesOf } from '@quorvex/service/exchange'
import { isOpen } from '@quorvex/service/sports'
import { Refusal, type World } from '@quorvex/service/world'
import type { Engagement, Entry } from '../core/engagement'
import { requireEntry } from '../core/entries'
import { type Competition, competitionOf, type PlayerPick, type Selection } from './competition'
import { combinedOdds, payoutAtOdds } from './odds'
import { marketKey, selectionOf } from './selections'

const MIN_STAKE = 1

export type PickRequest = { order_context_hash: string; stake?: number }

/** Makes a pick, or places a wager if players stake in this contest. */
export function makePick(
  world: World,
  engagement: Engagement,
  player_id: string,
  wanted: PickRequest,
) {
  const game = requireRunning(engagement, player_id)
  const selection = selectionOf(engagement, wanted.order_context_hash)
  const odds = oddsOf(world, selection.outcome)
  const pick = { pick_id: world.newId(), player_id, selection, odds, stake: 0, potential: 0 }
  if (game.scoring === 'net') {
    const stake = validateStake(game, player_id, wanted.stake)
    if (!isOpen(selection.outcome.pair.contest)) throw new Refusal(409, 'That game is over.')
    if (odds === undefined) throw new Refusal(409, 'Nobody offers a price on that right now.')
    game.picks.push({ ...pick, stake, potential: payoutAtOdds(stake, odds) })
    return
  }
  const own = picksOf(game, player_id)
  // A double tap sends the same pick twice.
  if (own.some(other => other.selection === selection)) return
  if (hasStarted(world, engagement, selection)) throw new Refusal(409, 'That game has started.')
  const market = marketKey(selection.outcome)
  if (own.some(other => marketKey(other.selection.outcome) === market)) {
    throw new Refusal(409, 'You have picked the other side already.')
  }
  if (game.requiredPicks > 0 && own.length >= game.requiredPicks) {
    throw new Refusal(409, `An entry here has ${game.requiredPicks} picks, and this one has them.`)
  }
  game.picks.push(pick)
}

export function removePick(
  world: World,
  engagement: Engagement,
  player_id: string,
  pick: PlayerPick,
) {
  const game = requireRunning(engagement, player_id)
  if (game.scoring === 'net') throw new Refusal(409, 'Nobody takes a wager back.')
  // If the game was called off, the pick can be removed even after the planned start, so that
  // the player can make another one.
  if (!isCalledOff(pick) && hasStarted(world, engagement, pick.selection)) {
    throw new Refusal(409, 'That game has started.')
  }
  game.picks = game.picks.filter(other => other !== pick)
}

export function placeParlay(
  world: World,
  engagement: Engagement,
  player_id: string,
  wanted: { keys: string[]; stake?: number },
) {
  const game = requireRunning(engagement, player_id)
  if (game.scoring !== 'net') throw new Refusal(409, 'This contest has no parlays.')
  const stake = validateStake(game, player_id, wanted.stake)
  const selections = wanted.keys.map(key => selectionOf(engagement, key))
  const games = new Set(selections.map(({ outcome }) => outcome.pair.contest))
  if (selections.length < 2) throw new Refusal(400, 'A parlay needs at least two legs.')
  if (games.size < selections.length) throw new Refusal(409, 'A parlay takes one leg a game.')
  const legs = selections.map(selection => {
    const { outcome } = selection
    const price = priceOf(world, outcome)
    if (!isOpen(outcome.pair.contest)) throw new Refusal(409, `“${selection.title}” is over.`)
    if (price === undefined) throw new Refusal(409, 'Nobody prices one of the legs now.')
    const odds = americanOdds(price)
    return { pick_id: world.newId(), player_id, selection, odds, price, stake: 0, potential: 0 }
  })
  const odds = combinedOdds(legs.map(({ price }) => price))
  game.parlays.push({
    parlay_id: world.newId(),
    player_id,
    legs,
    odds,
    stake,
    potential: payoutAtOdds(stake, odds),
  })
}

/**
 * Removes the picks of a player who leaves. Refused once one of their games has started, because players
 * could otherwise leave when they are about to lose.
 */
export function removePicksOfLeaver(world: World, engagement: Engagement, { player_id }: Entry) {
  const game = competitionOf(engagement)
  const hasBegun = [...game.picks, ...game.parlays.flatMap(({ legs }) => legs)]
    .filter(pick => pick.player_id === player_id && !isCalledOff(pick))
    .some(({ selection }) => hasStarted(world, engagement, selection))
  if (hasBegun)
    throw new Refusal(409, 'One of your games has started, so you can’t leave any more.')
  game.picks = game.picks.filter(pick => pick.player_id !== player_id)
  game.parlays = game.parlays.filter(parlay => parlay.player_id !== player_id)
}

export function picksOf({ picks }: Competition, player_id: string): PlayerPick[] {
  return picks.filter(pick => pick.player_id === player_id)
}

function isCalledOff({ selection }: PlayerPick): boolean {
  return selection.outcome.pair.contest.status === 'postponed'
}

/** Returns how much the player can still stake. */
export function remainingBalance(game: Competition, player_id: string): number {
  return [...game.picks, ...game.parlays]
    .filter(wager => wager.player_id === player_id)
    .reduce((left, { stake }) => left - stake, game.startingBalance)
}

/**
 * Whether it's too late to pick this outcome. Later picks would be unfair, because the player would know
 * more than others did. Picks on a game close when it starts. A tournament's winner can be picked while
 * entries are open, until the tournament is decided.
 */
export function hasStarted(world: World, engagement: Engagement, { outcome }: Selection): boolean {
  const { contest } = outcome.pair
  if (contest.contest_type === 'tournament' && engagement.status === 'open') return !isOpen(contest)
  return contest.status !== 'scheduled' || contest.starts_at <= world.clock.now()
}

function requireRunning(engagement: Engagement, player_id: string): Competition {
  requireEntry(engagement, player_id)
  const { status } = engagement
  if (status !== 'open' && status !== 'locked') throw new Refusal(409, 'This contest is over.')
  return competitionOf(engagement)
}

function validateStake(game: Competition, player_id: string, stake = 0): number {
  if (stake < MIN_STAKE) throw new Refusal(400, 'Say how much to stake.')
  if (stake > remainingBalance(game, player_id)) {
    throw new Refusal(409, 'That’s more than you have left to stake.')
  }
  return stake
}

function oddsOf(world: World, outcome: Outcome): number | undefined {
  const price = priceOf(world, outcome)
  return price && americanOdds(price)
}

function priceOf(world: World, { key }: Outcome): number | undefined {
  return quotesOf(world, [key])[0]?.best_price
}
