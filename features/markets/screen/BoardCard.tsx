import type { SportsEvent } from '@quorvex/api'
import { type BoardScope, useBoardContest } from '@quorvex/features/trading'
import { useMarketDefsMap } from '@quorvex/frame/player'
import { createContext, useContext } from 'react'
import { buildGameViewV2 } from '../board/gameView'
import { CardRow } from '../cards/CardRow'
import { FutureCard } from '../cards/FutureCard'
import { GameRow } from '../cards/GameRow'
import { MatchCard } from '../cards/MatchCard'
import { TournamentCard } from '../tournaments/TournamentCard'
import type { BoardItem } from './boardSections'

/** The board that the cards take their prices from. */
export const CardBoard = createContext<BoardScope | undefined>(undefined)

/** One entry of the board, live. */
export function BoardCard({ item }: { item: BoardItem }) {
  switch (item.kind) {
    case 'game':
      return <LiveGame event={item.event} />
    case 'tournament':
      return <TournamentCard tournament={item.tournament} />
    default:
      return <LiveContest kind={item.kind} id={item.id} />
  }
}

function LiveGame({ event }: { event: SportsEvent }) {
  const contest = useBoardContest(useContext(CardBoard), 'team', String(event.event_id))
  const definitions = useMarketDefsMap()
  const game = contest && buildGameViewV2(contest, marketId => definitions.get(marketId))
  return <GameRow event={event} game={game} />
}

const CARDS = { match: MatchCard, future: FutureCard, upcoming: CardRow }

function LiveContest({ kind, id }: { kind: keyof typeof CARDS; id: string }) {
  const type = kind === 'match' ? 'match' : 'tournament'
  const contest = useBoardContest(useContext(CardBoard), type, id)
  const ContestCard = CARDS[kind]
  return contest && <ContestCard contest={contest} />
}
