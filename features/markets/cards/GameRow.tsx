import type { SportsEvent } from '@quorvex/api'
import { useContestHoldings } from '@quorvex/features/portfolio'
import { Badge, Card, formatDate, formatMoney, Text, useTheme } from '@quorvex/ui'
import type { GameView } from '../board/gameView'
import { HoldingFooter } from '../holding/HoldingFooter'
import { type ScheduleStatus, scheduleStatus } from '../schedule/eventStatus'
import { useMinute } from '../schedule/useMinute'
import { NetworkBadge } from '../slots'
import { CardHeader } from './CardHeader'
import { GameLines } from './GameLines'
import { SimpleOutcomes } from './SimpleOutcomes'

type GameRowProps = {
  event: SportsEvent
  game: GameView | undefined
  /** The prices are still on their way. */
  pending?: boolean
}

/** A game on the board: who plays, how it stands and what it costs. */
export function GameRow({ event, game, pending = false }: GameRowProps) {
  const { experience } = useTheme()
  const status = scheduleStatus(event, start => formatDate(start, 'dayTime'), useMinute())
  const holdings = useContestHoldings(event.event_id)
  const eventId = String(event.event_id)
  const prices = { event, game, pending, status, holdings: holdings.byHash }

  return (
    <Card padding="md" gap="sm">
      <GameHeader eventId={eventId} status={status} />
      {experience === 'simple' ? (
        <SimpleOutcomes {...prices} />
      ) : (
        <>
          <GameLines {...prices} />
          <LiquidityTag liquidity={game?.liquidity ?? 0} />
          <NetworkBadge anchorKey={`team:${eventId}`} />
        </>
      )}
      <HoldingFooter holding={holdings.total} eventId={eventId} />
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

function LiquidityTag({ liquidity }: { liquidity: number }) {
  if (liquidity < 1) return null
  const dollars = formatMoney(Math.round(liquidity), { compact: true, hideZeroCents: true })
  return (
    <Text variant="caption" color="textTertiary">
      {dollars} available to trade
    </Text>
  )
}
