import { answerPollQuestion, type Id, type PollAnswer, servePollQuestion } from '@quorvex/api'
import { useWrite } from '@quorvex/frame/writes'
import { useContestKey, useContestWrite } from '../useContestWrite'

/** Shows a question to the player, which starts its clock. */
export function useServeQuestion(onServed: (question_id: Id, secondsLeft?: number) => void) {
  return useWrite({
    mutationFn: (question_id: Id) => servePollQuestion(question_id),
    onSuccess: ({ seconds_remaining }, question_id) => onServed(question_id, seconds_remaining),
    itemOf: question_id => question_id,
  })
}

export function useAnswerQuestion(key: string, questionId: Id) {
  return useContestWrite<PollAnswer, unknown>({
    mutationKey: useContestKey(key, 'answer', String(questionId)),
    send: answer => answerPollQuestion(answer),
    fromBalance: 'nothing',
    itemOf: ({ question_id }) => question_id,
    meta: { success: 'Answer locked in.', errorTitle: "Couldn't submit that answer" },
  })
}
