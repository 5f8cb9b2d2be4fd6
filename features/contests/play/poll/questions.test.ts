/*
 * Checks the sentence that describeQuestion gives for questions that aren't open, one table row
 * per case. Each row holds the parts of the question and the response that matter, and the test
 * adds the fields that stay the same.
 */
import type { PollQuestion, PollResponse } from '@quorvex/api'
import { describeQuestion } from './questions'

/**
 * Builds a resolved question that `right` of `response_count` players got right. An undefined
 * `right` leaves no option marked as the winner, which counts as nobody being right.
 */
const resolved = (right: number | undefined, response_count: number): Partial<PollQuestion> => ({
  status: 'closed',
  resolved_at: '2026-12-23T12:00:00Z',
  response_count,
  options: [
    {
      poll_question_option_id: 1,
      label: 'Six',
      result_ind: right === undefined ? undefined : 'win',
      response_count: right,
    },
    { poll_question_option_id: 2, label: 'Seven' },
  ],
})

/**
 * 5 of 8 is 62.5%, which rounds to 63%. With 0 answers there is no share, so that part of the text
 * is missing.
 */
const rows: [Partial<PollQuestion>, Partial<PollResponse> | undefined, string][] = [
  [{ status: 'draft' }, undefined, 'Not open yet'],
  [{ status: 'closed' }, undefined, 'Closed'],
  [{ status: 'closed' }, {}, 'Answered · awaiting the result'],
  [resolved(5, 8), { result_ind: 'win', units_returned: 1.6 }, 'paid you 1.60 units · 63% got it'],
  [resolved(5, 8), { result_ind: 'lose' }, '63% got it · you missed it'],
  [
    resolved(5, 8),
    { result_ind: 'lose', timed_out: true },
    '63% got it · you answered after the buzzer',
  ],
  [resolved(undefined, 10), {}, '0% got it · you missed it'],
  [resolved(undefined, 0), undefined, "you didn't answer"],
]

test.each(rows)(
  'the question %j with the response %j is described as “%s”',
  (question, response, text) => {
    const id = { poll_question_v2_id: 1 }
    expect(
      describeQuestion(
        { ...id, prompt: 'How many?', ...question },
        response && { ...id, ...response },
      ),
    ).toBe(text)
  },
)
