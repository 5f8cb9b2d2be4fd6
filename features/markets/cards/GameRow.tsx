import type { SportsEvent } from '@quorvex/api'
import { useContestHoldings } from '@quorvex/exchange/holdings'
import { type ScheduleStatus, scheduleStatus } from '@quorvex/exchange/schedule'
import { useMinute } from '@quorvex/frame/dates'
import { Badge, Card, formatDate, Text } from '@quorvex/ui'
import { HoldingFooter } from '../holding/HoldingFooter'
import { CardHeader } from './CardHeader'
import { GamePrices } from './GamePrices'

/** A game on the board: who plays, how it stands and what it costs. */
export function GameRow({ event }: { event: SportsEvent }) {
  const status = scheduleStatus(event, start => formatDate(start, 'dayTime'), useMinute())
  const { total, byHash } = useContestHoldings(event.event_id)
  const eventId = String(event.event_id)
  return (
    <Card padding="md" gap="sm">
      <GameHeader eventId={eventId} status={status} />
      <GamePrices event={event} status={status} holdings={byHash} />
      <HoldingFooter holding={total} eventId={eventId} />
    </Card>
  )
}

function GameHeader({ eventId, status }: { eventId: string; status: ScheduleStatus }) {
  const { live, final, closed, text } = status
  return (
    <CardHeader contestId={eventId} contestType="team" label="View game">
      {live || final || closed ? (
        <Badge tone={live ? 'live' : 'neutral'} label={text} />
      ) : (
        <Text variant="caption" color="textSecondary">
          {text}
        </Text>
      )}
    </CardHeader>
  )
}
