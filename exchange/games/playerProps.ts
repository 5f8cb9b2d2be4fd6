import type { BoardAthlete, BoardContest, BoardMarket, BoardSide } from '@quorvex/api'
import { type BoardCell, boardMarketOutcomes, competitorOf, type GetDefinition } from './cells'

/** One athlete in a market on athletes' statistics, with both sides at the athlete's line. */
export type PlayerPropRow = {
  athleteId: string
  name: string
  position?: string
  image?: string
  teamId?: BoardAthlete['team_id']
  jerseyNumber?: BoardAthlete['jersey_number']
  line?: number
  over: BoardCell
  under: BoardCell
}

/** Returns the athletes of a market by name. Those with offers come first. */
export function boardPlayerProps(
  contest: BoardContest,
  market: BoardMarket,
  getDef: GetDefinition,
): PlayerPropRow[] {
  const eligible = new Map(
    eligibleAthletes(contest, market).map(athlete => [String(athlete.athlete_id), athlete]),
  )
  const tradedIds = (market.sides ?? []).map(({ side_id }) => String(side_id))

  return [...new Set([...eligible.keys(), ...tradedIds])]
    .flatMap(athleteId => {
      const sides = [sideOf(market, athleteId, 'over'), sideOf(market, athleteId, 'under')]
      const [over, under] = boardMarketOutcomes(contest, { ...market, sides }, getDef)
      if (!over || !under) return []
      const athlete = eligible.get(athleteId)
      const name = competitorOf(contest, athleteId, true).name ?? ''
      const titleOf = ({ side, title }: BoardCell) =>
        sides.some(each => each.side === side && market.sides?.includes(each))
          ? title
          : `${name} ${side}`.trim()
      return {
        athleteId,
        name,
        position: athlete?.position,
        image: athlete?.image,
        teamId: athlete?.team_id,
        jerseyNumber: athlete?.jersey_number,
        line: over.line,
        over: { ...over, title: titleOf(over), label: over.label || 'Over' },
        under: { ...under, title: titleOf(under), label: under.label || 'Under' },
      }
    })
    .sort(
      (one, other) =>
        Number(isLiquid(other)) - Number(isLiquid(one)) || one.name.localeCompare(other.name),
    )
}

/** Returns the athletes who play a position that the market supports. */
export function eligibleAthletes(
  { athletes = [] }: BoardContest,
  { supported_positions = [] }: BoardMarket,
): BoardAthlete[] {
  return athletes.filter(({ position }) => position && supported_positions.includes(position))
}

/**
 * Finds the over or under side of an athlete. An athlete without any orders has no sides on the board, but
 * players can still place the first order.
 */
function sideOf({ sides = [] }: BoardMarket, athleteId: string, side: 'over' | 'under'): BoardSide {
  return (
    sides.find(each => each.side === side && String(each.side_id) === athleteId) ?? {
      side,
      side_type: 'athlete',
      side_id: athleteId,
    }
  )
}

function isLiquid({ over, under }: PlayerPropRow): boolean {
  return over.liquid || under.liquid
}
