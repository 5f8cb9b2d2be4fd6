/*
 * Checks how the basket follows the signed-in player across sign-in and sign-out, using one
 * mounted hook whose mocked session changes between renders.
 */
import { act, renderHook } from '@testing-library/react-native'
import { readBoard } from '../board'
import { useBasket } from './useBasket'

/**
 * The mock reads this variable each time the hook renders, so a new value takes effect at the next
 * render. Jest lets a hoisted mock factory refer to it because its name starts with "mock".
 */
let mockPlayerId: string | undefined
jest.mock('@quorvex/frame/session', () => ({ useApi: () => ({ playerId: mockPlayerId }) }))

const board = readBoard(
  {
    engagement: {
      engagement_key: 'squares:8',
      engagement_type: 'squares',
      title: 'Squares',
      status: 'open',
    },
    detail: { auction_open: true, squares: [{ square_v2_id: 1 }, { square_v2_id: 2 }] },
  },
  { canPlay: true, offers: [] },
)

test('what a visitor chose joins the basket of whoever signs in, and nobody gets another’s', () => {
  mockPlayerId = '7'
  const { result, rerender } = renderHook(() => useBasket(board))
  const choose = (...squares: string[]) =>
    act(() => result.current.setBasket(new Map(squares.map(id => [id, 5]))))
  // Assigning the variable renders nothing by itself, hence the explicit rerender before the
  // basket is read.
  const signedInAs = (playerId?: string) => {
    mockPlayerId = playerId
    rerender(undefined)
    return [...result.current.basket.keys()]
  }
  choose('1')
  expect(signedInAs(undefined)).toEqual([])
  // The visitor's choice is emptied again before the sign-in, so player 7 gets back just square 1.
  choose('2')
  choose()
  expect(signedInAs('7')).toEqual(['1'])
  signedInAs(undefined)
  choose('2')
  expect(signedInAs('8')).toEqual(['2'])
  signedInAs(undefined)
  choose('2')
  expect(signedInAs('7')).toEqual(['1', '2'])
})
