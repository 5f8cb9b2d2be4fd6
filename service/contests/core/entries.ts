import { Refusal, type World } from '@quorvex/service/world'
import type { Engagement, Entry, JoinOptions } from './engagement'
import { pay, purseFor, refund, requireFunds, totalPaid } from './money'
import { isFull } from './records'
import { contestsIn } from './state'

/** Adds a player to a contest and takes the price of the entry. */
export function join(
  world: World,
  engagement: Engagement,
  player_id: string,
  options: JoinOptions,
) {
  if (engagement.kind.needsNoJoining)
    throw new Refusal(409, 'There’s nothing to join here: just play.')
  requireOpenEntries(engagement)
  if (engagement.entries.get(player_id)?.status === 'active') {
    throw new Refusal(409, 'You’re in this contest already.')
  }
  refuseIfFull(engagement, player_id)
  const purse = purseFor(engagement, options.promo_balance === true)
  requireFunds(world, player_id, purse, engagement.entryCost)
  const entry = newEntry(world, engagement, player_id)
  engagement.kind.onJoin?.(world, engagement, entry, options)
  pay(world, engagement, entry, { purse, cents: engagement.entryCost })
  return activateEntry(world, engagement, entry)
}

/** Refuses new players if the contest is full. Those who are in it already may go on playing. */
export function refuseIfFull(engagement: Engagement, player_id: string) {
  const hasEntered = engagement.entries.get(player_id)?.status === 'active'
  if (!hasEntered && isFull(engagement)) throw new Refusal(409, 'This contest is full.')
}

/** Returns the entry of a player in a contest that nobody needs to join. Creates it the first time. */
export function findOrCreateEntry(world: World, engagement: Engagement, player_id: string): Entry {
  const existing = engagement.entries.get(player_id)
  if (existing?.status === 'active') return existing
  return activateEntry(world, engagement, newEntry(world, engagement, player_id))
}

/** Removes a player from a contest and refunds the entry. */
export function leave(world: World, engagement: Engagement, player_id: string) {
  const entry = requireEntry(engagement, player_id)
  requireOpenEntries(engagement)
  engagement.kind.onLeave?.(world, engagement, entry)
  if (totalPaid(entry) > 0) refund(world, engagement, entry)
  entry.status = 'left'
  answerInvitations(world, engagement, player_id, 'declined')
}

/** Returns the player's entry, and refuses players who haven't joined. */
export function requireEntry({ entries }: Engagement, player_id: string): Entry {
  const entry = entries.get(player_id)
  if (entry?.status !== 'active') throw new Refusal(409, 'Join this contest first.')
  return entry
}

export function requireOpenEntries(engagement: Engagement) {
  if (engagement.status !== 'open') throw new Refusal(409, 'Entries are closed.')
}

/**
 * Returns the player's earlier entry, or a new one. A new entry isn't part of the
 * contest until `activateEntry` adds it.
 */
function newEntry(world: World, { entries }: Engagement, player_id: string): Entry {
  const existing = entries.get(player_id)
  return (
    existing ?? {
      entry_id: world.newId(),
      player_id,
      status: 'left',
      payments: [],
      alias: `Anonymous ${entries.size + 1}`,
    }
  )
}

function activateEntry(world: World, engagement: Engagement, entry: Entry): Entry {
  entry.status = 'active'
  engagement.entries.set(entry.player_id, entry)
  answerInvitations(world, engagement, entry.player_id, 'accepted')
  return entry
}

/** Joining a contest accepts the player's invitations to it, and leaving declines them. */
function answerInvitations(
  world: World,
  engagement: Engagement,
  player_id: string,
  answer: 'accepted' | 'declined',
) {
  for (const invitation of contestsIn(world).invitations.values()) {
    const isTheirs = invitation.engagement === engagement && invitation.player_id === player_id
    if (isTheirs) invitation.status = answer
  }
}
