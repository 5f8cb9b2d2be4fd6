import { notify, playersIn } from '@quorvex/service/players'
import type { Contest } from '@quorvex/service/sports'
import type { World } from '@quorvex/service/world'
import { boardOf, forgetBoard } from '../records/board'
import { parlayEntry, playersOf } from '../records/parlayRecords'
import { entryRecord } from '../records/portfolio'
import { quoteOf } from '../records/quotes'
import type { Outcome } from '../state'
import { type Entry, exchangeIn, type MarketType, noChanges, type Parlay } from '../state'
import { isHouse } from './house'
import { opposite } from './markets/outcomes'

/**
 * Does a piece of work and tells everybody what it has changed: first the players whose books it
 * touched, then the watchers of order books and prices, then those of the contests.
 */
export function publish<Answer>(world: World, work: () => Answer): Answer {
  try {
    return work()
  } finally {
    announce(world)
  }
}

function announce(world: World) {
  const { entries, parlays, pairs, contests, notices } = exchangeIn(world).changes
  exchangeIn(world).changes = noChanges()
  for (const entry of entries) tellOwner(world, entry)
  for (const parlay of parlays) tellParlayPlayers(world, parlay)
  for (const { player_id, news } of notices) {
    const player = playersIn(world).byId.get(player_id)
    if (player) notify(world, player, news)
  }

  const outcomes = [...pairs].flatMap(pair => pair.outcomes)
  for (const outcome of outcomes) markStale(world, outcome)
  if (outcomes.length > 0) world.outbox.send({ prices: outcomes.map(quoteOf) })
  for (const { contest } of pairs) contests.add(contest)
  for (const contest of contests) tellWatchers(world, contest)
}

/** Everybody who watches the contest gets it as it is now. */
function tellWatchers(world: World, contest: Contest) {
  const { contest_id, contest_type } = contest
  forgetBoard(world, contest)
  world.outbox.send({
    room: `contest:${contest_id}`,
    frame: {
      type: 'V2_CONTEST_UPDATE',
      contest_id,
      contest_type,
      // Read only when it is sent: most contests have no watcher most of the time.
      get contest() {
        return boardOf(world, contest)
      },
    },
  })
}

function tellOwner(world: World, entry: Entry) {
  const { owner, market_type, outcome, settled } = entry
  if (isHouse(owner)) return
  sendEntry(world, owner, market_type, outcome.key, settled ? null : entryRecord(world, entry))
}

function tellParlayPlayers(world: World, parlay: Parlay) {
  for (const player of playersOf(parlay)) {
    const entry = parlayEntry(world, parlay, player)
    sendEntry(world, player, parlay.market_type, `parlay:${parlay.parlay_id}`, entry)
  }
}

function sendEntry(
  world: World,
  player: string,
  market_type: MarketType,
  order_context_hash: string,
  entry: object | null,
) {
  const frame = { type: 'V2_PORTFOLIO_UPDATE', order_context_hash, entry, market_type }
  world.outbox.send({ player, frame })
}

function markStale(world: World, outcome: Outcome) {
  for (const key of new Set([outcome.key, asOppositeOf(outcome)])) {
    const frame = { type: 'V2_ORDERBOOK_STALE', order_context_hash: key }
    world.outbox.send({ room: `orderbook:${key}`, frame })
  }
}

/** The key that the app makes for an outcome out of its opposite's: it keeps that one's side id. */
function asOppositeOf(outcome: Outcome): string {
  const fields = outcome.key.split(':')
  fields[5] = opposite(outcome).side_id
  return fields.join(':')
}
