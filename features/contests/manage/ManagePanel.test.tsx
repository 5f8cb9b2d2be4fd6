/*
 * Renders the whole `ManagePanel` with contests in different states, presses its buttons and
 * compares the API calls that result. The mocked API functions all report to one shared
 * `mockSent`, so a test can check the calls, their order and their arguments at once. Rerendering
 * with another contest stands for a change that arrives from elsewhere while the panel stays
 * mounted.
 */
import type { EngagementDetail, EngagementRecord, EngagementType } from '@quorvex/api'
import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { ContestPageWrapper, press } from '../testing'
import { ManagePanel } from './ManagePanel'

/**
 * Jest moves `jest.mock` calls above the other code and lets their factories use outer variables
 * only if the names start with `mock`, so keep the prefix.
 */
const mockSent = jest.fn()
// Each mock puts a short name before the arguments it received. Both closing functions report
// 'close', so only the key that follows tells them apart.
jest.mock('@quorvex/api', () => ({
  ...jest.requireActual('@quorvex/api'),
  inviteToEngagement: async (...args: unknown[]) => mockSent('invite', ...args),
  updateEngagement: async (...args: unknown[]) => mockSent('update', ...args),
  closeSquaresAuction: async (...args: unknown[]) => mockSent('close', ...args),
  startCalcuttaAuctionV2: async (...args: unknown[]) => mockSent('start', ...args),
  closeCalcuttaAuctionV2: async (...args: unknown[]) => mockSent('close', ...args),
  gradeEngagement: async () => ({ pot: 40, paid: 40, settled: true }),
}))
// The tests compare the complete list of calls, so calls left over from an earlier test would make
// them fail.
beforeEach(() => mockSent.mockClear())
jest.mock('@quorvex/platform/photoPicker', () => ({
  pickPhoto: async () => async () => ({ mimeType: 'image/png', base64: 'AAAA' }),
  waitingPhoto: async () => undefined,
}))
// With `ready` false, queries that wait for it, such as the one in `useGamesQuery`, stay disabled.
jest.mock('@quorvex/frame/session', () => ({
  ...jest.requireActual('@quorvex/frame/session'),
  useApi: () => ({ ready: false, playerId: '7' }),
}))

/**
 * `more` is spread last so that a test can replace the defaults, such as the status 'open'. The
 * key always ends in 8, which the expected calls rely on.
 */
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
  render(panel('competition', {}), { wrapper: ContestPageWrapper })
  await press('Invite players')
  // No id has been typed yet, so this press must send nothing. The single call expected at the end
  // covers that.
  await press('Send invitations')
  fireEvent.changeText(screen.getByLabelText('Player IDs'), ' 21,, 23 ')
  await press('Send invitations')
  const invitation = { player_ids: ['21', '23'], message: undefined }
  expect(mockSent.mock.calls).toEqual([['invite', 'competition:8', invitation]])
})

test('saving sends only the edited fields, and all others follow changes made elsewhere', async () => {
  const { rerender } = render(panel('competition', {}), { wrapper: ContestPageWrapper })
  const type = (field: string, text: string) =>
    fireEvent.changeText(screen.getByLabelText(field), text)
  type('Description', 'Bring')
  // Going back to the saved empty text removes the edit, which is why the field can show 'Bring
  // snacks' after the next render.
  type('Description', '')
  // The trailing space counts as an edit for display but not as a change to send, because only the
  // comparison for sending trims.
  type('Title', 'Ours ')
  rerender(panel('competition', {}, { description: 'Bring snacks' }))
  // The space at the end stays, because the organiser may still be typing.
  expect(screen.getByLabelText('Title').props.value).toBe('Ours ')
  type('Title', 'Ours again')
  expect(screen.getByDisplayValue('Bring snacks')).toBeOnTheScreen()
  await press('Save changes')
  expect(mockSent.mock.calls).toEqual([['update', 'competition:8', { title: 'Ours again' }]])

  // A saved title is no longer an edit, so it follows changes made elsewhere.
  rerender(panel('competition', {}, { title: 'Ours again' }))
  rerender(panel('competition', {}, { title: 'Theirs' }))
  expect(screen.getByDisplayValue('Theirs')).toBeOnTheScreen()
})

test('a picture that was discarded during its upload does not count as an edit afterwards', async () => {
  // Holds the end of the upload, so that the test can let it finish after the discard.
  let answer = () => {}
  class ImageHost {
    upload = {}
    status = 200
    responseText = '{"secure_url":"https://host/a.png"}'
    onloadend = () => {}
    open() {}
    /**
     * Aborting does nothing here, so the answer still arrives late and the panel has to ignore it.
     */
    abort() {}
    send() {
      answer = () => this.onloadend()
    }
  }
  Object.assign(global, { XMLHttpRequest: ImageHost })
  render(panel('competition', {}), { wrapper: ContestPageWrapper })
  fireEvent.changeText(screen.getByLabelText('Title'), 'Theirs')
  await press('Add an image')
  await press('Discard')
  await act(async () => answer())
  expect(screen.queryByText('Discard')).toBeNull()
})

test('organiser tools ask for a confirmation only if a press could end the contest for everybody', async () => {
  // Without `current_bid` the auction has one item that nobody has bid on.
  const auction = (auction_status: string, current_bid?: number) =>
    panel('calcutta', { auction_status, items: [{ calcutta_auction_item_id: 1, current_bid }] })
  const { rerender } = render(auction('scheduled'), { wrapper: ContestPageWrapper })
  await press('Start auction')
  rerender(auction('in_progress', 5))
  await press('Close auction')
  rerender(panel('squares', {}, { participant_count: 2 }))
  await press('squares-close-auction')
  // Calcutta calls take the whole engagement key, while closing a squares board takes only the
  // part after the colon.
  const sent = [
    ['start', 'calcutta:8'],
    ['close', 'calcutta:8'],
    ['close', '8'],
  ]
  expect(mockSent.mock.calls).toEqual(sent)

  rerender(auction('in_progress'))
  await press('Close auction')
  expect(screen.getByText('Close the auction without a bid?')).toBeOnTheScreen()
  rerender(panel('squares', {}, { participant_count: 1 }))
  await press('squares-close-auction')
  expect(screen.getByText('Close the auction so early?')).toBeOnTheScreen()
  // The list is the same as before, so neither of the last two presses closed anything while its
  // dialog was open.
  expect(mockSent.mock.calls).toEqual(sent)
  // A board with a closing time closes automatically.
  rerender(panel('squares', {}, { close_datetime: '2030-01-01T00:00:00Z' }))
  expect(screen.queryByTestId('squares-close-auction')).toBeNull()
})

test('closing a sealed auction needs a confirmation until somebody else has bid', async () => {
  // The organiser has one bid, on square 1. Counts of 1 and 1 therefore include somebody else's
  // bid, while 1 and 0 are the organiser's own bid alone.
  const sealed = (bid_counts: Record<string, number>) =>
    panel('squares', { bid_counts, my_bids: [{ squares_bid_v2_id: 4, square_v2_id: 1 }] })
  const { rerender } = render(sealed({ 1: 1, 2: 1 }), { wrapper: ContestPageWrapper })
  await press('squares-close-auction')
  expect(mockSent.mock.calls).toEqual([['close', '8']])
  rerender(sealed({ 1: 1, 2: 0 }))
  await press('squares-close-auction')
  expect(screen.getByText('Close the auction so early?')).toBeOnTheScreen()
  expect(mockSent).toHaveBeenCalledTimes(1)
})

test('the organiser still sees the payouts after the contest has been graded', async () => {
  const { rerender } = render(panel('poll', {}, { status: 'locked' }), {
    wrapper: ContestPageWrapper,
  })
  await press('grade-contest')
  expect(await screen.findByText('Pot $40.00 · paid $40.00 · settled')).toBeOnTheScreen()
  // The same panel is rerendered, so the grading result is still held in the card although the
  // settled status no longer offers the button.
  rerender(panel('poll', {}, { status: 'settled' }))
  expect(screen.getByText('Pot $40.00 · paid $40.00 · settled')).toBeOnTheScreen()
  expect(screen.queryByTestId('grade-contest')).toBeNull()
})
