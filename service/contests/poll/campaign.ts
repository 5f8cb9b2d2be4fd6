import {
  ExactText,
  Flag,
  fields,
  List,
  Numeric,
  OneOf,
  Optional,
  Text,
  validatorFor,
} from '@quorvex/service/http'
import { Refusal, type World } from '@quorvex/service/world'
import { engagementsVisibleTo } from '../core/access'
import type { ContestFields } from '../core/contestFields'
import { defineContestState } from '../core/defineContestState'
import type { Engagement, Entry } from '../core/engagement'
import { requireEntry } from '../core/entries'

type Campaign = {
  /** False for feedback, which has no right answers. */
  isScored: boolean
  /** The bonus for an immediate answer, in hundredths of a unit. It shrinks with the time left. */
  speedBonus: number
  questions: Question[]
}

export type Question = {
  question_id: string
  prompt: string
  detail?: string
  status: 'draft' | 'open' | 'closed'
  /** "option" is a multiple-choice question. Other answers are typed. */
  answerType: 'option' | 'number' | 'text'
  options: Option[]
  secondsAllowed?: number
  /** The id of the right option, or the right value. Missing if nobody knows it yet. */
  solution?: string
  resolved_at?: number
  /** When each player was first shown the question. */
  firstShownAt: Map<string, number>
  answers: Answer[]
}

type Option = { option_id: string; label: string }

/** `units` were staked on the answer, and `returned` is what it won back. Both are in hundredths. */
export type Answer = {
  player_id: string
  value: string
  units: number
  isLate: boolean
  isCorrect?: boolean
  returned: number
}

const UNIT = 100

/** Answers sent just in time still count if they arrive up to this much later. */
const GRACE_MS = 1_000

const readCampaign = validatorFor(
  fields({
    campaign_type: Optional(OneOf('trivia', 'feedback')),
    speed_bonus_units: Optional(Numeric),
    questions: Optional(
      List(
        fields({
          prompt: Text(300),
          detail: Optional(Text(500)),
          status: Optional(OneOf('draft', 'open')),
          input_type: Optional(OneOf('number', 'text')),
          options: Optional(List(fields({ label: Text(120), correct: Optional(Flag) }), 12)),
          answer: Optional(ExactText(200)),
          seconds_allowed: Optional(Numeric),
        }),
        100,
      ),
    ),
  }),
)

export const { of: campaignOf, set: setCampaign } = defineContestState<Campaign>()

export function create(world: World, engagement: Engagement, given: ContestFields) {
  const { campaign_type, speed_bonus_units = 0, questions = [] } = readCampaign(given)
  const isScored = campaign_type !== 'feedback'
  if (!isScored && engagement.entryCost > 0) {
    throw new Refusal(400, 'Nobody pays for giving feedback.')
  }
  // The app shows this pot in Zelto Coins, the play money, so players must pay with them.
  engagement.market_type = 'FREE'
  setCampaign(engagement, {
    isScored,
    speedBonus: Math.max(0, Math.round(speed_bonus_units * UNIT)),
    questions: questions.map(({ prompt, detail, ...asked }) => {
      const options = (asked.options ?? []).map(({ label }) => ({
        option_id: world.newId(),
        label,
      }))
      const correct = asked.options?.findIndex(option => option.correct) ?? -1
      return {
        question_id: world.newId(),
        prompt,
        detail,
        status: asked.status ?? 'open',
        answerType: options.length > 0 ? 'option' : (asked.input_type ?? 'text'),
        options,
        secondsAllowed: asked.seconds_allowed,
        solution: options[correct]?.option_id ?? asked.answer,
        firstShownAt: new Map(),
        answers: [],
      }
    }),
  })
}

export function questionById(world: World, question_id: string, player_id: string) {
  for (const engagement of engagementsVisibleTo(world, player_id)) {
    if (engagement.kind.type !== 'poll' || engagement.status === 'draft') continue
    const question = campaignOf(engagement).questions.find(each => each.question_id === question_id)
    if (question) return { engagement, question }
  }
  throw new Refusal(404, 'There is no such question.')
}

/**
 * Shows a question to a player and starts the countdown. Showing it again doesn't restart the countdown.
 * Returns the seconds left, or undefined if there is no time limit.
 */
export function serve(
  world: World,
  engagement: Engagement,
  question: Question,
  player_id: string,
): number | undefined {
  requireOpenQuestion(engagement, question, player_id)
  const now = world.clock.now()
  const { firstShownAt, secondsAllowed } = question
  if (!firstShownAt.has(player_id)) firstShownAt.set(player_id, now)
  if (secondsAllowed === undefined) return undefined
  return secondsAllowed - (now - (firstShownAt.get(player_id) ?? now)) / 1000
}

/** Records an answer. A late answer stakes nothing and can't win anything. */
export function recordAnswer(
  world: World,
  engagement: Engagement,
  question: Question,
  { player_id, value }: { player_id: string; value: string },
) {
  requireOpenQuestion(engagement, question, player_id)
  checkAnswer(question, value)
  const { isScored, speedBonus } = campaignOf(engagement)
  const { firstShownAt, secondsAllowed } = question
  // If the request that shows the question has failed, there is no countdown, and no speed bonus either.
  const shown_at = firstShownAt.get(player_id)
  const allowed = (shown_at !== undefined && secondsAllowed) || 0
  const left = (shown_at ?? 0) + allowed * 1000 - world.clock.now()
  const bonus = allowed > 0 ? (speedBonus * Math.max(0, left)) / (allowed * 1000) : 0
  const isLate = allowed > 0 && left < -GRACE_MS
  question.answers.push({
    player_id,
    value,
    units: isScored && !isLate ? UNIT + Math.round(bonus) : 0,
    isLate,
    returned: 0,
  })
}

function requireOpenQuestion(
  engagement: Engagement,
  { status, answers }: Question,
  player_id: string,
) {
  requireEntry(engagement, player_id)
  const isRunning = engagement.status === 'open' || engagement.status === 'locked'
  if (!isRunning || status !== 'open') throw new Refusal(409, 'This question isn’t open.')
  if (answers.some(each => each.player_id === player_id)) {
    throw new Refusal(409, 'You’ve answered this question already.')
  }
}

function checkAnswer({ answerType, options }: Question, value: string) {
  if (answerType === 'option' && !options.some(({ option_id }) => option_id === value)) {
    throw new Refusal(400, 'Choose one of the options.')
  }
  if (value.trim() === '') throw new Refusal(400, 'Type an answer.')
  if (answerType === 'number' && !Number.isFinite(parseNumber(value))) {
    throw new Refusal(400, 'Answer with a number.')
  }
}

const GROUPED_NUMBER = /^\s*[+-]?\d{1,3}(,\d{3})+(\.\d+)?\s*$/

/** Parses a number, which may have thousands separators: "4,000". */
export function parseNumber(text: string): number {
  return Number(GROUPED_NUMBER.test(text) ? text.replaceAll(',', '') : text)
}

/** Players who have seen a question can't leave: they could join again and know the answer. */
function hasSeenQuestion(engagement: Engagement, player_id: string): boolean {
  return campaignOf(engagement).questions.some(
    ({ firstShownAt, answers }) =>
      firstShownAt.has(player_id) || answers.some(answer => answer.player_id === player_id),
  )
}

export function checkLeaving(_world: World, engagement: Engagement, { player_id }: Entry) {
  if (hasSeenQuestion(engagement, player_id)) {
    throw new Refusal(409, 'You’ve seen a question, so you can’t leave now.')
  }
}
