/*
 * Builds the card at the top of a game's page from two sources: the contest gives the teams and
 * the start, the event gives scores, subtitles and facts. The status decides what is visible.
 * Before there is a score to show, both the numbers and the line score are left out, and the
 * middle shows the start; later a badge takes its place. Parts without data disappear together
 * with their dividers.
 */
import type { BoardContest, BoardParticipant, SportsEvent } from '@quorvex/api'
import { type EventStatus, periodScores, tidy } from '@quorvex/exchange/schedule'
import { Card, Crest, DateText, Divider, HStack, Text, VStack } from '@quorvex/ui'
import { gameFacts } from './gameFacts'
import { LineScore } from './LineScore'
import { StatusBadge } from './StatusBadge'

type TeamHeaderProps = {
  contest: BoardContest
  /**
   * May be undefined, in which case the card shows what the contest alone can tell.
   */
  event: SportsEvent | undefined
  status: EventStatus
}

/** The header of a game: its teams, the score or the start, and facts such as the venue. */
export function TeamHeader({ contest, event, status }: TeamHeaderProps) {
  // The order matters: the first participant is the away team, on the left, and the second is the
  // home team. Without participants both are undefined and their names become dashes.
  const [away, home] = contest.participants ?? []
  const { showScore } = status
  // Separates "no score yet" from zero. While showScore is false the result is undefined and
  // Competitor draws no number; once it is true, points that are undefined count as 0.
  const scoreOf = (points = 0) => (showScore ? points : undefined)
  // tidy also receives undefined when there is no event; a falsy result hides the line.
  const occasion = tidy(event?.event_sub_title)
  // The amount that can be traded comes from the contest, not the event, so it can appear even
  // without an event.
  const facts = gameFacts(event, contest.liquidity)
  // An empty list hides the line score and its divider, so period scores never appear without the
  // large ones.
  const periods = showScore ? periodScores(event) : []

  return (
    <Card gap="lg">
      {occasion && (
        <Text variant="label" color="textSecondary" align="center">
          {occasion}
        </Text>
      )}
      <HStack align="stretch" gap="sm">
        <Competitor
          competitor={away}
          subtitle={event?.away_sub_title}
          score={scoreOf(event?.away_team_score)}
        />
        <StartOrPeriod start={contest.scheduled_datetime} status={status} />
        <Competitor
          competitor={home}
          subtitle={event?.home_sub_title}
          score={scoreOf(event?.home_team_score)}
        />
      </HStack>
      {periods.length > 0 && (
        <>
          <Divider />
          <LineScore periods={periods} away={away?.name} home={home?.name} />
        </>
      )}
      {facts.length > 0 && (
        <>
          <Divider />
          <Text variant="caption" color="textSecondary" align="center">
            {facts.join('  ·  ')}
          </Text>
        </>
      )}
    </Card>
  )
}

type CompetitorProps = {
  competitor: BoardParticipant | undefined
  subtitle: string | undefined
  /** Undefined until the game has started. */
  score: number | undefined
}

/**
 * Both teams use this with equal flex, which keeps the middle part centred however long the names
 * are.
 */
function Competitor({ competitor, subtitle, score }: CompetitorProps) {
  // Uses || so that an empty name becomes a dash too, not just a missing one.
  const name = competitor?.name || '—'
  const record = tidy(subtitle)
  return (
    <VStack flex={1} gap="xs" align="center">
      <Crest name={name} image={competitor?.image} size={48} />
      <Text variant="bodyMedium" align="center">
        {name}
      </Text>
      {record && (
        <Text variant="caption" color="textSecondary" align="center">
          {record}
        </Text>
      )}
      {score !== undefined && (
        // Aligned to the bottom, so that both scores are level even if one name wraps.
        <Text variant="numLg" style={{ marginTop: 'auto' }}>
          {score}
        </Text>
      )}
    </VStack>
  )
}

type StartOrPeriodProps = { start: string | undefined; status: EventStatus }

/**
 * The start is passed as children, because StatusBadge chooses: it returns them until the game is
 * live or has a reason for being closed, and a badge after that. Without a start, the "@" stands
 * alone until then.
 */
function StartOrPeriod({ start, status }: StartOrPeriodProps) {
  return (
    <VStack gap="xs" align="center" style={{ minWidth: 76, minHeight: 48 }} justify="center">
      <Text variant="caption" color="textSecondary">
        @
      </Text>
      <StatusBadge status={status}>
        {start && (
          <VStack gap="none" align="center">
            <DateText variant="bodyMedium" color="text" value={start} format="time" />
            <DateText value={start} format="day" />
          </VStack>
        )}
      </StatusBadge>
    </VStack>
  )
}
