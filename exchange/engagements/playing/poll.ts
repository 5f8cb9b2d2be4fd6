import { answerPollQuestion, type Id, type PollAnswer, servePollQuestion } from '@quorvex/api'
import { useWrite } from '@quorvex/frame/writes'
import { useMutationState } from '@tanstack/react-query'
import { useContestKey, useContestWrite } from '../useContestWrite'

/** Requests a question, which starts the time for answering it. */
export function useServeQuestion(
  key: string,
  onServed: (question_id: Id, secondsLeft?: number) => void,
) {
  return useWrite({
    mutationKey: useContestKey(key, 'question'),
    mutationFn: (question_id: Id) => servePollQuestion(question_id),
    onSuccess: ({ seconds_remaining }, question_id) => onServed(question_id, seconds_remaining),
    itemOf: question_id => question_id,
  })
}

/**
 * Whether the player has just seen a question. The contest's data doesn't tell, because it only lists
 * answered questions.
 */
export function useHasSeenQuestion(key: string): boolean {
  const mutationKey = useContestKey(key, 'question')
  return useMutationState({ filters: { mutationKey, status: 'success' } }).length > 0
}

export function useAnswerQuestion(key: string, questionId: Id) {
  return useContestWrite<PollAnswer, unknown>({
    mutationKey: useContestKey(key, 'answer', String(questionId)),
    send: answer => answerPollQuestion(answer),
    costs: 'nothing',
    itemOf: ({ question_id }) => question_id,
    meta: { success: 'Answer locked in.', errorTitle: "Couldn't submit that answer" },
  })
}
