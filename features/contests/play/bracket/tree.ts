import type { BracketDetail, BracketRound, BracketScoringRule, Id, RoundEvent } from '@quorvex/api'

/** The side picked to win each game, by the game's id. Ids are texts. */
export type Picks = ReadonlyMap<string, string>

export type Slot = 'home' | 'away'

/** Who stands in a slot, as far as that is known. */
export type SlotSide = { id?: string; name: string; pending: boolean }

/** A tournament as it is drawn: its rounds from the first to the final. */
export type Tree = {
  rounds: TreeRound[]
  /** In an order in which every game comes after those that feed it. */
  games: RoundEvent[]
  names: ReadonlyMap<string, string>
  seeds: ReadonlyMap<string, number>
}

export type TreeRound = { round: BracketRound; rule?: BracketScoringRule; games: RoundEvent[] }

export function treeOf({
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
        games: games.filter(game => isSame(game.bracket_round_id, round.bracket_round_id)),
      })),
    games,
    names: new Map(sides.flatMap(({ id, name }) => (id && name ? [[String(id), name]] : []))),
    seeds: new Map(sides.flatMap(({ id, seed }) => (id && seed ? [[String(id), seed]] : []))),
  }
}

export function gameIdOf({ round_event_id }: RoundEvent): string {
  return String(round_event_id)
}

/** The side that the player lets win a game. */
export function pickedFor(picks: Picks, game: RoundEvent): string | undefined {
  return picks.get(gameIdOf(game))
}

/** A side that was picked in an earlier game moves on into the slots that the game feeds. */
export function sideFor(tree: Tree, game: RoundEvent, slot: Slot, picks: Picks): SlotSide {
  const fixed = slot === 'home' ? game.home_side_id : game.away_side_id
  if (fixed) return known(tree, String(fixed))
  const feederId = slot === 'home' ? game.home_placeholder : game.away_placeholder
  if (!feederId) return { name: 'TBD', pending: true }
  const advancing = picks.get(String(feederId))
  if (advancing) return known(tree, advancing)
  const feeder = tree.games.find(({ round_event_id }) => isSame(round_event_id, feederId))
  return { name: `Winner of ${feeder ? describe(tree, feeder) : 'earlier round'}`, pending: true }
}

function known({ names }: Tree, id: string): SlotSide {
  return { id, name: names.get(id) ?? `Team ${id}`, pending: false }
}

function describe({ names }: Tree, { home_side_id, away_side_id, event_name }: RoundEvent): string {
  const [home, away] = [home_side_id, away_side_id].map(id => names.get(String(id)))
  if (home || away) return `${home ?? '?'}/${away ?? '?'}`
  return event_name ?? 'an earlier game'
}

/**
 * The bracket as saving would leave it: a side that an unsaved pick has put out no longer wins the
 * later games that it was saved to win.
 */
export function picksWith(tree: Tree, saved: Picks, unsaved: Picks): Picks {
  const picks = new Map([...saved, ...unsaved])
  const out = new Set<string>()
  for (const game of tree.games) {
    const id = gameIdOf(game)
    const before = saved.get(id)
    if (before === undefined) continue
    if (!unsaved.has(id) && out.has(before)) picks.delete(id)
    else if (picks.get(id) !== before) out.add(before)
  }
  return picks
}

/** The unsaved picks after another one. The side that it puts out wins no later game any more. */
export function choose(
  tree: Tree,
  { picks, unsaved }: { picks: Picks; unsaved: Picks },
  game: RoundEvent,
  sideId: string,
): Picks {
  const before = pickedFor(picks, game)
  const chosen = new Map(unsaved).set(gameIdOf(game), sideId)
  if (before === undefined || before === sideId) return chosen
  for (const later of tree.games) {
    const isLater = later.event_number > game.event_number
    if (isLater && pickedFor(chosen, later) === before) chosen.delete(gameIdOf(later))
  }
  return chosen
}

export function isSame(one: Id | null | undefined, other: Id | null | undefined): boolean {
  return one != null && other != null && String(one) === String(other)
}
