import type { EngagementDetail, EngagementRecord, EngagementType } from '@quorvex/api'
import { fireEvent, render, screen } from '@testing-library/react-native'
import { ContestPage, press } from '../testing'
import { ManagePanel } from './ManagePanel'

const mockSent = jest.fn()
jest.mock('@quorvex/api', () => ({
  ...jest.requireActual('@quorvex/api'),
  inviteToEngagement: async (...args: unknown[]) => mockSent('invite', ...args),
  updateEngagement: async (...args: unknown[]) => mockSent('update', ...args),
  closeSquaresAuction: async (...args: unknown[]) => mockSent('close', ...args),
  startCalcuttaAuctionV2: async (...args: unknown[]) => mockSent('start', ...args),
  closeCalcuttaAuctionV2: async (...args: unknown[]) => mockSent('close', ...args),
  gradeEngagement: async () => ({ pot: 40, paid: 40, settled: true }),
}))
beforeEach(() => mockSent.mockClear())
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

test('players are invited by their ids', async () => {
  render(panel('competition', {}), { wrapper: ContestPage })
  await press('Invite players')
  fireEvent.changeText(screen.getByLabelText('Player IDs'), ' 21,, 23 ')
  await press('Send invitations')
  const invitation = { player_ids: ['21', '23'], message: undefined }
  expect(mockSent.mock.calls).toEqual([['invite', 'competition:8', invitation]])
})

test('only what the organiser has edited is saved, whatever was changed elsewhere meanwhile', async () => {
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

test('an organiser’s press is sent at once', async () => {
  const { rerender } = render(panel('calcutta', {}), { wrapper: ContestPage })
  await press('Start auction')
  await press('Close auction')
  rerender(panel('squares', {}))
  await press('squares-close-auction')
  expect(mockSent.mock.calls).toEqual([
    ['start', 'calcutta:8'],
    ['close', 'calcutta:8'],
    ['close', '8'],
  ])
  // It closes by itself.
  rerender(panel('squares', {}, { close_datetime: '2030-01-01T00:00:00Z' }))
  expect(screen.queryByTestId('squares-close-auction')).toBeNull()
})

test('the organiser reads what grading has paid', async () => {
  render(panel('poll', {}), { wrapper: ContestPage })
  await press('grade-contest')
  expect(await screen.findByText('Pot $40.00 · paid $40.00 · settled')).toBeOnTheScreen()
})
