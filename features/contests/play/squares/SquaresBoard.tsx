/*
 * Draws the play screen of a squares contest and holds its shared state: the bids chosen but not
 * yet sent, the open sheet and the square it concerns. Each render builds one board from the
 * contest and the bids under way and passes it to the children, which report taps and edits back
 * through callbacks. During the auction a tap changes the basket or opens the player's earlier
 * sealed bid; during trading it opens the resale sheet. Chosen bids are sent from the review
 * sheet, but the basket they are then removed from is kept here.
 */
import type { Square } from '@quorvex/api'
import { usePlayerNames } from '@quorvex/frame/player'
import { useApi } from '@quorvex/frame/session'
import { UnknownResultError } from '@quorvex/frame/writes'
import { EmptyState, SegmentedControl, Text, VStack } from '@quorvex/ui'
import { useState } from 'react'
import { usePlayFooter } from '../../frame/PlayFooter'
import type { PlayProps } from '../playProps'
import { type Basket, isBlocked, NO_BIDS, toggleSquare, unacceptedBids } from './bidding/basket'
import { basketFooter } from './bidding/basketFooter'
import { ReviewSheet } from './bidding/ReviewSheet'
import { SealedBidSheet } from './bidding/SealedBidSheet'
import { useBidding } from './bidding/useBidding'
import { buildBoard, idOf, ownerOf } from './board'
import { Grid } from './grid/Grid'
import { Legend } from './grid/Legend'
import { OwnSquares } from './own/OwnSquares'
import { ownRows } from './own/ownRows'
import { LiveScoring, Payouts, Results } from './Periods'
import { OpenOffers } from './resale/OpenOffers'
import { ResaleSheet } from './resale/ResaleSheet'
import { useResale } from './resale/useResale'
import { StatsCard } from './StatsCard'
import { useSquaresRealtime } from './useSquaresRealtime'

/**
 * One sheet is open at a time, and undefined means that none is.
 */
type SheetName = 'review' | 'bid' | 'resale'

/** A board of 100 squares that are sold by auction. Each one stands for the last digits of a game's score. */
export function SquaresBoard({ detail: contest, canPlay }: PlayProps<'squares'>) {
  const { playerId } = useApi()
  const { engagement, detail } = contest
  const bidding = useBidding(engagement)
  const { underWay } = bidding
  // Needs the bids under way, so useBidding runs first. The bid sheets read underWay back from the
  // board to mark squares whose request is still running.
  const board = buildBoard(contest, { canPlay, playerId, underWay })
  const outbid = useSquaresRealtime(board.key, board.viewer)
  const { identity } = usePlayerNames([
    ...board.squares.map(ownerOf),
    ...(detail.offers ?? []).map(({ player_id }) => player_id),
    ...(detail.results ?? []).map(({ winner_player_id }) => winner_player_id),
  ])
  const resale = useResale(board)
  const [view, setView] = useState<'board' | 'mine'>('board')
  const [chosenBids, setBasket] = useState<Basket>(NO_BIDS)
  // If the request got no response, only the refetched board shows which of the bids were accepted.
  const hasNoResponse = bidding.error instanceof UnknownResultError
  const unaccepted = hasNoResponse ? unacceptedBids(chosenBids, board) : chosenBids
  // Setting state while rendering makes React render again at once, before the children. The size
  // check ends the loop: if two of three bids were accepted, one remains, and the next pass finds
  // nothing more to remove.
  if (unaccepted.size < chosenBids.size) setBasket(unaccepted)
  const takesBids = board.isOpen && canPlay
  // Stays false while a request is pending, so a sheet doesn't announce the closing before the
  // result of bids already sent is known.
  const closedReason = !takesBids && !bidding.isPending && 'The auction has closed.'
  // Bids that weren't sent before the auction closed are dropped.
  const basket = takesBids ? chosenBids : NO_BIDS
  const [sheet, setSheet] = useState<SheetName>()
  // An emptied basket, whether cleared, accepted or removed row by row, leaves nothing to review.
  if (sheet === 'review' && chosenBids.size === 0) setSheet(undefined)
  // Kept after the sheet closes, because the sheet shows it until the closing animation ends.
  const [chosenSquare, setChosenSquare] = useState<Square>()
  const closeSheet = () => setSheet(undefined)
  usePlayFooter(
    basketFooter(board, basket, {
      onReview: () => setSheet('review'),
      onClear: () => setBasket(NO_BIDS),
    }),
  )

  const open = (name: SheetName, square: Square) => {
    setChosenSquare(square)
    setSheet(name)
  }
  // Serves both the grid and the list of own squares. A blocked square ignores the tap. In a
  // sealed auction a square with an earlier bid opens the sheet for raising or withdrawing it; one
  // without goes through the basket, as in an open auction. When neither bidding nor trading is
  // possible, nothing happens.
  const tapSquare = (square: Square) => {
    if (takesBids) {
      if (isBlocked(board, square)) return
      if (board.isSealed && board.bids.has(idOf(square))) open('bid', square)
      else setBasket(toggleSquare(basket, board, square))
    } else if (board.isTrading) open('resale', square)
  }

  const rows = ownRows(board, detail.my_holdings ?? [])
  // If the player had no squares when the page opened, the tabs appear below the board: the first
  // purchase shouldn't push the board down.
  const [hadOwnSquares] = useState(rows.length > 0)

  // Comes after the hooks, because React needs the same hooks to run in the same order on every
  // render.
  if (board.squares.length === 0) {
    return (
      <EmptyState icon="squares" title="No board yet" description="This board hasn't been built." />
    )
  }
  // Prefers the latest copy from the board, so an open sheet follows refetched data. The copy
  // saved at the tap serves if the id is gone.
  const currentSquare = chosenSquare && (board.byId.get(idOf(chosenSquare)) ?? chosenSquare)
  // Falls back to the grid when the last own row disappears: the tabs vanish with it, so a player
  // on the second tab could not switch back.
  const showsGrid = view === 'board' || rows.length === 0
  const views = rows.length > 0 && (
    <SegmentedControl
      options={[
        { value: 'board', label: 'Board' },
        {
          value: 'mine',
          label: board.isSealed && board.isOpen ? 'Your bids' : 'Your squares',
          count: rows.length,
        },
      ]}
      value={view}
      onChange={setView}
      testID="squares-view"
    />
  )
  return (
    <VStack gap="lg">
      <StatsCard board={board} contest={contest} />
      {hadOwnSquares && views}
      {showsGrid && board.isTrading && (
        <OpenOffers board={board} resale={resale} identity={identity} />
      )}
      {showsGrid ? (
        <VStack gap="sm">
          <Grid
            board={board}
            basket={basket}
            outbid={outbid}
            bidCounts={detail.bid_counts}
            identity={identity}
            onTap={tapSquare}
          />
          <Legend board={board} />
        </VStack>
      ) : (
        <OwnSquares
          board={board}
          rows={rows}
          basket={basket}
          resale={resale}
          onTap={tapSquare}
          onSell={square => open('resale', square)}
        />
      )}
      {!hadOwnSquares && views}
      <LiveScoring board={board} scores={detail.period_scores ?? []} identity={identity} />
      <Payouts board={board} rules={detail.payout_rules ?? []} />
      <Results board={board} identity={identity} />
      {detail.secondary_market && !board.hasDigits && (
        <Text variant="caption" color="textSecondary">
          Trading opens once the auction closes.
        </Text>
      )}
      <ReviewSheet
        visible={sheet === 'review'}
        closedReason={closedReason}
        onClose={closeSheet}
        board={board}
        basket={chosenBids}
        onChange={setBasket}
        bidding={bidding}
        identity={identity}
      />
      {currentSquare && (
        <>
          <SealedBidSheet
            visible={sheet === 'bid'}
            closedReason={closedReason}
            onClose={closeSheet}
            board={board}
            square={currentSquare}
            bidding={bidding}
            onAdd={amount => setBasket(new Map(basket).set(idOf(currentSquare), amount))}
          />
          <ResaleSheet
            visible={sheet === 'resale'}
            closedReason={
              !board.isTrading && !resale.isTrading && 'Squares can’t be traded any more.'
            }
            onClose={closeSheet}
            board={board}
            square={currentSquare}
            resale={resale}
            identity={identity}
          />
        </>
      )}
    </VStack>
  )
}
