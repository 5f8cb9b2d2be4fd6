import { notify, playersIn } from '@quorvex/service/players'
import type { Contest } from '@quorvex/service/sports'
import type { World } from '@quorvex/service/world'
import { boardOf, invalidateBoard } from '../records/board'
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
export function publish<Answer>(world: World, task: () => Answer): Answer {
  try {
    return task()
  } finally {
    sendChanges(world)
  }
}

function sendChanges(world: World) {
  const { entries, parlays, pairs, contests, notifications } = exchangeIn(world).changes
  exchangeIn(world).changes = noChanges()
  for (const entry of entries) sendToOwner(world, entry)
  for (const parlay of parlays) sendToParlayPlayers(world, parlay)
  for (const { player_id, news } of notifications) {
    const player = playersIn(world).byId.get(player_id)
    if (player) notify(world, player, news)
  }

  const outcomes = [...pairs].flatMap(pair => pair.outcomes)
  for (const outcome of outcomes) sendOrderBookStale(world, outcome)
  if (outcomes.length > 0) world.outbox.send({ prices: outcomes.map(quoteOf) })
  for (const { contest } of pairs) contests.add(contest)
  for (const contest of contests) sendBoard(world, contest)
}

/** Sends the contest's current board to everybody who watches the contest. */
function sendBoard(world: World, contest: Contest) {
  const { contest_id, contest_type } = contest
  invalidateBoard(world, contest)
  world.outbox.send({
    room: `contest:${contest_id}`,
    frame: {
      type: 'V2_CONTEST_UPDATE',
      contest_id,
      contest_type,
      // A getter, so that the board is built only when the frame is sent. Most contests have no subscribers.
      get contest() {
        return boardOf(world, contest)
      },
    },
  })
}

function sendToOwner(world: World, entry: Entry) {
  const { owner, market_type, outcome, settled } = entry
  if (isHouse(owner)) return
  sendEntry(world, owner, market_type, outcome.key, settled ? null : entryRecord(world, entry))
}

function sendToParlayPlayers(world: World, parlay: Parlay) {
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

function sendOrderBookStale(world: World, outcome: Outcome) {
  for (const key of new Set([outcome.key, keyWithOppositeSideId(outcome)])) {
    const frame = { type: 'V2_ORDERBOOK_STALE', order_context_hash: key }
    world.outbox.send({ room: `orderbook:${key}`, frame })
  }
}

/**
 * Returns the outcome's key, but with the side id of the opposite outcome. The app uses such keys: it
 * builds them from the opposite outcome's key, and doesn't replace the side id.
 */
function keyWithOppositeSideId(outcome: Outcome): string {
  const fields = outcome.key.split(':')
  fields[5] = opposite(outcome).side_id
  return fields.join(':')
}
