/*
 * Puts a game's card together and feeds its parts from one place. The schedule status is worked
 * out once and shared by the header and the prices, so both agree on whether the game is live or
 * closed. The holdings are read once as well, then split between the prices and the footer.
 */
import type { SportsEvent } from '@quorvex/api'
import { useGameHoldings } from '@quorvex/exchange/holdings'
import { type ScheduleStatus, scheduleStatus } from '@quorvex/exchange/schedule'
import { formatStartTime, useNow } from '@quorvex/frame/dates'
import { useIsInViewport } from '@quorvex/platform/useIsInViewport'
import { Badge, Card, Text } from '@quorvex/ui'
import { useRef } from 'react'
import type { View } from 'react-native'
import { HoldingFooter } from '../holding/HoldingFooter'
import { CardHeader } from './CardHeader'
import { GamePrices } from './GamePrices'

/** The card of a game on the board: its teams, score and prices. */
export function GameRow({ event }: { event: SportsEvent }) {
  const now = useNow(event.scheduled_datetime)
  // The clock value is used twice: to word the start time and to decide the status. Sharing one
  // value keeps the two consistent.
  const status = scheduleStatus(event, start => formatStartTime(start, now), now)
  const { total, byHash } = useGameHoldings(event.event_id)
  const eventId = String(event.event_id)
  const card = useRef<View>(null)
  // Measured on the whole card through its ref, then passed down so that prices off the screen
  // update less often.
  const isVisible = useIsInViewport(card)
  return (
    <Card ref={card} padding="md" gap="sm">
      <GameHeader eventId={eventId} status={status} />
      <GamePrices event={event} status={status} holdings={byHash} isVisible={isVisible} />
      <HoldingFooter holding={total} eventId={eventId} />
    </Card>
  )
}

function GameHeader({ eventId, status }: { eventId: string; status: ScheduleStatus }) {
  // A game that is live, final or closed gets a badge, and "live" alone decides its tone. For
  // other games the text is a plain caption.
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
