/*
 * Drives the squares board and the entry sheet through presses and rerenders, and checks what the
 * player sees and which requests go out. The API calls are replaced by recorders that pass their
 * name and arguments to mockSent, so a test can assert the last call, make it fail, or hold back
 * its response. Rerendering with another contest plays the part of a server update. The viewer is
 * player 7 throughout; player 9 is the opponent.
 */
import { type EngagementDetail, type SquaresDetail, UnansweredError } from '@quorvex/api'
import { act, fireEvent, render, screen, waitFor } from '@testing-library/react-native'
import { PlayScrollProvider, PlayScrollView } from '../../frame/PlayScroll'
import { ContestPageWrapper, press } from '../../testing'
import { SquaresBoard } from './SquaresBoard'
import { SquaresEntrySheet } from './SquaresEntrySheet'

/**
 * Jest moves jest.mock calls above the imports and lets their factories refer to outer variables
 * only if the names start with "mock".
 */
const mockSent = jest.fn()
jest.mock('@quorvex/api', () => {
  // Each replaced call records itself under a short name. mockSent is read only when the call
  // happens, by which time it has been initialised.
  const recorded =
    (name: string) =>
    async (...args: unknown[]) => {
      // Awaiting the mock lets a test queue a promise and settle it later. Without a queued value
      // the mock returns undefined, and the caller gets an empty object.
      return (await mockSent(name, ...args)) ?? {}
    }
  // The rest of the module stays real, including the UnansweredError that one test throws.
  return {
    ...jest.requireActual('@quorvex/api'),
    acceptSquaresOffer: recorded('accept'),
    buySquares: recorded('buy'),
    cancelSquaresOffer: recorded('cancel'),
    placeSquaresBids: recorded('bid'),
    postSquaresOffer: recorded('post'),
    withdrawSquaresBid: recorded('withdraw'),
  }
})
jest.mock('@quorvex/frame/session', () => ({
  ...jest.requireActual('@quorvex/frame/session'),
  // The id is text here but a number in the contests below, so the board has to match the two
  // forms.
  useApi: () => ({ ready: false, playerId: '7' }),
}))
jest.mock('@quorvex/exchange/gate', () => ({
  MoneyGate: jest.requireActual('@quorvex/exchange/gate/mocks').MockMoneyGate,
  PayButton: jest.requireActual('@quorvex/exchange/gate/mocks').MockPayButton,
}))

const KEY = 'squares:8'

/** Four squares in a row. */
function boardWith(detail: Partial<SquaresDetail>): EngagementDetail<'squares'> {
  // The status follows auction_open, so a test that closes the auction gets a locked contest as
  // well. Fields in `detail` replace the defaults, and `squares` replaces the whole row.
  return {
    engagement: {
      engagement_key: KEY,
      engagement_id: 8,
      engagement_type: 'squares',
      title: 'Squares',
      status: detail.auction_open === false ? 'locked' : 'open',
    },
    detail: {
      square_price: 5,
      auction_open: true,
      squares: [0, 1, 2, 3].map(index => ({ square_v2_id: `s${index}`, loc_x: index, loc_y: 0 })),
      ...detail,
    },
  }
}

const show = (contest: EngagementDetail<'squares'>) =>
  render(<SquaresBoard detail={contest} canPlay />, { wrapper: ContestPageWrapper })

// Player 7 won period 1 with square s0, and player 9 owns it now. The score 1-2 points to that
// square through score_x 1 and score_y 2.
test('the winnings of a resold square belong to the player who held it at the end of the period', () => {
  const contest = boardWith({
    auction_open: false,
    digits_assigned: true,
    squares: [
      {
        square_v2_id: 's0',
        owner_player_id: 9,
        purchase_price: 2,
        last_trade_price: 6,
        score_x: 1,
        score_y: 2,
      },
    ],
    period_scores: [{ period: 1, home_score: 1, away_score: 2, owner_player_id: 9 }],
    results: [
      {
        squares_result_v2_id: 1,
        period: 1,
        square_v2_id: 's0',
        home_score: 1,
        away_score: 2,
        payout: 30,
        winner_player_id: 7,
      },
    ],
  })
  // Renders the sheet of one player; `shown` swaps in another state of the contest, such as the
  // settled one.
  const entryOf = (playerId: number, shown = contest) => (
    <SquaresEntrySheet
      detail={shown}
      visible
      onClose={() => {}}
      playerId={playerId}
      header={{ name: 'Sam', scoreLabel: 'Winnings', score: '0' }}
    />
  )
  const { rerender } = render(entryOf(9), { wrapper: ContestPageWrapper })
  expect(screen.getByText('Still live')).toBeOnTheScreen()
  // 6 is the last trade price. The purchase price of 2 would show as $2.00.
  expect(screen.getAllByText('$6.00')).toHaveLength(2)
  // Owning the square now must not bring player 9 the win of a period that ended under player 7.
  expect(screen.queryByText('WON')).toBeNull()
  const settled = { ...contest, engagement: { ...contest.engagement, status: 'settled' as const } }
  rerender(entryOf(9, settled))
  expect(screen.queryByText('Still live')).toBeNull()
  // Player 7 owns no square any more but keeps the payout of 30.
  rerender(entryOf(7))
  expect(screen.getByText('$30.00')).toBeOnTheScreen()
  rerender(<SquaresBoard detail={contest} canPlay />)
  // Once in the live score, and once in the results.
  expect(screen.getAllByText('You')).toHaveLength(2)
})

test('an outbid square in the basket asks for a higher bid, and the basket closes with the auction', async () => {
  const { rerender } = render(<SquaresBoard detail={boardWith({})} canPlay />, {
    wrapper: ContestPageWrapper,
  })
  const showNow = (detail: Partial<SquaresDetail>) =>
    act(async () => rerender(<SquaresBoard detail={boardWith(detail)} canPlay />))
  // A press on a square puts it into the basket, and the review button opens the basket.
  await press('square-1-0')
  await press('squares-review')
  // Player 9 now holds s1 for 8, so the bid of 5 in the basket is too low. The message asks for
  // 8.50, and one step up is enough to enable the button again.
  const squares = boardWith({}).detail.squares?.map(square =>
    square.square_v2_id === 's1' ? { ...square, owner_player_id: 9, purchase_price: 8 } : square,
  )
  await showNow({ squares })
  expect(screen.getByText('That has to be at least $8.50.')).toBeOnTheScreen()
  expect(screen.getByTestId('squares-buy')).toBeDisabled()
  await press('square-bid-up-s1')
  expect(screen.getByTestId('squares-buy')).toBeEnabled()
  await showNow({ squares, auction_open: false })
  await waitFor(() => expect(screen.queryByTestId('squares-buy')).not.toBeOnTheScreen())
  // Neither the raise nor the closing of the auction may send the bid.
  expect(mockSent).not.toHaveBeenCalled()
})

// The existing bid of 5 is raised to 8. The button names the extra cost, 8 - 5 = 3, while the
// request carries the full new amount of 8.
test('raising a sealed bid costs only the difference, and the bid can be withdrawn', async () => {
  const my_bids = [{ squares_bid_v2_id: 12, square_v2_id: 's1', amount: 5 }]
  show(boardWith({ auction_type: 'silent', my_bids }))
  await press('square-1-0')
  fireEvent.changeText(screen.getByTestId('square-bid-amount'), '8')
  await press('Add to bids')
  await press('squares-review')
  expect(screen.getByText('Place sealed bids, for 3')).toBeOnTheScreen()
  await press('squares-buy')
  expect(mockSent).toHaveBeenLastCalledWith('bid', KEY, [{ square_v2_id: 's1', amount: 8 }], true)

  await press('square-1-0')
  await press('Withdraw')
  // A bid is withdrawn by its own id, 12, not by the id of its square.
  expect(mockSent).toHaveBeenLastCalledWith('withdraw', KEY, 12)
})

test('bids without a response show a warning until the board shows them as accepted, and new bids show none', async () => {
  const { rerender } = show(boardWith({}))
  const [tried, another] = ['square-0-0', 'square-2-0']
  const message = () => screen.queryByText(/^No answer yet/)
  // Only the next request fails this way, standing for a bid whose fate is unknown: it may or may
  // not have reached the service.
  mockSent.mockRejectedValueOnce(new UnansweredError('Network Error'))
  await press(tried)
  await press('squares-review')
  await press('squares-buy')
  await waitFor(() => expect(screen.queryByTestId('squares-buy')).not.toBeOnTheScreen())
  // The sheet has closed, but the basket still holds the bid, so it can be reviewed again together
  // with the warning.
  await press('squares-review')
  expect(message()).toBeOnTheScreen()

  // s0 now belongs to player 7, which proves that the bid arrived. The basket then empties itself
  // and the review button goes away.
  const squares = [{ square_v2_id: 's0', loc_x: 0, loc_y: 0, owner_player_id: 7 }]
  const others = boardWith({}).detail.squares?.slice(1) ?? []
  rerender(<SquaresBoard detail={boardWith({ squares: [...squares, ...others] })} canPlay />)
  await waitFor(() => expect(screen.queryByTestId('squares-review')).not.toBeOnTheScreen())
  await press(another)
  await press('squares-review')
  // Only the new bid of 5 is counted. With the accepted one it would be 10.
  expect(screen.getByText('Bid $5.00, for 5')).toBeOnTheScreen()
  expect(message()).toBeNull()
})

test('a late response removes the sent bids from the basket, but not the squares chosen since', async () => {
  show(boardWith({}))
  // A promise runs its executor at once, so `answer` holds the real resolve function before the
  // first press. The empty function only satisfies the type until then.
  let answer = (_answer: object) => {}
  mockSent.mockReturnValueOnce(
    new Promise(resolve => {
      answer = resolve
    }),
  )
  await press('square-0-0')
  await press('squares-review')
  await press('squares-buy')
  fireEvent.press(screen.getByLabelText('Close'))
  await waitFor(() => expect(screen.queryByTestId('squares-buy')).not.toBeOnTheScreen())
  await press('square-2-0')
  await press('squares-review')
  // The bid already sent stays in the basket until its response arrives, so two squares at 5 make
  // 10.
  expect(screen.getByText('Bid $10.00, for 10')).toBeOnTheScreen()
  // The response removes s0, the square that was sent, and leaves s2 with its 5.
  await act(async () => answer({}))
  expect(await screen.findByText('Bid $5.00, for 5')).toBeOnTheScreen()
})

test('the end of the auction drops bids that were not sent', async () => {
  const { rerender } = show(boardWith({}))
  await press('square-1-0')
  await press('squares-review')
  expect(screen.getByText('Bid $5.00, for 5')).toBeOnTheScreen()
  rerender(<SquaresBoard detail={boardWith({ auction_open: false })} canPlay />)
  // The review button goes at once, whereas the open sheet needs time to close, hence the waitFor
  // below.
  expect(screen.queryByTestId('squares-review')).toBeNull()
  await waitFor(() => expect(screen.queryByText('Bid $5.00, for 5')).not.toBeOnTheScreen())
})

test('the tabs that appear with the first purchase do not push the board down', async () => {
  const { rerender } = show(boardWith({}))
  const squares = boardWith({}).detail.squares?.map(square => ({ ...square, owner_player_id: 7 }))
  await act(async () => rerender(<SquaresBoard detail={boardWith({ squares })} canPlay />))
  // The matches come in the order of the tree, so this shows that the tabs are rendered after the
  // board's first square.
  const parts = screen.getAllByTestId(/^(square-0-0|squares-view)$/)
  expect(parts.map(({ props }) => props.testID)).toEqual(['square-0-0', 'squares-view'])
})

test('the pressed button decides which square is listed and which offer is accepted or cancelled', async () => {
  // Squares s0 and s1 belong to the viewer, s2 and s3 to player 9.
  const squares = [7, 7, 9, 9].map((owner_player_id, index) => ({
    square_v2_id: `s${index}`,
    owner_player_id,
    purchase_price: 5,
    score_x: index,
    score_y: 0,
  }))
  // The seller follows from the square: squares below 2 are the viewer's, so offer 23 on s0 is the
  // viewer's own and the other two can be accepted.
  const ask = (id: number, square: number, amount: number) => ({
    squares_offer_v2_id: id,
    square_v2_id: `s${square}`,
    player_id: square < 2 ? 7 : 9,
    offer_type: 'ask' as const,
    amount,
  })
  const offers = [ask(21, 2, 6), ask(22, 3, 7), ask(23, 0, 9)]
  show(
    boardWith({
      auction_open: false,
      digits_assigned: true,
      secondary_market: true,
      squares,
      offers,
    }),
  )
  await press('squares-accept-22')
  // Trades name the board by its engagement id as text, while bids use the engagement key.
  expect(mockSent).toHaveBeenLastCalledWith('accept', '8', 22)

  await press('Your squares')
  await press('mine-list-s1')
  fireEvent.changeText(screen.getByTestId('squares-offer-amount'), '6.50')
  await press('squares-post-offer')
  // The typed text '6.50' is sent as the number 6.5, for s1, whose button was pressed.
  const offer = { board_id: '8', square_v2_id: 's1', offer_type: 'ask', amount: 6.5 }
  expect(mockSent).toHaveBeenLastCalledWith('post', offer)
  expect(screen.getByText('asking $9.00')).toBeOnTheScreen()
  await press('Cancel')
  // The request names offer 23, the viewer's listing of s0, although s1 was the square listed
  // last.
  expect(mockSent).toHaveBeenLastCalledWith('cancel', 23)
})

/**
 * Both bids are for the same square, highest first, so slice(1) stands for the 50 being closed and
 * the 20 remaining.
 */
const BIDS = [50, 20].map((amount, index) => ({
  squares_offer_v2_id: index,
  square_v2_id: 's0',
  player_id: 9,
  offer_type: 'bid' as const,
  amount,
}))

/** A board on which others bid for the player's square. */
const bidFor = (offers: typeof BIDS) =>
  boardWith({
    auction_open: false,
    digits_assigned: true,
    secondary_market: true,
    squares: [{ square_v2_id: 's0', owner_player_id: 7, score_x: 0, score_y: 0 }],
    offers,
  })

// Keeping the row prevents a press meant for one offer from landing on another that has moved up
// into its place.
test('a closed offer stays in its place, disabled, until the page is scrolled', () => {
  const pageWith = (open: typeof BIDS) => (
    <PlayScrollProvider>
      <PlayScrollView testID="page">
        <SquaresBoard detail={bidFor(open)} canPlay />
      </PlayScrollView>
    </PlayScrollProvider>
  )
  const { rerender } = render(pageWith(BIDS), { wrapper: ContestPageWrapper })
  // Returns one entry per visible button, from top to bottom; true means that it is disabled.
  const sales = () =>
    screen.queryAllByTestId(/^squares-accept/).map(({ props }) => props.accessibilityState.disabled)
  const scrollTo = (y: number) =>
    fireEvent.scroll(screen.getByTestId('page'), { nativeEvent: { contentOffset: { y } } })

  rerender(pageWith(BIDS.slice(1)))
  expect(sales()).toEqual([true, false])
  // Neither 90 nor 110 is far enough to drop the closed offers, so both rows remain until the page
  // reaches 200.
  scrollTo(90)
  rerender(pageWith([]))
  expect(sales()).toEqual([true, true])
  scrollTo(110)
  expect(sales()).toEqual([true, true])
  scrollTo(200)
  expect(sales()).toEqual([])
  expect(screen.queryByText('Open offers')).toBeNull()
})

test('on the player’s own square, a lower offer does not move into the place of a closed one', async () => {
  const { rerender } = show(bidFor(BIDS))
  await press('Your squares')
  // Shows the board with the given open offers, then reads the disabled state of each sell button
  // for s0.
  const sales = (open: typeof BIDS) => {
    rerender(<SquaresBoard detail={bidFor(open)} canPlay />)
    return screen
      .getAllByTestId('mine-sell-s0')
      .map(({ props }) => props.accessibilityState.disabled)
  }
  // With two open bids there is only one button, for the best of them.
  expect(sales(BIDS)).toEqual([false])
  // The next best offer appears below, and can be accepted.
  expect(sales(BIDS.slice(1))).toEqual([true, false])
  expect(screen.getByText('Offer $20.00')).toBeOnTheScreen()
  // Once the 20 is closed as well, both rows stay and neither can be pressed.
  expect(sales([])).toEqual([true, true])
})

// The purchase of s0 is still pending when its sheet is closed and the sheet of s1 is opened. The
// response must then leave the new sheet alone.
test('a late response to a purchase does not close the sheet of another square', async () => {
  const offers = [0, 1].map(index => ({
    squares_offer_v2_id: 30 + index,
    square_v2_id: `s${index}`,
    player_id: 9,
    offer_type: 'ask' as const,
    amount: 6,
  }))
  const squares = [0, 1].map(index => ({
    square_v2_id: `s${index}`,
    owner_player_id: 9,
    score_x: index,
    score_y: 0,
  }))
  const isTrading = { auction_open: false, digits_assigned: true, secondary_market: true }
  show(boardWith({ ...isTrading, squares, offers }))
  let answer = (_answer: object) => {}
  mockSent.mockReturnValueOnce(
    new Promise(resolve => {
      answer = resolve
    }),
  )
  // The amount field exists only while a sheet is open, so it serves as the sign of that.
  const amount = () => screen.queryByTestId('squares-offer-amount')
  await press('square-0-0')
  await press('squares-offer-accept-30')
  expect(mockSent).toHaveBeenLastCalledWith('accept', '8', 30)
  fireEvent.press(screen.getByLabelText('Close'))
  await waitFor(() => expect(amount()).not.toBeOnTheScreen())
  await press('square-1-0')
  await act(async () => answer({}))
  // Wait longer than a sheet takes to close.
  await act(() => new Promise(resolve => setTimeout(resolve, 500)))
  // A sheet that had begun to close would be gone by now, so the check can't pass merely because
  // it came too early.
  expect(amount()).toBeOnTheScreen()
})

test('a listing that was refused after its sheet was closed keeps its price in the reopened sheet', async () => {
  const square = { square_v2_id: 's0', owner_player_id: 7, purchase_price: 2, score_x: 0 }
  const isTrading = { auction_open: false, digits_assigned: true, secondary_market: true }
  show(boardWith({ ...isTrading, squares: [{ ...square, score_y: 0 }] }))
  // Captures reject instead of resolve, so that the test chooses when the refusal arrives.
  let refuse = (_refusal: Error) => {}
  mockSent.mockReturnValueOnce(
    new Promise((_resolve, reject) => {
      refuse = reject
    }),
  )
  const amount = () => screen.queryByTestId('squares-offer-amount')
  await press('square-0-0')
  // The field starts with the purchase price of 2, which makes the typed 37.25 easy to tell from a
  // reset.
  expect(amount()).toHaveDisplayValue('2')
  fireEvent.changeText(screen.getByTestId('squares-offer-amount'), '37.25')
  await press('squares-post-offer')
  fireEvent.press(screen.getByLabelText('Close'))
  await waitFor(() => expect(amount()).not.toBeOnTheScreen())
  // The refusal arrives while no sheet is open, so the price has to be kept outside the sheet's
  // lifetime on screen.
  await act(async () => refuse(new Error('Not now.')))
  await press('square-0-0')
  expect(amount()).toHaveDisplayValue('37.25')
})
