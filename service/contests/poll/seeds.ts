/*
 * Fills a world with sample question contests in different stages. Each contest is created first
 * and its questions are then read back from the campaign state, because answering and resolving
 * work on those stored objects. Sample answers go through recordAnswer, so the usual rules apply:
 * the player must have an entry, the question must be open, and nobody answers twice.
 */
import type { World } from '@quorvex/service/world'
import type { Engagement, SeedOptions } from '../core/engagement'
import { grade } from '../core/stages'
import { runInPast } from '../core/staging'
import { campaignOf, type Question, recordAnswer } from './campaign'
import { resolve } from './results'

/**
 * Sorts the options by label so that the right one isn't always first. For the first question
 * below the order is 10, 11, 12, 9, as labels are compared as text, and 11 is marked as correct.
 */
const choice = (prompt: string, right: string, ...wrong: string[]) => ({
  prompt,
  seconds_allowed: 20,
  options: [right, ...wrong]
    .sort((a, b) => a.localeCompare(b))
    .map(label => ({ label, correct: label === right })),
})

const KICKOFF_QUIZ = [
  choice('How many players does a team have on the field?', '11', '9', '10', '12'),
  choice('How long is the field between the goal lines?', '100 yards', '90 yards', '120 yards'),
  choice('What is a safety worth?', '2 points', '1 point', '3 points', '6 points'),
  {
    prompt: 'How many stitches hold a baseball together?',
    detail: 'Count both sides of the seam.',
    input_type: 'number',
    answer: '216',
    seconds_allowed: 30,
  },
]

/** Creates three trivia contests (one to join, one in progress and one settled) and a feedback poll. */
export function seed(world: World, { player_id, others, createContest }: SeedOptions) {
  // Without other players, the player organises the contests and there are no friends.
  const [organiser = player_id, ...friends] = others
  const round = (title: string, players: string[], given: object) => {
    // The given fields come last so that they can replace the buy-in of 20. The feedback poll
    // needs this, because create refuses feedback that costs something to enter.
    const engagement = createContest({ organiser, players, given: { title, buy_in: 20, ...given } })
    return { engagement, questions: campaignOf(engagement).questions }
  }

  // The player isn't among the entrants, so this is the contest left to join. Two of its four
  // questions are already answered by the friends.
  const quiz = round('Kickoff quiz', friends.slice(0, 8), {
    description: 'Four quick ones. Knowing what the others don’t pays best.',
    speed_bonus_units: 1,
    questions: KICKOFF_QUIZ,
  })
  for (const question of quiz.questions.slice(0, 2)) {
    answerForAll(world, quiz.engagement, question, friends.slice(0, 8))
  }

  const players = [player_id, ...friends.slice(2, 9)]
  const halftime = round('Halftime trivia', players, {
    questions: [
      choice('Which shot is worth most in basketball?', 'A three-pointer', 'A dunk', 'A lay-up'),
      choice('How many periods does a hockey game have?', 'Three', 'Two', 'Four'),
      choice('What is a score of zero called in tennis?', 'Love', 'Duck', 'Blank'),
      {
        ...choice('How many holes does a full golf course have?', '18', '9', '21'),
        status: 'draft',
      },
    ],
  })
  const [first] = halftime.questions
  // Resolving the first question, while two others are open and one is a draft, gives the contest
  // results in the middle of play.
  if (first) {
    answerForAll(world, halftime.engagement, first, players)
    resolve(world, first)
  }

  runInPast(world, 9, () => {
    const classics = round('Sunday classics', players, { questions: KICKOFF_QUIZ })
    for (const question of classics.questions) {
      answerForAll(world, classics.engagement, question, players)
    }
    // Grading comes after all the answers, since an open contest isn't graded while one is
    // missing. Each quiz question has a solution, so nothing else holds it up.
    grade(world, classics.engagement)
  })

  round('What should we play next?', friends.slice(0, 4), {
    buy_in: 0,
    campaign_type: 'feedback',
    questions: [
      {
        prompt: 'Which contest would you like to see more of?',
        options: [{ label: 'Squares' }, { label: 'Trivia' }, { label: 'Brackets' }],
      },
      { prompt: 'What would make the app better for you?' },
    ],
  })
}

/** Answers a question for each player. Some answers are right. */
function answerForAll(world: World, engagement: Engagement, question: Question, players: string[]) {
  const { options, solution = '' } = question
  players.forEach((player_id, index) => {
    // A typed question has no options, so the index modulo zero is NaN, the lookup gives undefined
    // and a number is typed instead: 180, 189, 198 and so on. The player at index 4 types 216,
    // which is exactly the answer about the stitches.
    const guess = options[index % options.length]?.option_id ?? String(180 + index * 9)
    // On multiple-choice questions the players at index 0, 3, 6 and so on are given the right
    // option. Others take options in turn and may hit it too.
    const value = options.length > 0 && index % 3 === 0 ? solution : guess
    recordAnswer(world, engagement, question, { player_id, value })
  })
}
