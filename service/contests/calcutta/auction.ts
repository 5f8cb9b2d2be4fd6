import { Cents, Count, fields, Id, Optional, Time, validatorFor } from '@quorvex/service/http'
import { Refusal, type World } from '@quorvex/service/world'
import { engagementsVisibleTo } from '../core/access'
import type { ContestFields } from '../core/contestFields'
import { defineContestState } from '../core/defineContestState'
import type { Engagement, Entry, JoinOptions } from '../core/engagement'
import { requireEntry } from '../core/entries'
import { latestPayments, pay, purseFor, refund, requireFunds } from '../core/money'
import { cancel, lock, retryGrading } from '../core/stages'
import { seedOf, type Tree, treeOf } from '../tournament/tree'
import type { Winners } from '../tournament/winners'

/** Amounts are in cents. */
export type Auction = {
  tree: Tree
  winners: Winners
  state: 'waiting' | 'running' | 'closed'
  minBid: number
  increment: number
  items: Item[]
  /** The money that each player can still bid with. It's in the contest's account, but isn't part of the pot. */
  escrow: Map<string, number>
}

/** A side of the tournament, for sale. The highest bid for it is binding. */
export type Item = { item_id: string; side_id: string; name: string; seed: number; highest?: Bid }

type Bid = { player_id: string; cents: number }

const HOUR = 3_600_000
const DEFAULT_ESCROW = 50_00

/** The default for both the lowest first bid and the smallest raise. */
const DEFAULT_BID = 1_00

const readAuction = validatorFor(
  fields({
    calcutta_template_id: Id,
    entry_fee: Optional(Cents),
    min_bid: Optional(Cents),
    bid_increment: Optional(Cents),
    max_participants: Optional(Count),
    auction_end_datetime: Optional(Time),
  }),
)

export const { of: auctionOf, set: setAuction } = defineContestState<Auction>()

export function create(world: World, engagement: Engagement, given: ContestFields) {
  const wanted = readAuction(given)
  const tree = treeOf(world, wanted.calcutta_template_id)
  const items = tree.tournament.competitors.map(({ id: side_id, name }) => ({
    item_id: world.newId(),
    side_id,
    name,
    seed: seedOf(tree, side_id),
  }))
  engagement.entryCost = wanted.entry_fee ?? 0
  engagement.capacity = wanted.max_participants || engagement.capacity
  engagement.closes_at = wanted.auction_end_datetime ?? engagement.closes_at
  setAuction(engagement, {
    tree,
    winners: new Map(),
    state: 'waiting',
    minBid: wanted.min_bid || DEFAULT_BID,
    increment: wanted.bid_increment || DEFAULT_BID,
    items: items.sort((a, b) => a.seed - b.seed),
    escrow: new Map(),
  })
}

/** Takes the money that the player wants to bid with. The price of the entry is taken separately. */
export function takeEscrow(
  world: World,
  engagement: Engagement,
  entry: Entry,
  options: JoinOptions,
) {
  const cents = options.escrow_amount ?? DEFAULT_ESCROW
  const purse = purseFor(engagement, options.promo_balance === true)
  requireFunds(world, entry.player_id, purse, cents + engagement.entryCost)
  pay(world, engagement, entry, { purse, cents })
  auctionOf(engagement).escrow.set(entry.player_id, cents)
}

export function releaseEscrow(_world: World, engagement: Engagement, { player_id }: Entry) {
  const { items, escrow } = auctionOf(engagement)
  if (items.some(({ highest }) => highest?.player_id === player_id)) {
    throw new Refusal(409, 'You hold the highest bid on something, so you can’t leave now.')
  }
  escrow.delete(player_id)
}

export function start({ status }: Engagement, auction: Auction) {
  if (status !== 'open') throw new Refusal(409, 'Open the contest before you start its auction.')
  if (auction.state !== 'waiting') throw new Refusal(409, 'The auction has started already.')
  auction.state = 'running'
}

/**
 * Sells each side to its highest bidder and refunds the money that wasn't bid. If there were no bids
 * at all, the contest is cancelled.
 */
export function close(world: World, engagement: Engagement) {
  const auction = auctionOf(engagement)
  if (auction.state === 'closed') throw new Refusal(409, 'The auction is over.')
  if (engagement.status === 'draft') throw new Refusal(409, 'This auction hasn’t started.')
  auction.state = 'closed'
  if (auction.items.every(({ highest }) => !highest)) return cancel(world, engagement)
  for (const [player_id, cents] of auction.escrow) {
    const entry = engagement.entries.get(player_id)
    if (entry) refund(world, engagement, entry, latestPayments(entry, cents))
  }
  auction.escrow.clear()
  lock(world, engagement)
  retryGrading(world, engagement, world.clock.now() + HOUR, HOUR)
}

/**
 * Places a bid. Its money moves from the player's escrow to the pot, and the previous highest
 * bid returns to its bidder's escrow.
 */
export function bid(
  world: World,
  player_id: string,
  { item_id, cents }: { item_id: string; cents: number },
) {
  const { engagement, auction, item } = itemById(world, item_id, player_id)
  requireEntry(engagement, player_id)
  if (auction.state !== 'running') throw new Refusal(409, 'Nothing is up for auction right now.')
  const { highest } = item
  const least = highest ? highest.cents + auction.increment : auction.minBid
  const unit = engagement.market_type === 'FREE' ? 'Z ' : '$'
  if (cents < least) throw new Refusal(409, `Bid at least ${unit}${(least / 100).toFixed(2)}.`)
  const held = highest?.player_id === player_id ? highest.cents : 0
  if (cents > escrowOf(auction, player_id) + held) {
    throw new Refusal(409, 'That’s more than you have in escrow.')
  }
  if (highest) addToEscrow(auction, highest.player_id, highest.cents)
  addToEscrow(auction, player_id, -cents)
  item.highest = { player_id, cents }
}

export function escrowOf({ escrow }: Auction, player_id: string): number {
  return escrow.get(player_id) ?? 0
}

function addToEscrow(auction: Auction, player_id: string, cents: number) {
  auction.escrow.set(player_id, escrowOf(auction, player_id) + cents)
}

function itemById(world: World, item_id: string, player_id: string) {
  for (const engagement of engagementsVisibleTo(world, player_id)) {
    if (engagement.kind.type !== 'calcutta') continue
    const auction = auctionOf(engagement)
    const item = auction.items.find(each => each.item_id === item_id)
    if (item) return { engagement, auction, item }
  }
  throw new Refusal(404, 'That isn’t up for auction.')
}
