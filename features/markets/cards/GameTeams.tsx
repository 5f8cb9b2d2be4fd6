import type { SportsEvent } from '@quorvex/api'
import { Badge, VStack } from '@quorvex/ui'
import type { ReactNode } from 'react'
import type { ScheduleStatus } from '../schedule/eventStatus'
import { TeamName, teamsOf } from './TeamName'

type GameTeamsProps = {
  event: SportsEvent
  status: ScheduleStatus
  /** Stands where the prices will. */
  placeholder?: ReactNode
}

/** A game without prices. */
export function GameTeams({ event, status, placeholder }: GameTeamsProps) {
  const isAhead = !status.showScore && !status.closed
  return (
    <VStack gap="sm">
      {teamsOf(event, status).map(team => (
        <TeamName key={team.fallback} {...team} />
      ))}
      {placeholder ?? (isAhead && <Badge label="Markets soon" />)}
    </VStack>
  )
}
