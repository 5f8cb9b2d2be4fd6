import type { Contest } from '@quorvex/service/sports'
import { type Account, type Purse, purseOf, Refusal, type World } from '@quorvex/service/world'
import {
  exchangeIn,
  type MarketType,
  type Parlay,
  type ParlayEvent,
  type ParlayPosition,
  type ParlaySide,
  type Result,
} from '../state'
import { priceFromOdds } from './markets/odds'
import { findOutcome, fullTitle } from './markets/outcomes'
import { formatMoney } from './money'
import { notifyOfferReturned, notifyOfferTaken, notifyParlayResult } from './notifications'
import { resultOf } from './results'
import { checkFunds } from './trading/funds'

/** A leg as the app sends it: the key of the outcome, and its American odds. */
export type WantedLeg = { key: string; odds: number }

export type NewParlay = {
  legs: WantedLeg[]
  /** Cents. */
  offered: number
  side: ParlaySide
  name: string
  market_type: MarketType
}

const MAX_LEGS = 12

/** Below this price a parlay pays more than $10,000 for $1, and nobody would take the other side. */
const MIN_PRICE = 0.0001

/** Returns the reasons why these legs can't be combined, as sentences for the player. */
export function problemsWith(world: World, legs: WantedLeg[]): string[] {
  const contests = legs.flatMap(({ key }) => findOutcome(world, key)?.pair.contest ?? [])
  // A match counts as part of its tournament, because their results depend on each other.
  const events = new Set(contests.map(contest => contest.parent ?? contest))
  const found: [boolean, string][] = [
    [legs.length < 2, 'A parlay needs at least two legs.'],
    [legs.length > MAX_LEGS, `A parlay has at most ${MAX_LEGS} legs.`],
    [contests.length < legs.length, 'One of these markets isn’t open.'],
    [contests.some(({ status }) => status !== 'scheduled'), 'One of these games has started.'],
    [events.size < contests.length, 'Two legs of the same event can’t be combined.'],
    [legs.some(({ odds }) => Math.abs(odds) < 100), 'One of the legs has no odds.'],
    [priceOf(legs) < MIN_PRICE, 'These odds are too long for a parlay.'],
  ]
  return found.flatMap(([applies, problem]) => (applies ? [problem] : []))
}

/** Returns what a bet on all legs costs for each dollar that it pays. */
function priceOf(legs: WantedLeg[]): number {
  return legs.reduce((price, { odds }) => price * priceFromOdds(odds), 1)
}

export function createParlay(world: World, owner: string, wanted: NewParlay): Parlay {
  const { legs, offered, market_type, side, name } = wanted
  const [problem] = problemsWith(world, legs)
  if (problem) throw new Refusal(422, problem)
  const parlay: Parlay = {
    parlay_id: world.newId(),
    owner,
    name,
    market_type,
    side,
    price: priceOf(legs),
    legs: legs.flatMap(({ key }) => {
      const outcome = findOutcome(world, key)
      return outcome ? [{ leg_id: world.newId(), outcome }] : []
    }),
    offered,
    open: offered,
    positions: [],
    status: 'open',
    events: [],
  }
  if (offered <= 0 || maxCounterStake(parlay) === 0) {
    throw new Refusal(422, 'That is too little for these odds.')
  }
  stake(world, parlay, owner, offered)
  exchangeIn(world).parlays.set(parlay.parlay_id, parlay)
  addEvent(world, parlay, 'created', 'Offered', `${formatMoney(offered, market_type)} to be taken`)
  return parlay
}

/** Returns how much other players can still stake against the offer, in cents. */
export function maxCounterStake({ side, price, open }: Parlay): number {
  const own = side === 'taker' ? price : 1 - price
  return Math.round((open * (1 - own)) / own)
}

export function otherSide(side: ParlaySide): ParlaySide {
  return side === 'taker' ? 'maker' : 'taker'
}

/** Stakes an amount against another player's offer. */
export function joinParlay(
  world: World,
  player_id: string,
  parlay_id: string,
  { side, amount }: { side: ParlaySide; amount: number },
): Parlay {
  const parlay = parlayById(world, parlay_id)
  const most = maxCounterStake(parlay)
  if (parlay.owner === player_id) throw new Refusal(422, 'That is your own parlay.')
  if (parlay.status !== 'open' || most === 0 || parlay.side === side) {
    throw new Refusal(409, 'Somebody else was faster: that offer is gone.')
  }
  if (amount > most) {
    throw new Refusal(422, `Only ${formatMoney(most, parlay.market_type)} are left on this offer.`)
  }
  const offered = Math.round((parlay.open * amount) / most)
  if (amount <= 0 || offered === 0) throw new Refusal(422, 'That is too little for these odds.')
  stake(world, parlay, player_id, amount)
  parlay.open -= offered
  const pot = amount + offered
  for (const position of [
    { owner: player_id, side, stake: amount },
    { owner: parlay.owner, side: parlay.side, stake: offered },
  ]) {
    parlay.positions.push({ parlay_position_id: world.newId(), pot, ...position })
  }
  const taken = formatMoney(offered, parlay.market_type)
  addEvent(world, parlay, 'taken', side === 'taker' ? 'Backed' : 'Housed', `${taken} of the offer`)
  notifyOfferTaken(world, parlay, offered)
  return parlay
}

export function cancelParlay(world: World, player_id: string, parlay_id: string): Parlay {
  const parlay = parlayById(world, parlay_id)
  if (parlay.owner !== player_id) throw new Refusal(404, 'Parlay not found.')
  if (parlay.open === 0) throw new Refusal(409, 'Nothing is left of this offer to cancel.')
  refundOffer(world, parlay, 'Cancelled')
  return parlay
}

export function parlayById(world: World, parlay_id: string): Parlay {
  const parlay = exchangeIn(world).parlays.get(parlay_id)
  if (!parlay) throw new Refusal(404, 'Parlay not found.')
  return parlay
}

/**
 * Refunds the part of each offer that nobody has taken, when one of its games starts. The
 * offered odds are stale from then on.
 */
export function closeOffers(world: World, contest: Contest) {
  for (const parlay of parlaysOn(world, contest)) {
    if (parlay.open === 0) continue
    notifyOfferReturned(world, parlay, parlay.open)
    refundOffer(world, parlay, 'The first game has started')
  }
}

/** Sets the results of the legs on a contest, and pays out the parlays that they decide. */
export function settleParlays(world: World, contest: Contest) {
  for (const parlay of parlaysOn(world, contest)) {
    for (const leg of parlay.legs) {
      if (leg.outcome.pair.contest !== contest) continue
      leg.result = resultOf(leg.outcome)
      addEvent(world, parlay, 'leg_settled', fullTitle(leg.outcome), LEG_RESULTS[leg.result])
    }
    // If an earlier leg has decided the parlay, nothing is left to pay. This leg's result is stored all the
    // same, because without it the app would show the leg as live forever.
    if (parlay.status !== 'open') continue
    const results = parlay.legs.map(({ result }) => result)
    if (results.includes('lose')) pay(world, parlay, 'maker')
    // A draw voids the parlay, because without that leg the odds would differ from those agreed on. The
    // stakes are returned at once: the other legs can't change anything any more.
    else if (results.includes('draw')) pay(world, parlay, undefined)
    else if (!results.includes(undefined)) pay(world, parlay, 'taker')
  }
}

const LEG_RESULTS: Record<Result, string> = { win: 'Won', lose: 'Lost', draw: 'Push' }

function parlaysOn(world: World, contest: Contest): Parlay[] {
  return [...exchangeIn(world).parlays.values()].filter(({ legs }) =>
    legs.some(({ outcome }) => outcome.pair.contest === contest),
  )
}

/** Pays the pot to the winning side. Without a winner, all stakes are returned. */
function pay(world: World, parlay: Parlay, winner: ParlaySide | undefined) {
  const { positions, market_type } = parlay
  for (const position of positions) {
    const { owner, side } = position
    position.result = winner === undefined ? 'draw' : side === winner ? 'win' : 'lose'
    const account = purseOf(owner, purseFor(market_type))
    world.ledger.move(parlayAccount(parlay), account, positionPayout(position), 'Parlay settled')
  }
  for (const owner of new Set(positions.map(position => position.owner))) {
    const own = positions.filter(position => position.owner === owner)
    const net = own.reduce((sum, position) => sum + positionPayout(position) - position.stake, 0)
    notifyParlayResult(world, parlay, owner, own[0]?.result ?? 'draw', net)
  }
  close(world, parlay, 'closed')
  if (winner === undefined) addEvent(world, parlay, 'voided', 'No result', 'All stakes returned')
  else
    addEvent(
      world,
      parlay,
      'settled',
      winner === 'taker' ? 'Every leg came true' : 'A leg has lost',
    )
}

/** Returns what a position pays, or what it would pay for a win if it isn't decided yet. */
export function positionPayout({ pot, stake, result = 'win' }: ParlayPosition): number {
  return { win: pot, lose: 0, draw: stake }[result]
}

function refundOffer(world: World, parlay: Parlay, why: string) {
  const { owner, open, market_type } = parlay
  const account = purseOf(owner, purseFor(market_type))
  world.ledger.move(parlayAccount(parlay), account, open, 'Parlay not taken')
  parlay.open = 0
  if (parlay.positions.length === 0) close(world, parlay, 'cancelled')
  addEvent(world, parlay, 'cancelled', why, `${formatMoney(open, market_type)} returned`)
}

function close(world: World, parlay: Parlay, status: 'closed' | 'cancelled') {
  parlay.status = status
  parlay.closed_at = world.clock.now()
}

function stake(world: World, parlay: Parlay, player_id: string, cents: number) {
  const purse = purseFor(parlay.market_type)
  checkFunds(world, player_id, purse, cents)
  world.ledger.move(purseOf(player_id, purse), parlayAccount(parlay), cents, 'Parlay')
}

function purseFor(market_type: MarketType): Purse {
  return market_type === 'FREE' ? 'practice' : 'cash'
}

/** Returns the account that holds the offer and all stakes of a parlay. */
function parlayAccount({ parlay_id }: Parlay): Account {
  return `held:parlay:${parlay_id}`
}

function addEvent(
  world: World,
  parlay: Parlay,
  kind: ParlayEvent['kind'],
  title: string,
  detail?: string,
) {
  parlay.events.push({ id: world.newId(), kind, title, detail, at: world.clock.now() })
  exchangeIn(world).changes.parlays.add(parlay)
}
