import { findOutcome, type Outcome } from '@quorvex/service/exchange'
import { isOpen } from '@quorvex/service/sports'
import { Refusal, type World } from '@quorvex/service/world'
import type { Engagement } from '../core/engagement'
import { competitionOf, type Selection } from './competition'

const MAX_SELECTIONS = 500

export type NewSelection = { order_context_hash: string; title: string; subtitle?: string }

/** Adds outcomes that players can pick. Skips those that the contest has already. */
export function addSelections(world: World, engagement: Engagement, offered: NewSelection[]) {
  const { selections } = competitionOf(engagement)
  if (engagement.status !== 'draft' && engagement.status !== 'open') {
    throw new Refusal(409, 'Selections can’t change any more.')
  }
  const isNew = (key: string) => selections.every(({ outcome }) => outcome.key !== key)
  const added = offered
    .filter(({ order_context_hash }) => isNew(order_context_hash))
    .map(({ order_context_hash, title, subtitle }) => {
      const outcome = findOutcome(world, order_context_hash)
      if (!outcome) throw new Refusal(400, `“${title}” isn’t traded on the exchange.`)
      if (!isOpen(outcome.pair.contest)) throw new Refusal(409, `“${title}” is decided already.`)
      return { selection_id: world.newId(), outcome, title, subtitle }
    })
  if (selections.length + added.length > MAX_SELECTIONS) {
    throw new Refusal(400, `More than ${MAX_SELECTIONS} selections don’t fit into a contest.`)
  }
  selections.push(...added)
}

/** Only drafts can lose selections: players may have joined an open contest because of them. */
export function removeSelection(engagement: Engagement, key: string) {
  if (engagement.status !== 'draft') throw new Refusal(409, 'Selections can’t go any more.')
  const game = competitionOf(engagement)
  const selection = selectionOf(engagement, key)
  game.selections = game.selections.filter(other => other !== selection)
}

/**
 * Returns until when a new player can still make all picks. A pick'em needs enough markets whose games
 * haven't started. A wager contest needs a game that isn't over. A tournament's winner can be picked
 * until the tournament is decided.
 */
export function latestEntryTime(_world: World, engagement: Engagement): number {
  const { selections, scoring, requiredPicks } = competitionOf(engagement)
  const ends = new Map<string, number>()
  for (const { outcome } of selections) {
    const { contest } = outcome.pair
    const { contest_type, status, starts_at } = contest
    const canBePickedLive = scoring === 'net' || contest_type === 'tournament'
    const canBePicked = canBePickedLive ? isOpen(contest) : status === 'scheduled'
    ends.set(marketKey(outcome), !canBePicked ? 0 : canBePickedLive ? Infinity : starts_at)
  }
  const picks = scoring === 'net' ? 1 : Math.max(1, requiredPicks)
  return [...ends.values()].sort((a, b) => a - b)[ends.size - picks] ?? 0
}

export function selectionOf(engagement: Engagement, key: string): Selection {
  const found = competitionOf(engagement).selections.find(({ outcome }) => outcome.key === key)
  if (!found) throw new Refusal(404, 'That selection isn’t part of this contest.')
  return found
}

/**
 * Identifies a market on a game without its line (such as −2.5), because players can pick only one of the
 * lines.
 */
export function marketKey({ pair }: Outcome): string {
  return `${pair.contest.contest_id}:${pair.definition.market_id}`
}
