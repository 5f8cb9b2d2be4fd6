import { Refusal, type World } from '@quorvex/service/world'
import type { Engagement, Share, Standing } from '../core/engagement'
import { activeEntries } from '../core/records'
import { grade as gradeContest } from '../core/stages'
import { type Answer, campaignOf, parseNumber, type Question } from './campaign'

/** Closes a question, and divides the units staked on it among the answers that were right and in time. */
export function resolve(world: World, question: Question, solution = question.solution) {
  const { answers, resolved_at } = question
  if (resolved_at !== undefined) return
  if (solution === undefined) throw new Refusal(409, 'Nobody knows the answer yet.')
  Object.assign(question, { status: 'closed', solution, resolved_at: world.clock.now() })
  const right = correctAnswers(
    question,
    answers.filter(({ isLate }) => !isLate),
  )
  const worth = totalUnits(answers) / totalUnits(right)
  for (const each of answers) {
    each.isCorrect = right.includes(each)
    // Not rounded, so that players with the same answers have the same score.
    each.returned = each.isCorrect ? each.units * worth : 0
  }
}

function totalUnits(answers: Answer[]): number {
  return answers.reduce((sum, { units }) => sum + units, 0)
}

/** Returns the right answers. If the answer is a number, the closest ones are right. */
function correctAnswers({ answerType, solution = '' }: Question, answers: Answer[]): Answer[] {
  if (answerType !== 'number')
    return answers.filter(({ value }) => normalise(value) === normalise(solution))
  const distance = ({ value }: Answer) => Math.abs(parseNumber(value) - parseNumber(solution))
  const closest = Math.min(...answers.map(distance))
  return answers.filter(each => distance(each) === closest)
}

const normalise = (value: string) => value.trim().replace(/\s+/g, ' ').toLowerCase()

export function scoreOf(engagement: Engagement, player_id: string) {
  const answers = campaignOf(engagement).questions.flatMap(question =>
    question.answers.filter(each => each.player_id === player_id),
  )
  return {
    units: Math.round(answers.reduce((sum, { returned }) => sum + returned, 0)) / 100,
    correct: answers.filter(({ isCorrect }) => isCorrect).length,
    answered: answers.length,
  }
}

export function standings(_world: World, engagement: Engagement): Standing[] {
  const { isScored } = campaignOf(engagement)
  return activeEntries(engagement).map(({ entry_id, player_id }) => {
    const { units, answered } = scoreOf(engagement, player_id)
    return { entry_id, player_id, score: isScored ? units : answered, hasNotPlayed: answered === 0 }
  })
}

/**
 * Resolves all questions and divides the pot by the players' units. Returns undefined while a right answer
 * isn't known, or while entries are open and a player hasn't answered yet.
 */
export function grade(world: World, engagement: Engagement): Share[] | undefined {
  const { questions, isScored } = campaignOf(engagement)
  const entries = activeEntries(engagement)
  const asked = questions.filter(({ status }) => status !== 'draft')
  if (engagement.status === 'open' && isAnswerMissing(engagement)) return undefined
  if (isScored && asked.some(({ solution }) => solution === undefined)) return undefined
  for (const question of asked) {
    if (isScored) resolve(world, question)
    else question.status = 'closed'
  }
  return entries.map(({ entry_id, player_id }) => ({
    entry_id,
    player_id,
    weight: scoreOf(engagement, player_id).units,
  }))
}

function isAnswerMissing(engagement: Engagement): boolean {
  const players = activeEntries(engagement).length
  return campaignOf(engagement).questions.some(
    ({ status, answers }) => status === 'open' && answers.length < players,
  )
}

/** Settles the contest as soon as all players have answered and nobody else can join. */
export function gradeOnceAnswered(world: World, engagement: Engagement) {
  const hasDrafts = campaignOf(engagement).questions.some(({ status }) => status === 'draft')
  if (engagement.status !== 'locked' || hasDrafts || isAnswerMissing(engagement)) return
  gradeContest(world, engagement)
}
