/*
 * Starts, changes, finds and removes the brackets of a contest, and moves the money that goes with
 * them. The brackets of all players share one list in the contest's state, in the order they were
 * started. A player has one entry for the contest, and its payments are matched to the player's
 * brackets by position, so both must stay in the same order. Entering, picking and withdrawing
 * need open entries.
 */
import { Refusal, type World } from '@quorvex/service/world'
import type { Engagement, Entry } from '../core/engagement'
import { join, requireEntry, requireOpenEntries } from '../core/entries'
import { pay, purseFor, refund, requireFunds } from '../core/money'
import { contestsIn } from '../core/state'
import { matchOf, sidesOf } from '../tournament/tree'
import { type Bracket, bracketContestOf } from './play'

/**
 * Starts another bracket for a player. The first one comes with joining the contest. Further ones can't be
 * paid for with promotional funds.
 */
export function enterBracket(
  world: World,
  engagement: Engagement,
  player_id: string,
  entry_name?: string,
): Bracket {
  requireOpenEntries(engagement)
  const { brackets, maxPerPlayer } = bracketContestOf(engagement)
  const entry = engagement.entries.get(player_id)
  // This covers newcomers and also players who left by withdrawing their last bracket. Joining
  // handles the payment and starts the bracket itself.
  if (entry?.status !== 'active') {
    join(world, engagement, player_id, {})
  } else {
    if (ownBrackets(engagement, player_id).length >= maxPerPlayer) {
      throw new Refusal(409, 'You have all the brackets that this contest allows.')
    }
    const purse = purseFor(engagement, false)
    // Both checks come before the payment: the player's funds here, and the room in the contest in
    // `startBracket`. A refused bracket therefore costs nothing.
    requireFunds(world, player_id, purse, engagement.entryCost)
    startBracket(world, engagement, entry)
    pay(world, engagement, entry, { purse, cents: engagement.entryCost })
  }
  // Either way the new bracket was pushed to the end of this same list, so the last one is the
  // player's.
  const bracket = brackets.at(-1)
  if (!bracket) throw new Error('Joining starts a bracket')
  bracket.name = entry_name?.trim() || undefined
  return bracket
}

export function startBracket(world: World, engagement: Engagement, { player_id }: Entry) {
  const { brackets } = bracketContestOf(engagement)
  // Capacity counts brackets, not players: two brackets of one player take two places.
  if (brackets.length >= (engagement.capacity ?? Infinity)) {
    throw new Refusal(409, 'This contest is full.')
  }
  brackets.push({ entry_id: world.newId(), player_id, picks: new Map() })
}

/** Removes a bracket and refunds it. Without any bracket left, the player has left the contest. */
export function withdrawBracket(world: World, engagement: Engagement, bracket: Bracket) {
  requireOpenEntries(engagement)
  const play = bracketContestOf(engagement)
  const entry = requireEntry(engagement, bracket.player_id)
  // The player's payments are in the same order as the brackets.
  const payment = entry.payments[ownBrackets(engagement, bracket.player_id).indexOf(bracket)]
  if (payment) refund(world, engagement, entry, [payment])
  // The bracket may go only after its payment has been found, since its position in the list is
  // what identifies the payment.
  play.brackets = play.brackets.filter(other => other !== bracket)
  if (ownBrackets(engagement, bracket.player_id).length === 0) entry.status = 'left'
}

export function removeBrackets(_world: World, engagement: Engagement, { player_id }: Entry) {
  const play = bracketContestOf(engagement)
  play.brackets = play.brackets.filter(bracket => bracket.player_id !== player_id)
}

type PickedSide = { round_event_id: string; pick_side_id: string }

/** Saves all picks or none. If a changed pick eliminates a side, later picks of that side are removed. */
export function savePicks(engagement: Engagement, bracket: Bracket, picked: PickedSide[]) {
  requireOpenEntries(engagement)
  const { tree } = bracketContestOf(engagement)
  const sent = new Map(
    picked.map(({ round_event_id, pick_side_id }) => [
      matchOf(tree, round_event_id).match_id,
      pick_side_id,
    ]),
  )
  const picks = new Map<string, string>()
  // Rounds must come in order, because the sides of a later match are worked out from the picks
  // already kept in the new map. If the first match changes from A to B, an old semi-final pick of
  // A no longer fits and is dropped, while a newly sent one is refused. The bracket keeps its old
  // picks until the loop has finished.
  for (const match of tree.matches) {
    const { match_id } = match
    const side = sent.get(match_id) ?? bracket.picks.get(match_id)
    if (side === undefined) continue
    if (sidesOf(match, picks).includes(side)) picks.set(match_id, side)
    else if (sent.has(match_id)) {
      throw new Refusal(409, 'One of your sides doesn’t get that far in your bracket.')
    }
  }
  bracket.picks = picks
}

export function ownBrackets(engagement: Engagement, player_id: string): Bracket[] {
  return bracketContestOf(engagement).brackets.filter(bracket => bracket.player_id === player_id)
}

export function bracketById(world: World, entry_id: string, player_id: string) {
  for (const engagement of contestsIn(world).byKey.values()) {
    if (engagement.kind.type !== 'bracket') continue
    const bracket = bracketContestOf(engagement).brackets.find(other => other.entry_id === entry_id)
    // Someone else's bracket gets the same answer as one that doesn't exist.
    if (bracket?.player_id === player_id) return { engagement, bracket }
  }
  throw new Refusal(404, 'That bracket is gone.')
}
