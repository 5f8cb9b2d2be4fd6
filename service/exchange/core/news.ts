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
 * Runs a task, then sends pushes about everything that it has changed: first to the players whose
 * portfolios changed, then to the subscribers of order books and prices, then to those of the contests.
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

/** Sends the contest's current board to everybody who watches the contest. */
function tellWatchers(world: World, contest: Contest) {
  const { contest_id, contest_type } = contest
  forgetBoard(world, contest)
  world.outbox.send({
    room: `contest:${contest_id}`,
    frame: {
      type: 'V2_CONTEST_UPDATE',
      contest_id,
      contest_type,
      // A getter, so that the board is built only when the frame is sent. Most contests have no
      // subscribers.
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

/**
 * The app derives an outcome's key from that of the opposite outcome, but keeps the opposite's side
 * id. Returns the key in that form.
 */
function asOppositeOf(outcome: Outcome): string {
  const fields = outcome.key.split(':')
  fields[5] = opposite(outcome).side_id
  return fields.join(':')
}
