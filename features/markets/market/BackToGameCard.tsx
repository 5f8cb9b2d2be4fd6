/*
 * Draws a card that names the game of a market and returns to it when pressed. The contest gives
 * the teams and the title, the event gives scores and cities, and the status decides between them.
 * With no team to show, the card falls back to the title; otherwise it shows two score rows or one
 * "away @ home" line.
 */
import type { BoardContest, BoardParticipant, SportsEvent } from '@quorvex/api'
import type { EventStatus } from '@quorvex/exchange/schedule'
import { goBack } from '@quorvex/frame'
import {
  Card,
  Crest,
  DateText,
  Divider,
  HStack,
  Icon,
  Text,
  useBreakpoint,
  VStack,
} from '@quorvex/ui'
import { StatusBadge } from '../game/header/StatusBadge'

type BackToGameCardProps = {
  contest: BoardContest
  event: SportsEvent | undefined
  status: EventStatus
}

/** Shows the score or start of the game that a market belongs to, and leads back to that game. */
export function BackToGameCard({ contest, event, status }: BackToGameCardProps) {
  const { isMobile } = useBreakpoint()
  const { contest_type, title = '', participants = [], scheduled_datetime } = contest
  // The participants of a tournament aren't opponents in a single game.
  const teams = contest_type === 'tournament' ? [] : participants
  // The order of the participants matters: the first team is taken as away and gets
  // away_team_score, the second as home. If the list were reordered, names and scores would no
  // longer fit together. Participants of another type are skipped, which leaves `away` undefined
  // and leads to the title.
  const [away, home] = teams.filter(({ type }) => type === 'team')
  return (
    <Card
      padding="md"
      gap="sm"
      aria-label={`Back to ${title}`}
      onPress={() => goBack(gameHref(contest))}
    >
      <HStack justify="space-between">
        <HStack gap="xs">
          <Icon name="chevron-left" size={18} color="textSecondary" />
          <Text variant="caption" color="textSecondary">
            Back to game
          </Text>
        </HStack>
        <StatusBadge status={status}>
          {scheduled_datetime && <DateText value={scheduled_datetime} />}
        </StatusBadge>
      </HStack>
      <Divider />
      {!away ? (
        <Text variant="bodyMedium">{title}</Text>
      ) : status.showScore ? (
        <VStack gap="xs">
          <ScoreRow team={away} score={event?.away_team_score} />
          <ScoreRow team={home} score={event?.home_team_score} />
        </VStack>
      ) : (
        <HStack gap="sm">
          <Team team={away} city={isMobile ? event?.away?.market_name : undefined} />
          <Text color="textSecondary">@</Text>
          <Team team={home} city={isMobile ? event?.home?.market_name : undefined} />
        </HStack>
      )}
    </Card>
  )
}

type ScoreRowProps = { team: BoardParticipant | undefined; score: number | undefined }

/**
 * A missing score counts as 0, so both rows show a number even before the event has loaded.
 */
function ScoreRow({ team, score = 0 }: ScoreRowProps) {
  return (
    <HStack justify="space-between">
      <Team team={team} />
      <Text variant="numLg">{score}</Text>
    </HStack>
  )
}

type TeamProps = {
  team: BoardParticipant | undefined
  /** The team's city. On phones it replaces the full name, because both teams share a line. */
  city?: string
}

function Team({ team, city }: TeamProps) {
  // The `||` also passes over empty strings. With the city "Mesa" the team "Mesa Owls" appears as
  // "Mesa", without a city it keeps its full name, and without a team a dash stands in. The crest
  // is given the same name.
  const name = city || team?.name || '—'
  return (
    <HStack gap="sm" style={{ flexShrink: 1 }}>
      <Crest name={name} image={team?.image} size={22} />
      <Text variant="bodyMedium" numberOfLines={1} style={{ flexShrink: 1 }}>
        {name}
      </Text>
    </HStack>
  )
}

/**
 * Both values go into the route, since a contest is looked up by its id together with its type.
 */
function gameHref({ contest_id, contest_type }: BoardContest) {
  const params = { contest_id: String(contest_id), contest_type }
  return { pathname: '/markets/[contest_id]', params } as const
}
