import type { EngagementDetail } from '@quorvex/api'
import { ThemeProvider } from '@quorvex/ui'
import { notifyManager, QueryClient, QueryClientProvider } from '@tanstack/react-query'
import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { PollPlay } from './PollPlay'

const NOW = Date.UTC(2026, 11, 23, 12)
const KEPT = Number.POSITIVE_INFINITY

/** For each question, a function that sends the service's response. */
const mockServed = new Map<unknown, (answer: object) => void>()
const mockAnswer = jest.fn((): Promise<void> => Promise.resolve())
jest.mock('@quorvex/api', () => ({
  ...jest.requireActual('@quorvex/api'),
  servePollQuestion: (id: unknown) => new Promise(resolve => mockServed.set(id, resolve)),
  answerPollQuestion: () => mockAnswer(),
}))
jest.mock('@quorvex/frame/session', () => ({
  useApi: () => ({ ready: false, authenticated: true }),
}))

// Otherwise query updates would arrive after `act` has ended.
notifyManager.setScheduler(queueMicrotask)

const triviaOf = (...questions: number[]): EngagementDetail<'poll'> => ({
  engagement: {
    engagement_key: 'poll:1',
    engagement_id: 1,
    engagement_type: 'poll',
    title: 'Quiz',
    status: 'open',
  },
  detail: {
    questions: questions.map(poll_question_v2_id => ({
      poll_question_v2_id,
      prompt: `Question ${poll_question_v2_id}`,
      status: 'open',
      seconds_allowed: 90,
    })),
  },
})
const trivia = triviaOf(1, 2)

const open = (id: number) => fireEvent.press(screen.getByTestId(`poll-question-${id}`))
const serve = (id: number, answer: object) => act(async () => mockServed.get(id)?.(answer))

function show(detail = trivia) {
  const client = new QueryClient({
    defaultOptions: { queries: { gcTime: KEPT }, mutations: { gcTime: KEPT } },
  })
  render(<PollPlay detail={detail} canPlay />, {
    wrapper: ({ children }) => (
      <QueryClientProvider client={client}>
        <ThemeProvider>{children}</ThemeProvider>
      </QueryClientProvider>
    ),
  })
  return client
}

test('each question has its own clock, which keeps running while the question is closed', async () => {
  jest.useFakeTimers({ now: NOW })
  show()
  open(1)
  open(2)
  await act(async () => {})
  await serve(1, { seconds_remaining: 3 })
  expect(screen.queryByText('3.0s')).toBeNull()
  await serve(2, { seconds_remaining: 65 })
  expect(screen.getByText('65.0s')).toBeOnTheScreen()

  // Question 1 has a clock of its own, although question 2 was open when it started.
  open(1)
  expect(screen.getByText('3.0s')).toBeOnTheScreen()
  open(2)

  // Timers don't fire while the app is in the background, so only the system time moves on.
  jest.setSystemTime(NOW + 62_000)
  act(() => jest.advanceTimersByTime(100))
  expect(screen.getByText('2.9s')).toBeOnTheScreen()
  act(() => jest.advanceTimersByTime(3_000))
  expect(screen.getByText('0.0s')).toBeOnTheScreen()
  expect(screen.getByText(/^Time's up/)).toBeOnTheScreen()
  jest.useRealTimers()
})

test('a player can answer the next question while an answer is being sent, but can’t send that answer twice', async () => {
  show()
  const submit = () => screen.getByTestId('poll-submit')
  const answer = async (id: number, text: string) => {
    open(id)
    await serve(id, {})
    fireEvent.changeText(screen.getByTestId('poll-input'), text)
    fireEvent.press(submit())
    await act(async () => {})
  }
  let refuse = (_failure: Error) => {}
  mockAnswer.mockReturnValueOnce(new Promise((_resolve, reject) => (refuse = reject)))
  mockAnswer.mockReturnValueOnce(new Promise(() => {}))
  await answer(1, '15')
  await answer(2, '90')
  expect(mockAnswer).toHaveBeenCalledTimes(2)

  // A reopened question shows the answer that was sent, even after a refusal.
  open(1)
  // Question 2 is being answered too, so its row doesn't say that a clock has yet to start.
  expect(screen.queryByText('90s once you start')).toBeNull()
  expect(screen.getByDisplayValue('15')).toBeOnTheScreen()
  expect(submit()).toBeDisabled()
  await act(async () => refuse(new Error('Busy.')))
  expect(screen.getByText('Busy.')).toBeOnTheScreen()
  expect(screen.getByDisplayValue('15')).toBeOnTheScreen()
  expect(submit()).toBeEnabled()
})
