/*
 * Checks the wording of counts, names and percentages, mainly where singular and plural or the
 * sign change.
 */
import { activityText, actorsText, percentText, returnText } from './texts'

// Two players with one known name give a number, as does a total above MAX_NAMED.
test.each([
  ['Ann, Bob and Cyd', 3, ['Ann', 'Bob', 'Cyd']],
  ['Ann and Bob', 2, ['Ann', 'Bob']],
  ['2 people you follow', 2, ['Ann']],
  ['1 person you follow', 1, []],
  ['5 people you follow', 5, ['Ann', 'Bob', 'Cyd']],
])('the followed players who traded are named as “%s”', (words, total, names) => {
  expect(actorsText(total, names)).toBe(words)
})

test.each([
  ['1 trade this week', 1, 0],
  ['3 trades across 1 game this week', 3, 1],
  ['3 trades across 2 games this week', 3, 2],
])('the activity of a suggested player is described as “%s”', (words, recent_actions, games) => {
  expect(activityText({ recent_actions, games })).toBe(words)
})

// Zero gets a plus sign as a return, and null gives a dash without a sign.
test.each([
  [0.5, '50.0%', '+50.0%'],
  [0, '0.0%', '+0.0%'],
  [-0.125, '-12.5%', '-12.5%'],
  [null, '—', '—'],
])('the fraction %s is shown as %s, or as %s if it is a return', (fraction, share, gain) => {
  expect([percentText(fraction), returnText(fraction)]).toEqual([share, gain])
})
