import type { EngagementDetail, EngagementRecord, EngagementType } from '@quorvex/api'
import { fireEvent, render, screen } from '@testing-library/react-native'
import { ContestPage, press } from '../testing'
import { ManagePanel } from './ManagePanel'

const PLAYERS = [
  { player_id: 21, username: 'sam' },
  { player_id: 22, username: 'samantha' },
  { player_id: 23, username: 'alex' },
]
const mockFind = jest.fn((isIt: (player: (typeof PLAYERS)[0]) => boolean) => ({
  players: PLAYERS.filter(isIt),
}))
let mockGraded = { pot: 40, paid: 0, settled: false }
const mockSent = jest.fn()
jest.mock('@quorvex/api', () => ({
  ...jest.requireActual('@quorvex/api'),
  getPlayersByIds: async (ids: string[]) =>
    mockFind(({ player_id }) => ids.includes(String(player_id))),
  searchPlayersByValue: async (name: string, offset: number) =>
    mockFind(({ username }) => offset === 0 && username.startsWith(name)),
  inviteToEngagement: async (...args: unknown[]) => mockSent('invite', ...args),
  updateEngagement: async (...args: unknown[]) => mockSent('update', ...args),
  closeSquaresAuction: async (...args: unknown[]) => mockSent('close', ...args),
  closeCalcuttaAuctionV2: async (...args: unknown[]) => mockSent('close', ...args),
  gradeEngagement: async () => mockGraded,
}))
jest.mock('@quorvex/frame/session', () => ({
  ...jest.requireActual('@quorvex/frame/session'),
  useApi: () => ({ ready: false, playerId: '7' }),
}))

function contestOf(engagement_type: EngagementType, detail: object, more?: object) {
  const engagement: EngagementRecord = {
    engagement_key: `${engagement_type}:8`,
    engagement_type,
    title: 'Ours',
    status: 'open',
    ...more,
  }
  return { engagement, detail } as EngagementDetail
}

const panel = (...contest: Parameters<typeof contestOf>) => (
  <ManagePanel contest={contestOf(...contest)} />
)

test('everybody who is meant is invited, or nobody yet', async () => {
  render(panel('competition', {}), { wrapper: ContestPage })
  await press('Invite players')
  const invite = async (players: string) => {
    fireEvent.changeText(screen.getByLabelText('Player IDs'), players)
    await press('Send invitations')
  }
  await invite('@sam, nobody-has-this, 23')
  const failure = 'We can’t find nobody-has-this. Nobody has been invited yet.'
  expect(await screen.findByText(failure)).toBeOnTheScreen()
  expect(mockSent).not.toHaveBeenCalled()
  await invite('@sam, 23')
  const invitation = { player_ids: ['21', '23'], message: undefined }
  expect(mockSent.mock.calls).toEqual([['invite', 'competition:8', invitation]])
})

test('nobody is invited to a contest that is full', () => {
  render(panel('competition', {}, { capacity: 2, participant_count: 2 }), { wrapper: ContestPage })
  expect(screen.getByText('This contest is full.')).toBeOnTheScreen()
  expect(screen.queryByText('Invite players')).toBeNull()
})

test('only what the organiser has edited is saved, whatever was changed elsewhere meanwhile', async () => {
  mockSent.mockClear()
  const { rerender } = render(panel('competition', {}), { wrapper: ContestPage })
  const type = (field: string, text: string) =>
    fireEvent.changeText(screen.getByLabelText(field), text)
  type('Description', 'Bring')
  type('Description', '')
  type('Title', 'Ours ')
  rerender(panel('competition', {}, { description: 'Bring snacks' }))
  // In the middle of a word nothing typed is taken back.
  expect(screen.getByLabelText('Title').props.value).toBe('Ours ')
  type('Title', 'Ours again')
  expect(screen.getByDisplayValue('Bring snacks')).toBeOnTheScreen()
  await press('Save changes')
  expect(mockSent.mock.calls).toEqual([['update', 'competition:8', { title: 'Ours again' }]])

  // Saved is no edit any more.
  rerender(panel('competition', {}, { title: 'Ours again' }))
  rerender(panel('competition', {}, { title: 'Theirs' }))
  expect(screen.getByDisplayValue('Theirs')).toBeOnTheScreen()
})

test('a draft invites nobody, is not settled, and is activated only before its entries would have closed', () => {
  const opensFor = (ms: number) => ({
    status: 'draft' as const,
    close_datetime: new Date(Date.now() + ms).toISOString(),
  })
  const { rerender } = render(panel('competition', {}, opensFor(60_000)), { wrapper: ContestPage })
  expect(screen.getByText('Activate')).toBeOnTheScreen()
  expect(screen.queryByText('Invite players')).toBeNull()
  expect(screen.getByTestId('grade-contest')).toBeDisabled()
  rerender(panel('competition', {}, opensFor(-60_000)))
  expect(screen.queryByText('Activate')).toBeNull()
})

test.each([
  ['squares', 'squares-close-auction', '8'],
  ['calcutta', 'Close auction', 'calcutta:8'],
] as const)('the auction of %s ends with one press', async (type, button, id) => {
  mockSent.mockClear()
  render(panel(type, { auction_status: 'in_progress' }), { wrapper: ContestPage })
  await press(button)
  expect(mockSent.mock.calls).toEqual([['close', id]])
})

test('the organiser reads what was answered, and what grading has paid', async () => {
  const answers = (response_count: number) => ({
    campaign_type: 'feedback',
    questions: [
      {
        poll_question_v2_id: 1,
        prompt: 'What else?',
        response_count,
        options: [{ poll_question_option_id: 1, label: 'Longer evenings', response_count }],
      },
    ],
  })
  const { rerender } = render(panel('poll', answers(0)), { wrapper: ContestPage })
  rerender(panel('poll', answers(3)))
  expect(screen.getByText('3 answers')).toBeOnTheScreen()
  expect(screen.getByText('Longer evenings')).toBeOnTheScreen()
  await press('grade-contest')
  const open = 'Pot $40.00 · paid $0.00 · not everything is decided yet'
  expect(await screen.findByText(open)).toBeOnTheScreen()
  mockGraded = { pot: 40, paid: 40, settled: true }
  await press('grade-contest')
  expect(await screen.findByText('Pot $40.00 · paid $40.00 · settled')).toBeOnTheScreen()
})
