import type { BoardContest, Id } from '@quorvex/api'
import { type BoardScope, boardQuery, useBoardContest } from '@quorvex/exchange/board'
import { buildGameViewV2, type GameView } from '@quorvex/exchange/games'
import { useMarketDefsMap } from '@quorvex/frame/player'
import { useQuery } from '@tanstack/react-query'
import { createContext, useContext } from 'react'

/** The board that the cards on the screen take their prices from. */
export const CardBoard = createContext<BoardScope | undefined>(undefined)

/** A game's prices, live while somebody sees them. */
export function useGameView(eventId: Id, isSeen: boolean): GameView | undefined {
  const definitions = useMarketDefsMap()
  const viewOf = (contest: BoardContest) =>
    buildGameViewV2(contest, marketId => definitions.get(marketId))
  // The first prices make a card higher, so they may not wait until it scrolls into sight.
  const isBoardRead = useIsBoardRead()
  const isLive = isSeen || !isBoardRead
  return useBoardContest(useContext(CardBoard), 'team', String(eventId), viewOf, isLive)
}

/** Whether the board has answered: until then nobody knows which games have markets. */
export function useIsBoardRead(): boolean {
  const { isSuccess } = useQuery({ ...boardQuery(useContext(CardBoard)), enabled: false })
  return isSuccess
}

/** A match or tournament with its markets, live. */
export function useCardContest(type: 'match' | 'tournament', id: string): BoardContest | undefined {
  return useBoardContest(useContext(CardBoard), type, id, itself)
}

function itself(contest: BoardContest): BoardContest {
  return contest
}
