import type { BoardContest, Id } from '@quorvex/api'
import { type BoardScope, boardQuery, useBoardGame } from '@quorvex/exchange/board'
import { buildGameViewV2, type GameView } from '@quorvex/exchange/games'
import { useMarketDefs, useMarketDefsMap } from '@quorvex/frame/player'
import { useQuery } from '@tanstack/react-query'
import { createContext, useContext } from 'react'

/** The board from which the cards on the screen take their prices. */
export const BoardScopeContext = createContext<BoardScope | undefined>(undefined)

/** Returns a game's prices, which are live while its card is on the screen. */
export function useGameView(eventId: Id, isVisible: boolean): GameView | undefined {
  const definitions = useMarketDefsMap()
  const viewOf = (contest: BoardContest) =>
    buildGameViewV2(contest, marketId => definitions.get(marketId))
  // Also subscribe until the first prices have loaded, even if the card isn't on the screen.
  const arePricesLoading = usePriceStatus() === 'loading'
  const isLive = isVisible || arePricesLoading
  return useBoardGame(useContext(BoardScopeContext), 'team', String(eventId), viewOf, isLive)
}

/**
 * Returns how much of the board has loaded. For a busy league, the service sends only "part" of the
 * games. So a game that is missing from the board surely has no prices only if the result is "all". After
 * a failure, the result is "none".
 */
export function usePriceStatus(): 'loading' | 'all' | 'part' | 'none' {
  const board = useQuery({
    ...boardQuery(useContext(BoardScopeContext)),
    select: ({ next_cursor }) => (next_cursor ? 'part' : 'all'),
    enabled: false,
  })
  const definitions = useMarketDefs()
  if (board.isPending || definitions.isPending) return 'loading'
  return (definitions.isSuccess && board.data) || 'none'
}

/** Returns a match or tournament with its live markets. */
export function useCardContest(type: 'match' | 'tournament', id: string): BoardContest | undefined {
  return useBoardGame(useContext(BoardScopeContext), type, id, identity)
}

function identity(contest: BoardContest): BoardContest {
  return contest
}
