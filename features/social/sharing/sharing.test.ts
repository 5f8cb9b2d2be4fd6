/*
 * Tests the texts of share cards, the links, and the memory of answered share prompts. All cases
 * but the last call pure functions, with times passed in as numbers where they matter. The last
 * one renders the hook twice and controls when a read of the storage finishes.
 */
import { storage } from '@quorvex/platform/storage'
import { act, renderHook, waitFor } from '@testing-library/react-native'
import { shareContentForOrder } from './shareContent'
import { shareUrlFor } from './shareLinks'
import { isMuted, NOTHING_ANSWERED, parseMemory, withDismissal, withShare } from './shareMemory'
import { useShareDismissals } from './useShareDismissals'

const DAY_MS = 24 * 3_600_000
/**
 * The spaces around the title check the trimming, as the expected titles have none.
 */
const trade = { title: ' Rovers to win ', probability: 0.45 }

// The amounts 0.01 and 0.02 lie on either side of the rounding limit. Among the positions, the
// first win or loss decides, even if an empty or drawn one precedes it.
test.each([
  ['an open offer', { called_amt: 0.01 }, 'neutral', 'Rovers to win at 45¢ — open offer'],
  ['an offer that somebody has taken', { called_amt: 0.02 }, 'live', 'On Rovers to win at 45¢'],
  [
    'a tied trade',
    { called_amt: 5, positions: [{ result_ind: 'draw' }] },
    'neutral',
    'On Rovers to win at 45¢',
  ],
  [
    'a won trade',
    { positions: [{}, { result_ind: 'win' }, { result_ind: 'lose' }] },
    'win',
    'Won Rovers to win on Quorvex',
  ],
  [
    'a lost trade',
    { positions: [{ result_ind: 'draw' }, { result_ind: 'lose' }] },
    'lose',
    'Rovers to win — did not hit',
  ],
])('the share card of %s has the right tone and title', (_order, rest, tone, title) => {
  expect(shareContentForOrder({ ...trade, ...rest })).toMatchObject({ tone, og: { title } })
})

test('a share link contains the sender’s referral code, and all its parts are URL-encoded', () => {
  expect(shareUrlFor('order', '881')).toMatch(/\/s\/order\/881$/)
  // `URLSearchParams` writes a space as a plus sign, but `encodeURIComponent` writes %20, so both
  // forms appear. The empty `none` is dropped.
  expect(shareUrlFor('order', 'a/b c', 'KICK OFF', { via: 'card', none: '' })).toMatch(
    /\/s\/order\/a%2Fb%20c\?refer=KICK\+OFF&via=card$/,
  )
})

test('two dismissals in a row mute all share prompts for two weeks, unless the player shares something', () => {
  const once = withDismissal(NOTHING_ANSWERED, 'order:1', 0)
  expect([isMuted(once, 'order:1', 0), isMuted(once, 'order:2', 0)]).toEqual([true, false])

  // This pause begins at time 0, which has to count as a start although 0 is falsy.
  const twice = withDismissal(once, 'order:2', 0)
  expect(isMuted(twice, 'order:3', 14 * DAY_MS - 1)).toBe(true)
  expect(isMuted(twice, 'order:3', 14 * DAY_MS)).toBe(false)
  // The streak outlasts the pause, so a single dismissal on day 20 raises it to 3 and starts a new
  // pause, still running on day 21.
  expect(isMuted(withDismissal(twice, 'order:3', 20 * DAY_MS), 'order:4', 21 * DAY_MS)).toBe(true)
  expect(isMuted(withShare(twice, 'order:3'), 'order:4', 0)).toBe(false)
})

test('invalid values in the stored answers to share prompts are ignored', () => {
  expect(parseMemory('{"dismissed":["order:1",7],"shared":"x"}')).toEqual({
    ...NOTHING_ANSWERED,
    dismissed: ['order:1'],
  })
  // Valid JSON that isn't an object: `null` has to give the empty memory instead of throwing.
  expect(parseMemory('null')).toEqual(NOTHING_ANSWERED)
})

test('a share prompt dismissed while the storage is being read doesn’t come back', async () => {
  const first = renderHook(useShareDismissals)
  // Turns false only when the first read has finished, which leaves the second hook's read as the
  // open one.
  await waitFor(() => expect(first.result.current.isMuted('order:1')).toBe(false))

  let answerRead = (_kept: string | null) => {}
  const read = new Promise<string | null>(resolve => {
    answerRead = resolve
  })
  // Has to come before the second hook mounts, because its effect starts the read.
  jest.spyOn(storage, 'get').mockReturnValueOnce(read)
  const second = renderHook(useShareDismissals)
  act(() => first.result.current.dismiss('order:1'))
  // The late null stands for empty storage. Applying it would erase the dismissal.
  await act(async () => answerRead(null))
  expect(second.result.current.isMuted('order:1')).toBe(true)
})
