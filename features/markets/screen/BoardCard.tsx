import type { SportsEvent } from '@quorvex/api'
import { useMarketDefsMap } from '@quorvex/frame/player'
import { buildGameViewV2 } from '../board/gameView'
import { CardRow } from '../cards/CardRow'
import { FutureCard } from '../cards/FutureCard'
import { GameRow } from '../cards/GameRow'
import { MatchCard } from '../cards/MatchCard'
import { TournamentCard } from '../tournaments/TournamentCard'
import { useBoardContest } from './BoardContests'
import type { BoardItem } from './boardSections'

/** One entry of the board, live. */
export function BoardCard({ item }: { item: BoardItem }) {
  switch (item.kind) {
    case 'game':
      return <LiveGame event={item.event} />
    case 'tournament':
      return <TournamentCard tournament={item.tournament} />
    default:
      return <LiveContest {...item} />
  }
}

function LiveGame({ event }: { event: SportsEvent }) {
  const { contest, pending } = useBoardContest('team', event.event_id)
  const definitions = useMarketDefsMap()
  const game = contest && buildGameViewV2(contest, marketId => definitions.get(marketId))
  return <GameRow event={event} game={game} pending={pending} />
}

const CARDS = { match: MatchCard, future: FutureCard, upcoming: CardRow }

function LiveContest({ kind, id }: { kind: keyof typeof CARDS; id: string }) {
  const { contest } = useBoardContest(kind === 'match' ? 'match' : 'tournament', id)
  const ContestCard = CARDS[kind]
  return contest && <ContestCard contest={contest} />
}
