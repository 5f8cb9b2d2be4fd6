import {
  answerPollQuestion,
  type EngagementDetail,
  getEngagement,
  type Id,
  type PollAnswer,
  servePollQuestion,
} from '@quorvex/api'
import { useWrite } from '@quorvex/frame/writes'
import { within } from '@quorvex/platform/pause'
import { useContestWrite } from '../useContestWrite'

/** The questions that are being shown, by their id. */
const serving = new Map<string, Promise<unknown>>()

/** A question that takes longer to be shown may never be, while its time runs. */
const LONGEST_SERVE_MS = 3_000

/** Shows a question to the player, which starts its clock. */
export function useServeQuestion() {
  return useWrite({
    mutationFn: (question_id: Id) => {
      const id = String(question_id)
      const served = servePollQuestion(question_id)
      const end = () => void serving.delete(id)
      serving.set(id, within(LONGEST_SERVE_MS, served.then(end, end)))
      return served
    },
    itemOf: question_id => question_id,
  })
}

export function useAnswerQuestion(engagementKey: string) {
  return useContestWrite<PollAnswer, unknown>({
    send: async answer => {
      // Ahead of its question, an answer would be one to a question never shown: without a bonus.
      await serving.get(String(answer.question_id))
      return answerPollQuestion(answer)
    },
    find: async ({ question_id }) => {
      const { detail } = (await getEngagement(engagementKey)) as EngagementDetail<'poll'>
      return detail.my_responses?.find(
        ({ poll_question_v2_id }) => String(poll_question_v2_id) === String(question_id),
      )
    },
    itemOf: ({ question_id }) => question_id,
    meta: { success: 'Answer locked in.', errorTitle: "Couldn't submit that answer" },
  })
}
