/*
 * Pairs questions with the player's responses and puts their state into words. Callers first look
 * up the response with responseTo and then hand it, possibly undefined, to describeQuestion and
 * questionBadge, so both treat undefined as "not answered".
 */
import type { PollDetail, PollQuestion, PollResponse } from '@quorvex/api'
import type { BadgeProps } from '@quorvex/ui'

export function isSameQuestion(
  a: Pick<PollQuestion, 'poll_question_v2_id'>,
  b: Pick<PollQuestion, 'poll_question_v2_id'>,
): boolean {
  // Compared as text, so an id that is a number in one place and a string in another still
  // matches.
  return String(a.poll_question_v2_id) === String(b.poll_question_v2_id)
}

export function responseTo(
  question: PollQuestion,
  { my_responses = [] }: PollDetail,
): PollResponse | undefined {
  return my_responses.find(response => isSameQuestion(response, question))
}

/** Describes a question that isn't open: its status or result, and how the player did. */
export function describeQuestion(
  question: PollQuestion,
  response: PollResponse | undefined,
): string {
  // The resolution time decides, not the status: a closed question without it has no result to
  // show yet.
  if (!question.resolved_at) {
    if (response) return 'Answered · awaiting the result'
    return question.status === 'draft' ? 'Not open yet' : 'Closed'
  }
  const share = correctShare(question)
  if (!response) return joinParts(share, "you didn't answer")
  const { result_ind, timed_out, units_returned } = response
  // A win puts the payment first; the other results start with the share.
  if (result_ind === 'win') return joinParts(`paid you ${formatUnits(units_returned)} units`, share)
  return joinParts(share, timed_out ? 'you answered after the buzzer' : 'you missed it')
}

export function questionBadge(
  { status }: PollQuestion,
  response: PollResponse | undefined,
): BadgeProps {
  // The result is checked before the mere presence of a response, since a response without a
  // result only earns "ANSWERED".
  if (response?.result_ind === 'win') return { label: 'CORRECT', tone: 'positive' }
  if (response?.result_ind === 'lose') return { label: 'MISSED', tone: 'negative' }
  if (response) return { label: 'ANSWERED' }
  return { label: status === 'draft' ? 'SOON' : '—' }
}

export function formatUnits(units = 0): string {
  return units.toFixed(2)
}

function correctShare({ options = [], response_count: answers = 0 }: PollQuestion) {
  // This avoids a division by zero, and joinParts then drops the missing share.
  if (answers <= 0) return undefined
  // Without a winning option, or without a count on it, the share is 0%.
  const right = options.find(({ result_ind }) => result_ind === 'win')?.response_count ?? 0
  return `${Math.round((right * 100) / answers)}% got it`
}

function joinParts(...parts: (string | undefined)[]): string {
  return parts.filter(Boolean).join(' · ')
}
