import type { BoardContest, Id } from '@quorvex/api'
import { type BoardScope, boardQuery, useBoardGame } from '@quorvex/exchange/board'
import { buildGameViewV2, type GameView } from '@quorvex/exchange/games'
import { useMarketDefs, useMarketDefsMap } from '@quorvex/frame/player'
import { useQuery } from '@tanstack/react-query'
import { createContext, useContext } from 'react'

/** The board that the cards on the screen take their prices from. */
export const CardBoard = createContext<BoardScope | undefined>(undefined)

/** A game's prices, live while somebody sees them. */
export function useGameView(eventId: Id, isSeen: boolean): GameView | undefined {
  const definitions = useMarketDefsMap()
  const viewOf = (contest: BoardContest) =>
    buildGameViewV2(contest, marketId => definitions.get(marketId))
  // The first prices may come while the card is out of sight.
  const areAwaited = usePricesKnown() === 'awaited'
  const isLive = isSeen || areAwaited
  return useBoardGame(useContext(CardBoard), 'team', String(eventId), viewOf, isLive)
}

/**
 * Whether the board's prices are known: until then, or when the read has failed, nobody knows which
 * games have none. Of a busy league the board tells only a "part".
 */
export function usePricesKnown(): 'awaited' | 'all' | 'part' | 'none' {
  const board = useQuery({
    ...boardQuery(useContext(CardBoard)),
    select: ({ next_cursor }) => (next_cursor ? 'part' : 'all'),
    enabled: false,
  })
  const definitions = useMarketDefs()
  if (board.isPending || definitions.isPending) return 'awaited'
  return (definitions.isSuccess && board.data) || 'none'
}

/** A match or tournament with its markets, live. */
export function useCardGame(type: 'match' | 'tournament', id: string): BoardContest | undefined {
  return useBoardGame(useContext(CardBoard), type, id, itself)
}

function itself(contest: BoardContest): BoardContest {
  return contest
}
