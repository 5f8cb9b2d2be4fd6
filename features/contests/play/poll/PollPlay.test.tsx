import type { EngagementDetail } from '@quorvex/api'
import { ThemeProvider } from '@quorvex/ui'
import {
  notifyManager,
  QueryClient,
  QueryClientProvider,
  QueryObserver,
} from '@tanstack/react-query'
import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { PollPlay } from './PollPlay'

const NOW = Date.UTC(2026, 11, 23, 12)
const KEPT = Number.POSITIVE_INFINITY

/** The service's answers, by question, given when a test says so. */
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

// Within `act`, not after it.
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

test('the time belongs to the question that it was given for, and runs while nobody looks', async () => {
  jest.useFakeTimers({ now: NOW })
  show()
  open(1)
  open(2)
  await act(async () => {})
  await serve(1, { seconds_remaining: 3 })
  expect(screen.queryByText('3.0s')).toBeNull()
  await serve(2, { seconds_remaining: 65 })
  expect(screen.getByText('65.0s')).toBeOnTheScreen()

  // Whoever goes back to the first finds its own clock, although nobody looked when it was started.
  open(1)
  expect(screen.getByText('3.0s')).toBeOnTheScreen()
  open(2)

  // In the background no timer fires.
  jest.setSystemTime(NOW + 62_000)
  act(() => jest.advanceTimersByTime(100))
  expect(screen.getByText('2.9s')).toBeOnTheScreen()
  act(() => jest.advanceTimersByTime(3_000))
  expect(screen.getByText('0.0s')).toBeOnTheScreen()
  expect(screen.getByText(/^Time's up/)).toBeOnTheScreen()
  jest.useRealTimers()
})

test('a question can be answered while the contest is read anew after the one before', async () => {
  const client = show()
  // The contest on the screen: its next read hangs.
  const queryKey = ['engagements', 'detail', 'poll:1'] as const
  const hanging = () => new Promise<typeof trivia>(() => {})
  const leave = new QueryObserver(client, {
    queryKey,
    initialData: trivia,
    queryFn: hanging,
  }).subscribe(() => {})
  let hear = () => {}
  const heard = new Promise<void>(resolve => {
    hear = resolve
  })
  mockAnswer.mockReturnValueOnce(heard)
  const submit = () => screen.getByTestId('poll-submit')
  const type = () => fireEvent.changeText(screen.getByTestId('poll-input'), '15')

  open(1)
  await act(async () => {})
  await serve(1, {})
  type()
  fireEvent.press(submit())
  await act(async () => {})
  open(2)
  type()
  expect(submit()).toBeDisabled()
  await act(async () => hear())
  expect(submit()).toBeEnabled()
  leave()
})
