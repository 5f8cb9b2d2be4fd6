import type { EngagementDetail, EngagementRecord, EngagementType } from '@quorvex/api'
import { act, fireEvent, render, screen } from '@testing-library/react-native'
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
const mockRead = jest.fn()
jest.mock('@quorvex/api', () => ({
  ...jest.requireActual('@quorvex/api'),
  getPlayersByIds: async (ids: string[]) =>
    mockFind(({ player_id }) => ids.includes(String(player_id))),
  searchPlayersByValue: async (name: string, offset: number) =>
    mockFind(({ username }) => offset === 0 && username.startsWith(name)),
  inviteToEngagement: async (...args: unknown[]) => mockSent('invite', ...args),
  updateEngagement: async (...args: unknown[]) => mockSent('update', ...args),
  getEngagement: async () => mockRead(),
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

const item = (winning_player_id: number) => ({ current_bid: 5, winning_player_id })
const auctionOf = (...bidders: number[]) =>
  contestOf('calcutta', { auction_status: 'in_progress', items: bidders.map(item) })
const boardOf = (participant_count: number) => contestOf('squares', {}, { participant_count })
const sealedOf = (...counts: number[]) =>
  contestOf('squares', { auction_type: 'silent', bid_counts: { ...counts } })

const [SELL, CALL_OFF] = ['Close auction', 'Call it off']

test.each([
  ['nobody has bid', auctionOf(), [], CALL_OFF],
  ['two play for the pot', auctionOf(1, 2), [], SELL],
  ['a bid comes in while the organiser reads', auctionOf(1), [auctionOf(1, 2)], SELL],
  ['one player outbids the other meanwhile', auctionOf(1, 2), [auctionOf(1, 1)], CALL_OFF],
  ['a board has one bidder', boardOf(1), [], CALL_OFF],
  ['a board gets its second one meanwhile', boardOf(1), [boardOf(2)], SELL],
  ['a sealed board has no bid', sealedOf(0, 0), [], CALL_OFF],
  ['a sealed board has bids', sealedOf(0, 1), [], SELL],
])('when %s, an auction ends only as its organiser means it', async (_case, shown, later, yes) => {
  mockSent.mockClear()
  mockRead.mockReset().mockResolvedValue([shown, ...later].at(-1))
  render(<ManagePanel contest={shown} />, { wrapper: ContestPage })
  const isBoard = shown.engagement.engagement_type === 'squares'
  await press(isBoard ? 'squares-close-auction' : SELL)
  for (const _changed of later) {
    await press(yes === SELL ? CALL_OFF : SELL)
    expect(mockSent).not.toHaveBeenCalled()
  }
  await press(yes)
  expect(mockSent.mock.calls).toEqual([['close', isBoard ? '8' : 'calcutta:8']])
})

test('an auction stays open when its organiser thinks better of it, or its bids can’t be read', async () => {
  mockSent.mockClear()
  mockRead.mockReset().mockRejectedValue(new Error('Network Error'))
  render(<ManagePanel contest={auctionOf()} />, { wrapper: ContestPage })
  await press(SELL)
  await press('Keep it open')
  expect(mockRead).not.toHaveBeenCalled()
  await act(async () => void (await new Promise(requestAnimationFrame)))
  await press(SELL)
  await press(CALL_OFF)
  expect(await screen.findByText(/the auction is still open/)).toBeOnTheScreen()
  expect(mockSent).not.toHaveBeenCalled()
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
