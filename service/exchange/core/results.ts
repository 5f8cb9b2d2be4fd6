import type { Outcome, Result } from '../state'

/** Returns the result of an outcome whose contest is over. */
export function resultOf({ pair, index }: Outcome): Result {
  const { contest, definition, subject, line } = pair
  const measured = definition.measure(contest, subject.id)
  if (contest.status === 'postponed' || measured === undefined) return 'draw'
  const ahead = definition.type === 'Spread' ? measured + line : measured - line
  if (ahead === 0) return 'draw'
  return ahead > 0 === (index === 0) ? 'win' : 'lose'
}
