/*
 * Lists both teams without price columns, each with its score at the end of the line if there is
 * one.
 */
import type { SportsEvent } from '@quorvex/api'
import type { ScheduleStatus } from '@quorvex/exchange/schedule'
import { Badge, HStack, Text, VStack } from '@quorvex/ui'
import { View } from 'react-native'
import { usePriceStatus } from './boardPrices'
import { TeamName, teamsOf } from './TeamName'

/** The teams of a game that has no prices. */
export function GameTeams({ event, status }: { event: SportsEvent; status: ScheduleStatus }) {
  // Only "all" proves that the game has no markets. While loading, after a failure or with part of
  // a board, the badge stays away.
  const hasNoMarkets = usePriceStatus() === 'all'
  const isUpcoming = !status.showScore && !status.closed
  // The score is taken out before the spread, because TeamName would otherwise draw it a second
  // time.
  return (
    <VStack gap="sm">
      {teamsOf(event, status).map(({ score, ...team }) => (
        <HStack key={team.fallback} gap="sm">
          <View style={{ flex: 1 }}>
            <TeamName {...team} />
          </View>
          {score !== undefined && <Text variant="num">{score}</Text>}
        </HStack>
      ))}
      {hasNoMarkets && isUpcoming && <Badge label="Markets soon" />}
    </VStack>
  )
}
