/*
 * Shows the game of an order with its state, a link to its page, and either both sides or just the
 * title. The game status decides between a live badge, the reason why the game is closed and the
 * start time, and whether scores appear. Without a contest it renders nothing.
 */
import type { ActivityContest, ActivitySide } from '@quorvex/api'
import { gameStatus } from '@quorvex/exchange/schedule'
import { Badge, Card, Crest, DateText, HStack, Text, VStack } from '@quorvex/ui'
import { TextLink } from '../TextLink'

/** The game or contest that the order is about. */
export function OrderGameHeader({ contest }: { contest: ActivityContest | null | undefined }) {
  if (!contest) return null
  const { contest_id, contest_type, title, status, scheduled_datetime, away, home } = contest
  // A live game takes precedence over a closed reason, and the start time is shown only if neither
  // applies.
  const { live, closedReason, showScore } = gameStatus({ event_id: contest_id, status })
  return (
    <Card gap="md">
      <HStack justify="space-between" style={{ flexWrap: 'wrap' }}>
        {live ? (
          <Badge label="Live" tone="live" />
        ) : closedReason ? (
          <Badge label={closedReason} />
        ) : (
          <DateText value={scheduled_datetime} />
        )}
        <TextLink
          label="View game"
          href={{
            pathname: '/markets/[contest_id]',
            params: { contest_id: String(contest_id), contest_type },
          }}
        />
      </HStack>
      {away || home ? (
        <VStack gap="sm">
          <SideRow side={away} fallbackName="Away" hasScore={showScore} />
          <SideRow side={home} fallbackName="Home" hasScore={showScore} />
        </VStack>
      ) : (
        <Text variant="bodyMedium" numberOfLines={2}>
          {title}
        </Text>
      )}
    </Card>
  )
}

/**
 * The side is optional, because one side may be known without the other. Both rows appear as soon
 * as either is there.
 */
type SideRowProps = { side?: ActivitySide; fallbackName: string; hasScore: boolean }

/**
 * A missing side becomes an empty object, so the row still has a name and, once scores are shown,
 * a 0. If only the home side is known, the upper row reads "Away". An empty name or abbreviation
 * is replaced too, since || is used rather than ??.
 */
function SideRow({ side = {}, fallbackName, hasScore }: SideRowProps) {
  const name = side.name || fallbackName
  return (
    <HStack>
      <Crest name={name} image={side.image} short={side.abbr || name} size={32} />
      <Text variant="bodyMedium" numberOfLines={1} style={{ flex: 1 }}>
        {name}
      </Text>
      {hasScore && (
        <Text variant="h3" numeric>
          {side.score ?? 0}
        </Text>
      )}
    </HStack>
  )
}
