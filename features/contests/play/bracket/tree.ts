import type { BracketDetail, BracketRound, BracketScoringRule, Id, RoundEvent } from '@quorvex/api'

/** The side picked to win each game, keyed by the game's id. All ids are strings. */
export type Picks = ReadonlyMap<string, string>

export type Slot = 'home' | 'away'

/** The side in one slot of a game. `pending` means that it isn't known yet. */
export type SlotSide = { id?: string; name: string; pending: boolean }

/** A tournament prepared for display, with its rounds from the first to the final. */
export type Tree = {
  rounds: TreeRound[]
  /** Sorted, so that every game comes after the games that feed it. */
  games: RoundEvent[]
  names: ReadonlyMap<string, string>
  seeds: ReadonlyMap<string, number>
}

export type TreeRound = { round: BracketRound; rule?: BracketScoringRule; games: RoundEvent[] }

export function buildTree({
  bracket_rounds = [],
  round_events = [],
  scoring_rules = [],
}: BracketDetail): Tree {
  const games = [...round_events].sort((one, other) => one.event_number - other.event_number)
  const sides = games.flatMap(game => [
    { id: game.home_side_id, name: game.home_side_name, seed: game.home_seed },
    { id: game.away_side_id, name: game.away_side_name, seed: game.away_seed },
  ])
  return {
    rounds: [...bracket_rounds]
      .sort((one, other) => one.round_number - other.round_number)
      .map(round => ({
        round,
        rule: scoring_rules.find(({ round_number }) => round_number === round.round_number),
        games: games.filter(game => isSameId(game.bracket_round_id, round.bracket_round_id)),
      })),
    games,
    names: new Map(sides.flatMap(({ id, name }) => (id && name ? [[String(id), name]] : []))),
    seeds: new Map(sides.flatMap(({ id, seed }) => (id && seed ? [[String(id), seed]] : []))),
  }
}

export function gameIdOf({ round_event_id }: RoundEvent): string {
  return String(round_event_id)
}

/** Returns the side that the player picked to win a game. */
export function pickedSideOf(picks: Picks, game: RoundEvent): string | undefined {
  return picks.get(gameIdOf(game))
}

/**
 * Returns the side in a slot: the fixed one, or the one that the player picked to
 * win the game that feeds the slot.
 */
export function sideFor(tree: Tree, game: RoundEvent, slot: Slot, picks: Picks): SlotSide {
  const fixed = slot === 'home' ? game.home_side_id : game.away_side_id
  if (fixed) return knownSide(tree, String(fixed))
  const feederId = slot === 'home' ? game.home_placeholder : game.away_placeholder
  if (!feederId) return { name: 'TBD', pending: true }
  const advancing = picks.get(String(feederId))
  if (advancing) return knownSide(tree, advancing)
  const feeder = tree.games.find(({ round_event_id }) => isSameId(round_event_id, feederId))
  return {
    name: `Winner of ${feeder ? describeGame(tree, feeder) : 'earlier round'}`,
    pending: true,
  }
}

function knownSide({ names }: Tree, id: string): SlotSide {
  return { id, name: names.get(id) ?? `Team ${id}`, pending: false }
}

function describeGame(
  { names }: Tree,
  { home_side_id, away_side_id, event_name }: RoundEvent,
): string {
  const [home, away] = [home_side_id, away_side_id].map(id => names.get(String(id)))
  if (home || away) return `${home ?? '?'}/${away ?? '?'}`
  return event_name ?? 'an earlier game'
}

/**
 * Returns the picks as saving would leave them. If an unsaved pick eliminates a side, the saved picks of that
 * side in later games are dropped.
 */
export function mergePicks(tree: Tree, saved: Picks, unsaved: Picks): Picks {
  const picks = new Map([...saved, ...unsaved])
  const eliminated = new Set<string>()
  for (const game of tree.games) {
    const id = gameIdOf(game)
    const before = saved.get(id)
    if (before === undefined) continue
    if (!unsaved.has(id) && eliminated.has(before)) picks.delete(id)
    else if (picks.get(id) !== before) eliminated.add(before)
  }
  return picks
}

/**
 * Adds a pick to the unsaved ones. If it eliminates a side, the unsaved picks of that side in later games are
 * dropped.
 */
export function addPick(
  tree: Tree,
  { picks, unsaved }: { picks: Picks; unsaved: Picks },
  game: RoundEvent,
  sideId: string,
): Picks {
  const before = pickedSideOf(picks, game)
  const chosen = new Map(unsaved).set(gameIdOf(game), sideId)
  if (before === undefined || before === sideId) return chosen
  for (const later of tree.games) {
    const isLater = later.event_number > game.event_number
    if (isLater && pickedSideOf(chosen, later) === before) chosen.delete(gameIdOf(later))
  }
  return chosen
}

export function isSameId(one: Id | null | undefined, other: Id | null | undefined): boolean {
  return one != null && other != null && String(one) === String(other)
}
