import type { SportsEvent } from '@quorvex/api'
import { Badge, VStack } from '@quorvex/ui'
import type { ScheduleStatus } from '../schedule/eventStatus'
import { TeamName, teamsOf } from './TeamName'

/** A game without prices. */
export function GameTeams({ event, status }: { event: SportsEvent; status: ScheduleStatus }) {
  return (
    <VStack gap="sm">
      {teamsOf(event, status).map(team => (
        <TeamName key={team.fallback} {...team} />
      ))}
      {!status.showScore && !status.closed && <Badge label="Markets soon" />}
    </VStack>
  )
}
