/*
 * Checks what the slots of a game show and which picks survive when the player changes a winner.
 * All cases share one small tournament, built once and never changed. The pick tests chain
 * `addPick`, which returns the unsaved picks, with `mergePicks`, which lays them over the saved
 * ones.
 */
import type { BracketDetail } from '@quorvex/api'
import { addPick, buildTree, mergePicks, type Picks, sideFor } from './tree'

/**
 * Four sides. Game 3 is the final between the winners of games 1 and 2. The
 * sides of games 4 and 5 are unknown.
 */
const DETAIL: BracketDetail = {
  bracket_rounds: [
    { bracket_round_id: 20, round_number: 2 },
    { bracket_round_id: 10, round_number: 1 },
  ],
  round_events: [
    {
      round_event_id: 3,
      bracket_round_id: 20,
      event_number: 3,
      home_placeholder: 1,
      away_placeholder: 2,
    },
    {
      round_event_id: 1,
      bracket_round_id: 10,
      event_number: 1,
      home_side_id: 'a',
      away_side_id: 'b',
      home_side_name: 'Ants',
      away_side_name: 'Bees',
    },
    {
      round_event_id: 2,
      bracket_round_id: 10,
      event_number: 2,
      home_side_id: 'c',
      away_side_id: 'd',
      away_side_name: 'Deer',
    },
    {
      round_event_id: 4,
      bracket_round_id: 20,
      event_number: 4,
      home_placeholder: 3,
      away_placeholder: 9,
    },
    { round_event_id: 5, bracket_round_id: 20, event_number: 5 },
  ],
}
/**
 * The data lists game 3 first, so `buildTree` has to sort. `mergePicks` relies on that order:
 * visiting game 3 before game 1, it wouldn't know yet that a side is out.
 */
const tree = buildTree(DETAIL)
/**
 * Throws for an unknown id, so that a wrong number in a table fails with a clear message.
 */
const game = (id: number) => {
  const found = tree.games.find(({ round_event_id }) => round_event_id === id)
  if (!found) throw new Error(`There is no game ${id}`)
  return found
}
/**
 * Object keys are strings, so `{ 1: 'b' }` gives the string key that `Picks` needs.
 */
const picked = (picks: Record<string, string>): Picks => new Map(Object.entries(picks))

// The home slot of game 3 waits for game 1: with b picked there it shows Bees, and without a pick
// it names both sides. Side c has an id but no name, hence “Team c” and the question mark. Game 4
// waits for game 3, whose sides aren't fixed, and for game 9, which doesn't exist.
test.each([
  ['the name of a fixed side', 1, 'home', {}, 'Ants'],
  ['the id of a side without a name', 2, 'home', {}, 'Team c'],
  ['the side that the player picked to advance', 3, 'home', { 1: 'b' }, 'Bees'],
  ['the two sides that could advance', 3, 'home', {}, 'Winner of Ants/Bees'],
  ['a question mark for an unnamed side that could advance', 3, 'away', {}, 'Winner of ?/Deer'],
  [
    '“an earlier game” if both of its sides are unknown',
    4,
    'home',
    {},
    'Winner of an earlier game',
  ],
  ['“earlier round” if the game before is missing', 4, 'away', {}, 'Winner of earlier round'],
  ['“TBD” if nothing is known', 5, 'home', {}, 'TBD'],
] as const)('a slot shows %s', (_case, id, slot, picks, name) => {
  expect(sideFor(tree, game(id), slot, picked(picks)).name).toBe(name)
})

// Each row holds the picks before, the game, the side picked in it and the picks expected after.
// In the first, game 1 goes from a to b, so a can no longer win game 3.
test.each([
  ['that eliminates a side removes it from later games', { 1: 'a', 3: 'a' }, 1, 'b', { 1: 'b' }],
  [
    'keeps the other sides in later games',
    { 1: 'a', 2: 'c', 3: 'c' },
    1,
    'b',
    { 1: 'b', 2: 'c', 3: 'c' },
  ],
  ['that is repeated changes nothing', { 1: 'a', 3: 'a' }, 1, 'a', { 1: 'a', 3: 'a' }],
])('a pick %s, whether the picks are saved or not', (_case, before, id, side, after) => {
  const picks = picked(before)
  const none = picked({})
  // Here the earlier picks are all unsaved, so `addPick` itself has to drop those of the
  // eliminated side.
  expect(addPick(tree, { picks, unsaved: picks }, game(id), side)).toEqual(picked(after))
  // Here they are all saved. `addPick` returns the new pick alone, and dropping saved picks is
  // left to `mergePicks`.
  const unsaved = addPick(tree, { picks, unsaved: none }, game(id), side)
  expect(unsaved).toEqual(picked({ [id]: side }))
  expect(mergePicks(tree, picks, unsaved)).toEqual(picked(after))
})

test('picking an eliminated side again restores its saved picks in later games', () => {
  const saved = picked({ 1: 'a', 3: 'a' })
  // `turned` holds only b for game 1. Merging leaves out the pick of a in game 3, but `saved`
  // still has it.
  const turned = addPick(tree, { picks: saved, unsaved: picked({}) }, game(1), 'b')
  const picks = mergePicks(tree, saved, turned)
  // `back` holds a for game 1, the same as the saved pick. Nothing is eliminated then, and game 3
  // shows a again.
  const back = addPick(tree, { picks, unsaved: turned }, game(1), 'a')
  expect(mergePicks(tree, saved, back)).toEqual(saved)
})
