/*
 * Picks the card for one board entry. Games and tournaments bring their data in the item, while
 * the other kinds carry only an id, with which GameCard looks up the contest.
 */
import { useCardContest } from '../cards/boardPrices'
import { CardRow } from '../cards/CardRow'
import { FutureCard } from '../cards/FutureCard'
import { GameRow } from '../cards/GameRow'
import { MatchCard } from '../cards/MatchCard'
import { TournamentCard } from '../tournaments/TournamentCard'
import type { BoardItem } from './boardSections'

export function BoardCard({ item }: { item: BoardItem }) {
  switch (item.kind) {
    case 'game':
      return <GameRow event={item.event} />
    case 'tournament':
      return <TournamentCard tournament={item.tournament} />
    default:
      return <GameCard kind={item.kind} id={item.id} />
  }
}

const CARDS = { match: MatchCard, future: FutureCard, upcoming: CardRow }

function GameCard({ kind, id }: { kind: keyof typeof CARDS; id: string }) {
  // Futures and upcoming entries are both tournaments, so anything but a match is looked up as
  // one.
  const contest = useCardContest(kind === 'match' ? 'match' : 'tournament', id)
  const Card = CARDS[kind]
  return contest && <Card contest={contest} />
}
