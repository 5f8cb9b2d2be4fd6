import type { SportsEvent } from '@quorvex/api'
import type { ScheduleStatus } from '@quorvex/exchange/schedule'
import { Badge, VStack } from '@quorvex/ui'
import { useIsBoardRead } from './cardBoard'
import { TeamName, teamsOf } from './TeamName'

/** A game without prices. */
export function GameTeams({ event, status }: { event: SportsEvent; status: ScheduleStatus }) {
  const isBoardRead = useIsBoardRead()
  const isAhead = !status.showScore && !status.closed
  return (
    <VStack gap="sm">
      {teamsOf(event, status).map(team => (
        <TeamName key={team.fallback} {...team} />
      ))}
      {isBoardRead && isAhead && <Badge label="Markets soon" />}
    </VStack>
  )
}
