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
  closeCalcuttaAuctionV2: async (...args: unknown[]) => mockSent('close', ...args),
  gradeEngagement: async () => mockGraded,
}))
jest.mock('@quorvex/frame/session', () => ({
  ...jest.requireActual('@quorvex/frame/session'),
  useApi: () => ({ ready: false, playerId: '7' }),
}))

function panel(engagement_type: EngagementType, detail: object, more?: Partial<EngagementRecord>) {
  const engagement: EngagementRecord = {
    engagement_key: `${engagement_type}:8`,
    engagement_type,
    title: 'Ours',
    status: 'open',
    ...more,
  }
  return <ManagePanel contest={{ engagement, detail } as EngagementDetail} />
}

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

test('only what the organiser has edited is saved, whatever was changed elsewhere meanwhile', async () => {
  mockSent.mockClear()
  const { rerender } = render(panel('competition', {}), { wrapper: ContestPage })
  const type = (field: string, text: string) =>
    fireEvent.changeText(screen.getByLabelText(field), text)
  type('Description', 'Bring')
  type('Description', '')
  type('Title', 'Ours again')
  rerender(panel('competition', {}, { description: 'Bring snacks' }))
  expect(screen.getByDisplayValue('Bring snacks')).toBeOnTheScreen()
  await press('Save changes')
  expect(mockSent.mock.calls).toEqual([['update', 'competition:8', { title: 'Ours again' }]])

  // Saved is no edit any more.
  rerender(panel('competition', {}, { title: 'Ours again' }))
  rerender(panel('competition', {}, { title: 'Theirs' }))
  expect(screen.getByDisplayValue('Theirs')).toBeOnTheScreen()
})

test('a draft is activated only before its entries would have closed', () => {
  const opensFor = (ms: number) => ({
    status: 'draft' as const,
    close_datetime: new Date(Date.now() + ms).toISOString(),
  })
  const { rerender } = render(panel('competition', {}, opensFor(60_000)), { wrapper: ContestPage })
  expect(screen.getByText('Activate')).toBeOnTheScreen()
  rerender(panel('competition', {}, opensFor(-60_000)))
  expect(screen.queryByText('Activate')).toBeNull()
})

test('an auction without a bid is called off only when its organiser means it', async () => {
  mockSent.mockClear()
  render(panel('calcutta', { auction_status: 'in_progress', items: [] }), { wrapper: ContestPage })
  await press('Close auction')
  expect(screen.getByText('Call this contest off?')).toBeOnTheScreen()
  await press('Keep it open')
  expect(mockSent).not.toHaveBeenCalled()
  await press('Close auction')
  await press('Call it off')
  expect(mockSent.mock.calls).toEqual([['close', 'calcutta:8']])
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
