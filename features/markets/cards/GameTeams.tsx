import type { SportsEvent } from '@quorvex/api'
import type { ScheduleStatus } from '@quorvex/exchange/schedule'
import { Badge, VStack } from '@quorvex/ui'
import { usePricesKnown } from './cardBoard'
import { TeamName, teamsOf } from './TeamName'

/** A game without prices. */
export function GameTeams({ event, status }: { event: SportsEvent; status: ScheduleStatus }) {
  const isWithoutMarkets = usePricesKnown() === 'all'
  const isAhead = !status.showScore && !status.closed
  return (
    <VStack gap="sm">
      {teamsOf(event, status).map(team => (
        <TeamName key={team.fallback} {...team} />
      ))}
      {isWithoutMarkets && isAhead && <Badge label="Markets soon" />}
    </VStack>
  )
}
