/*
 * Tables of cases pin down how outcome keys are turned to the other side or another line, and how
 * lines and titles are worded. The functions are called directly with plain values, so no case
 * depends on another.
 */
import { hashWithLine, oppositeContextHash } from './outcomeKey'
import { formatLine, renderOutcomeTitle } from './titles'

// The id 71 stays in each expected team key although the side changes. A draw has no opposite
// side, and a parlay's key has no side at all, so both give undefined.
test.each([
  ['a spread', 'team:5:2:home:team:71:3.5', 'team:5:2:away:team:71:-3.5'],
  ['a spread, seen from the other side', 'team:5:2:away:team:71:-3.5', 'team:5:2:home:team:71:3.5'],
  ['a winner, whose line is 0 and not −0', 'team:5:1:away:team:71:0', 'team:5:1:home:team:71:0'],
  ['a total, at the same line', 'team:5:3:over:side:over:47.5', 'team:5:3:under:side:over:47.5'],
  ['a future', 'tournament:9:8:yes:team:4:0', 'tournament:9:8:no:team:4:0'],
  ['a draw', 'match:5:2:draw:side:draw:0', undefined],
  ['a parlay', 'parlay:77', undefined],
  ['a missing key', undefined, undefined],
])('the opposite outcome of %s (%s) is %s', (_what, hash, expected) => {
  expect(oppositeContextHash(hash)).toBe(expected)
})

test.each([
  [-5.5, 'team:5:2:home:team:71:-5.5'],
  [3, 'team:5:2:home:team:71:3'],
])('the key of an outcome with the line %d is %s', (line, expected) => {
  expect(hashWithLine('team:5:2:home:team:71:0', line)).toBe(expected)
})

test.each([
  [-3.5, true, '-3.5'],
  [3.5, true, '+3.5'],
  [0, true, '0'],
  [3.5, false, '3.5'],
])('the line %d (with a sign: %s) is shown as %s', (line, signed, expected) => {
  expect(formatLine(line, signed)).toBe(expected)
})

// A name such as "$& FC" would be mangled if it were passed to `replace` as a replacement string,
// where `$&` means the matched text. The stat comes from the definition, with its underscore
// turned into a space.
test.each([
  ['leaves out a missing line', '{team} {var_1}', { team: 'Comets' }, 'Comets'],
  ['has the team and the line', '{team} {var_1}', { team: 'Comets', var_1: '+3.5' }, 'Comets +3.5'],
  ['is undefined if the team isn’t known', '{team} {var_1}', { var_1: '+3.5' }, undefined],
  ['has the definition’s stat', '{athlete} {stat}', { athlete: 'Ada Roe' }, 'Ada Roe pass yards'],
  ['keeps special characters in a team’s name', '{team}', { team: '$& FC' }, '$& FC'],
])('the title of an outcome %s', (_what, parseable_title, values, expected) => {
  const definition = {
    market_id: 2,
    stat: 'pass_yards',
    side_options: [{ side: 'home', parseable_title }],
  }
  expect(renderOutcomeTitle(definition, 'home', values)).toBe(expected)
  // The definition lists only 'home', so 'away' has no template whatever the values are.
  expect(renderOutcomeTitle(definition, 'away', values)).toBeUndefined()
})
