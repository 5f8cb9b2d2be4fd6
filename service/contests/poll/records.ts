/*
 * Turns the campaign state into the record that the app reads. Amounts are stored in hundredths of
 * a unit and divided by 100 on the way out. What a viewer gets depends on who asks: their own
 * answers only, and a leaderboard whose ids go through visibleId. Whether resolved_at is set
 * decides if a question's options come with results.
 */
import type { World } from '@quorvex/service/world'
import type { Engagement } from '../core/engagement'
import { feePreview } from '../core/money'
import { visibleId } from '../core/privacy'
import { ranked } from '../core/standings'
import { type Answer, campaignOf, type Question } from './campaign'
import { scoreOf } from './results'

export function detail(world: World, engagement: Engagement, viewer?: string) {
  const { questions, isScored, speedBonus } = campaignOf(engagement)
  return {
    campaign_type: isScored ? 'trivia' : 'feedback',
    speed_bonus_units: speedBonus / 100,
    fee_preview: feePreview(world, engagement),
    questions: questions.map(question => questionRecord(world, question)),
    my_responses: questions.flatMap(question =>
      question.answers
        .filter(({ player_id }) => player_id === viewer)
        .map(answer => responseRecord(question, answer)),
    ),
    leaderboard: ranked(world, engagement).map(({ player_id }) => ({
      ...scoreOf(engagement, player_id),
      player_id: visibleId(world, engagement, player_id, viewer),
    })),
  }
}

/** The right answer, and what others answered, stay secret until the question is resolved. */
function questionRecord(world: World, question: Question) {
  // The total number of responses is visible from the start; only the split between the options
  // waits for resolved_at.
  const { answerType, options, answers, resolved_at } = question
  return {
    poll_question_v2_id: question.question_id,
    prompt: question.prompt,
    detail: question.detail,
    status: question.status,
    question_type: answerType === 'option' ? 'select' : 'input',
    input_type: answerType === 'option' ? undefined : answerType,
    seconds_allowed: question.secondsAllowed,
    response_count: answers.length,
    resolved_at: resolved_at === undefined ? undefined : world.clock.iso(resolved_at),
    options:
      resolved_at === undefined
        ? options.map(({ option_id, label }) => ({ poll_question_option_id: option_id, label }))
        : resultsOf(question),
  }
}

/** Returns how many players gave each answer. Typed answers aren't listed, except for the right one. */
function resultsOf({ question_id, answerType, options, answers, solution = '' }: Question) {
  if (answerType === 'option') {
    // Late answers count here too, so the winning option can show more responses than there were
    // winners.
    return options.map(({ option_id, label }) => ({
      poll_question_option_id: option_id,
      label,
      result_ind: option_id === solution ? 'win' : 'lose',
      response_count: answers.filter(({ value }) => value === option_id).length,
    }))
  }
  // A typed question has no options, so its own id serves as the option id. Winners are counted by
  // isCorrect rather than by comparing text, because the closest number wins: with a solution of
  // 1,000, an answer of 1,100 can be right.
  return [
    {
      poll_question_option_id: question_id,
      label: solution,
      result_ind: 'win',
      response_count: answers.filter(({ isCorrect }) => isCorrect).length,
    },
  ]
}

/**
 * isCorrect is undefined until the question is resolved, and result_ind then stays undefined
 * rather than saying "lose". The returned units keep their fractions in the state, so they are
 * rounded here to whole hundredths: 360 becomes 3.6.
 */
function responseRecord({ question_id }: Question, { units, isLate, isCorrect, returned }: Answer) {
  return {
    poll_question_v2_id: question_id,
    units: units / 100,
    timed_out: isLate,
    result_ind: isCorrect === undefined ? undefined : isCorrect ? 'win' : 'lose',
    units_returned: Math.round(returned) / 100,
  }
}
