/*
 * Checks that picks stop being unsaved as soon as the service's data contains them, even if the
 * reply to a save never arrives. A single rendered hook goes through a series of answers, and each
 * step starts from the state that the one before left behind.
 */
import type { BracketDetail } from '@quorvex/api'
import { act, renderHook } from '@testing-library/react-native'
import { treeOf } from './tree'
import { useOwnBracket } from './useOwnBracket'

jest.mock('@quorvex/frame/session', () => ({ useApi: () => ({ playerId: '7' }) }))
// The answer to saving never comes.
jest.mock('@quorvex/exchange/engagements', () => ({
  // As no callback runs, only the rerendered detail can tell the hook that a pick was stored.
  useSaveBracketPicks: () => ({ mutate: jest.fn(), reset: jest.fn(), error: null }),
}))

test('picks that the service has are neither unsaved nor lost, though it never answered', () => {
  const games = [1, 2].map(id => ({
    round_event_id: id,
    event_number: id,
    bracket_round_id: 1,
    home_side_id: `home ${id}`,
    away_side_id: `away ${id}`,
  }))
  const open: BracketDetail = {
    round_events: games,
    my_entries: [{ entry_id: 5 }],
    picks_open: true,
  }
  const { result, rerender } = renderHook(
    (detail: BracketDetail) => useOwnBracket(detail, treeOf(detail)),
    { initialProps: open },
  )
  // Each pick has its own `act`, so the second one is made with the hook's result from after the
  // first.
  for (const game of games) act(() => result.current.pick(game, game.home_side_id))
  act(() => result.current.save())
  expect(result.current).toMatchObject({ unsaved: { size: 2 }, toSave: { id: '5' } })

  const saved = { round_event_id: 1, pick_side_id: 'home 1' }
  rerender({ ...open, my_picks: { 5: [saved] } })
  expect([...result.current.unsaved.keys()]).toEqual(['2'])
  // Closing the picks makes the one that the service lacks, game 2, a lost one. Game 1 is stored
  // and isn't listed.
  rerender({ ...open, my_picks: { 5: [saved] }, picks_open: false })
  expect(result.current.lost.map(({ draft }) => [...draft.keys()])).toEqual([['2']])
  const all = [saved, { round_event_id: 2, pick_side_id: 'home 2' }]
  rerender({ ...open, my_picks: { 5: all } })
  expect(result.current).toMatchObject({ unsaved: { size: 0 }, toSave: undefined })
})
