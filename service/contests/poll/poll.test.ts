/*
 * Tests question contests through the service's HTTP interface, with a clock that the tests move
 * forward themselves. The first test follows one paid contest from the countdown to the payout and
 * checks the unit arithmetic. The others cover anonymity and drafts, automatic settlement after
 * the lock, and cancelling. Each test gets its own service, so no players or contests carry over.
 */
import { openService, type TestService } from '@quorvex/service/testing'
import { contestTesting, type TestPlayer } from '../testing'

let service: TestService
beforeEach(async () => {
  service = await openService()
})
afterEach(() => service.close())

/**
 * Takes a function rather than the service itself, because the variable is assigned again before
 * each test.
 */
const { newPlayer, newContest } = contestTesting(() => service)

const serve = ({ send }: TestPlayer, question_id: string) =>
  send('/polls/question/serve', { question_id })

/**
 * Returns either "taken" or the refusal's message, so that one comparison covers both outcomes.
 */
const answer = async ({ send }: TestPlayer, question_id: string, given: object) => {
  const { status, body } = await send('/polls/answer', { question_id, ...given })
  return status === 200 ? 'taken' : body.message
}

test('correct trivia answers in time win units, and the units decide the shares of the pot', async () => {
  const players = [await newPlayer(), await newPlayer(), await newPlayer()]
  const [organiser, ann, ben] = players as [TestPlayer, TestPlayer, TestPlayer]
  const { engagement_key, read, move } = await newContest('poll', {
    player_id: organiser.player_id,
    players: players.map(({ player_id }) => player_id),
    buy_in: 30,
    speed_bonus_units: 1,
    questions: [
      {
        prompt: 'Which one?',
        seconds_allowed: 100,
        options: [{ label: 'This' }, { label: 'That', correct: true }],
      },
      { prompt: 'How many?', input_type: 'number', answer: '1,000' },
    ],
  })
  const [choice, number] = (await read()).detail.questions
  const [wrong, right] = choice.options.map(
    (option: { poll_question_option_id: string }) => option.poll_question_option_id,
  )
  const choose = (player: TestPlayer, poll_question_option_id: string) =>
    answer(player, choice.poll_question_v2_id, { poll_question_option_id })
  const type = (player: TestPlayer, input_value: string) =>
    answer(player, number.poll_question_v2_id, { input_value })

  // All three countdowns start here, before the clock moves. The rough comparison leaves room for
  // time that passes between requests.
  for (const player of players) {
    expect((await serve(player, choice.poll_question_v2_id)).body.seconds_remaining).toBeCloseTo(
      100,
      0,
    )
  }
  // With 80 of 100 seconds left, an answer now stakes 1 unit plus a bonus of 0.8, so 1.8 units.
  service.world.clock.advance(20_000)
  // Serving the question again must report the time left on the first countdown, not a new 100
  // seconds.
  expect((await serve(ann, choice.poll_question_v2_id)).body.seconds_remaining).toBeLessThan(81)
  expect(await choose(ann, right)).toBe('taken')
  expect(await choose(ann, wrong)).toBe('You’ve answered this question already.')
  expect(await choose(ben, wrong)).toBe('taken')
  // Ann has seen a question, so she can't leave and come back knowing the answer.
  expect((await ann.send('/engagements/leave', { engagement_key })).status).toBe(409)
  // Now 110 seconds have passed, 10 more than allowed and well beyond the one-second grace. The
  // answer is still accepted, but marked late.
  service.world.clock.advance(90_000)
  expect(await choose(organiser, right)).toBe('taken')

  // Commas are dropped only if groups of exactly three digits follow them. Otherwise they stay in
  // the text, which then doesn't parse as a number.
  for (const typed of ['many', '8,00', '1,0000']) {
    expect(await type(ann, typed)).toBe('Answer with a number.')
  }
  expect(await type(ann, '800')).toBe('taken')
  // The solution is 1,000, so Ben is off by 100, Ann by 200 and the organiser, below, by 100.5.
  // Only Ben is closest, and he wins all three stakes of 1 unit. There is no time limit here, and
  // so no speed bonus.
  expect(await type(ben, ' 1,100 ')).toBe('taken')
  // Nothing may reveal a right answer before the question is resolved.
  expect(JSON.stringify((await read()).detail)).not.toContain('"win"')
  const settle = () => organiser.send('/engagements/grade', { engagement_key })
  // The contest is still open and the organiser hasn't answered the second question, so grading
  // has to wait. The pot is three buy-ins of 30.
  expect((await settle()).body).toMatchObject({ pot: 90, settled: false })
  expect(await type(organiser, '1100.5')).toBe('taken')
  expect((await settle()).body).toMatchObject({ pot: 90, paid: 90, settled: true })

  const { engagement, detail } = await read(organiser.token)
  // The organiser chose the right option, but resolve looks for right answers only among those
  // given in time.
  expect(detail.my_responses[0]).toMatchObject({ units: 0, timed_out: true, result_ind: 'lose' })
  // Ann won 1.8 + 1.8 units with the first question, Ben 3 with the second. The late answer staked nothing.
  expect(detail.leaderboard).toEqual([
    { player_id: ann.player_id, units: expect.closeTo(3.6, 1), correct: 1, answered: 2 },
    { player_id: ben.player_id, units: 3, correct: 1, answered: 2 },
    { player_id: organiser.player_id, units: 0, correct: 0, answered: 2 },
  ])
  expect(engagement.my_entry.winnings).toBe(0)
  // Ann has 3.6 of the 6.6 units won, so about 49.09 of the 90 in the pot.
  expect((await read(ann.token)).engagement.my_entry.winnings).toBeCloseTo((90 * 3.6) / 6.6, 0)
  expect((await move('settle')).body.result).toMatchObject({ paid: 90 })
})

test('an anonymous trivia player is hidden from others, and a draft question can’t be answered', async () => {
  const [ann, ben] = [await newPlayer(), await newPlayer()]
  const { read, move } = await newContest('poll', {
    players: [ann.player_id, ben.player_id],
    questions: [
      { prompt: 'Later?', status: 'draft', options: [{ label: 'Yes' }, { label: 'No' }] },
    ],
  })
  // Ann hides herself for this type of contest only after she has joined.
  await service.call('/competitions/v2/engagements/privacy', {
    method: 'PUT',
    token: ann.token,
    body: { engagement_type: 'poll', anonymous: true },
  })
  const seenBy = async ({ token }: TestPlayer) =>
    (await read(token)).detail.leaderboard.map((row: { player_id: string }) => row.player_id)
  // Ann still sees her own id, whereas Ben sees a masked one in her place.
  expect(await seenBy(ann)).toContain(ann.player_id)
  expect(await seenBy(ben)).toEqual([expect.stringMatching(/^anon:/), ben.player_id])

  const [question] = (await read()).detail.questions
  const { poll_question_v2_id, options } = question
  const yes = { poll_question_option_id: options[0].poll_question_option_id }
  expect(await answer(ann, poll_question_v2_id, yes)).toBe('This question isn’t open.')
  await move('open_question', { prompt: 'Later?' })
  expect(await answer(ann, poll_question_v2_id, yes)).toBe('taken')
  // No option was marked as correct when the question was created, so the move has to name the
  // right one by its label.
  await move('resolve_question', { prompt: 'Later?', answer: 'Yes' })
  expect((await read(ann.token)).detail.my_responses).toMatchObject([{ result_ind: 'win' }])
})

test('trivia pays out when entries have closed and everybody has answered', async () => {
  const [ann, ben] = [await newPlayer(), await newPlayer()]
  const { read, move } = await newContest('poll', {
    players: [ann.player_id, ben.player_id],
    questions: [{ prompt: 'How many?', input_type: 'number', answer: '100' }],
  })
  const [{ poll_question_v2_id: question }] = (await read()).detail.questions
  const status = async () => (await read()).engagement.status
  // Ann's answer can't settle anything, because Ben hasn't answered and the contest is still open.
  await answer(ann, question, { input_value: '100' })
  await move('lock')
  expect(await status()).toBe('locked')
  // This is the last missing answer in a locked contest, so the request that records it also
  // grades the contest. No separate settle move is needed.
  await answer(ben, question, { input_value: '90' })
  expect(await status()).toBe('settled')
})

test('cancelling a trivia contest closes all its questions', async () => {
  // One question is open and one is a draft, to show that cancelling closes both.
  const questions = [{ prompt: 'Now?' }, { prompt: 'Later?', status: 'draft' }]
  const { read, move } = await newContest('poll', { questions })
  await move('cancel')
  const { detail } = await read()
  expect(detail.questions).toMatchObject([{ status: 'closed' }, { status: 'closed' }])
})
