import { hashWithLine, oppositeContextHash } from './outcomeKey'
import { formatLine, renderOutcomeTitle } from './titles'

test.each([
  ['a spread', 'team:5:2:home:team:71:3.5', 'team:5:2:away:team:71:-3.5'],
  ['a spread from below', 'team:5:2:away:team:71:-3.5', 'team:5:2:home:team:71:3.5'],
  ['a winner, without a −0', 'team:5:1:away:team:71:0', 'team:5:1:home:team:71:0'],
  ['a total, at the same line', 'team:5:3:over:side:over:47.5', 'team:5:3:under:side:over:47.5'],
  ['a future', 'tournament:9:8:yes:team:4:0', 'tournament:9:8:no:team:4:0'],
  ['a side of its own kind', 'match:5:2:draw:side:draw:0', undefined],
  ['a parlay', 'parlay:77', undefined],
  ['nothing', undefined, undefined],
])('the opposite of %s', (_what, hash, expected) => {
  expect(oppositeContextHash(hash)).toBe(expected)
})

test.each([
  [-5.5, 'team:5:2:home:team:71:-5.5'],
  [3, 'team:5:2:home:team:71:3'],
])('the same outcome at the line %d', (line, expected) => {
  expect(hashWithLine('team:5:2:home:team:71:0', line)).toBe(expected)
})

test.each([
  [-3.5, true, '-3.5'],
  [3.5, true, '+3.5'],
  [0, true, '0'],
  [3.5, false, '3.5'],
])('the line %d, signed: %s', (line, signed, expected) => {
  expect(formatLine(line, signed)).toBe(expected)
})

test.each([
  ['a team without a line', '{team} {var_1}', { team: 'Comets' }, 'Comets'],
  ['a team with a line', '{team} {var_1}', { team: 'Comets', var_1: '+3.5' }, 'Comets +3.5'],
  ['a team that is not known', '{team} {var_1}', { var_1: '+3.5' }, undefined],
  ['the definition’s own stat', '{athlete} {stat}', { athlete: 'Ada Roe' }, 'Ada Roe pass yards'],
  ['a name that reads like a pattern', '{team}', { team: '$& FC' }, '$& FC'],
])('a title with %s', (_what, parseable_title, values, expected) => {
  const definition = {
    market_id: 2,
    stat: 'pass_yards',
    side_options: [{ side: 'home', parseable_title }],
  }
  expect(renderOutcomeTitle(definition, 'home', values)).toBe(expected)
  expect(renderOutcomeTitle(definition, 'away', values)).toBeUndefined()
})
