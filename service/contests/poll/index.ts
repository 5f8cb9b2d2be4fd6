/*
 * Connects question contests to the shared contest core. The exported object supplies the hooks
 * for creating, leaving, locking, grading and cancelling a contest, while the work on questions
 * and answers happens in the campaign and results modules, which read and change the same campaign
 * state. Moves address a question by its prompt. Closing or resolving one is followed by
 * updateClosingTime, since latestEntryTime changes once no question is open or in draft.
 */
import { Refusal, type World } from '@quorvex/service/world'
import type { ContestFields } from '../core/contestFields'
import type { ContestKind, Engagement } from '../core/engagement'
import { retryGrading, updateClosingTime } from '../core/stages'
import { campaignOf, checkLeaving, create } from './campaign'
import { detail } from './records'
import { grade, gradeOnceAnswered, resolve, standings } from './results'
import { routes } from './routes'
import { seed } from './seeds'

const HOUR = 3_600_000

/** A list of questions: trivia for a share of the pot, or feedback without a prize. */
export const poll: ContestKind = {
  type: 'poll',
  create,
  detail,
  standings,
  scoreLabel: engagement => (campaignOf(engagement).isScored ? 'Units' : 'Answers'),
  isRanked: engagement => campaignOf(engagement).isScored,
  // A draft counts as not closed, so it keeps entries possible without limit. Once all questions
  // are closed, or if there are none, the result is 0.
  latestEntryTime: (_world, engagement) =>
    campaignOf(engagement).questions.some(({ status }) => status !== 'closed') ? Infinity : 0,
  onLeave: checkLeaving,
  onCancel: (_world, engagement) => {
    for (const question of campaignOf(engagement).questions) question.status = 'closed'
  },
  // Players have another hour to answer after entries have closed.
  onLock: (world, engagement) => {
    retryGrading(world, engagement, world.clock.now() + HOUR, HOUR)
    // If everybody answered before the lock, no further answer will come to trigger grading, so it
    // has to be tried here as well.
    gradeOnceAnswered(world, engagement)
  },
  grade,
  routes: { competitions: routes },
  exampleFields: () => ({
    questions: [
      {
        prompt: 'How many points is a touchdown worth?',
        options: [{ label: '3' }, { label: '6', correct: true }, { label: '7' }],
        seconds_allowed: 20,
      },
    ],
  }),
  moves: {
    open_question: (_world, engagement, given) => {
      questionNamed(engagement, given).status = 'open'
    },
    close_question: (world, engagement, given) => {
      questionNamed(engagement, given).status = 'closed'
      updateClosingTime(world, engagement)
    },
    resolve_question: resolveByPrompt,
  },
  seed,
}

function questionNamed(engagement: Engagement, { prompt }: ContestFields) {
  // The prompt must match exactly, and the first match wins.
  const question = campaignOf(engagement).questions.find(each => each.prompt === prompt)
  if (!question) throw new Refusal(404, 'There is no such question.')
  return question
}

/**
 * `answer` is the label of the right option, or the right value. By default the
 * one that was set with the question.
 */
function resolveByPrompt(world: World, engagement: Engagement, given: ContestFields) {
  const question = questionNamed(engagement, given)
  const { answer } = given
  const option = question.options.find(({ label }) => label === String(answer))
  // Multiple-choice answers are stored as option ids, so a label is translated to its id. Passing
  // undefined makes the default parameter of resolve fall back to the question's own solution.
  resolve(world, question, option?.option_id ?? (answer === undefined ? undefined : String(answer)))
  updateClosingTime(world, engagement)
}
