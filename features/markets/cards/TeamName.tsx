/*
 * Turns an event into two sets of props, away first, and renders such a set as a logo, a name, a
 * line with rank and record, and a score. teamsOf decides whether scores exist at all, and
 * TeamName just leaves out what is undefined. Names go through nameOf in both places, so the
 * opponent's text matches the one on the other line.
 */
import type { SportsEvent, SportsTeam } from '@quorvex/api'
import type { ScheduleStatus } from '@quorvex/exchange/schedule'
import { Crest, HStack, Text, VStack } from '@quorvex/ui'
import { CompetitorName } from './CompetitorName'

export type TeamNameProps = {
  team: SportsTeam | undefined
  /** Shown if the team isn't known. */
  fallback: string
  /**
   * Passed on to CompetitorName, which fits both names to one font size.
   */
  opponent?: string
  subtitle?: string
  /** Undefined until the game has started. */
  score?: number
}

export function TeamName({ team, fallback, opponent, subtitle, score }: TeamNameProps) {
  // The fallback works for empty names too, since nameOf returns undefined for them.
  const name = nameOf(team) ?? fallback
  return (
    <HStack gap="sm">
      <TeamLogo team={team} name={name} />
      <VStack flex={1} gap="none">
        <CompetitorName opponent={opponent}>{name}</CompetitorName>
        <TeamMeta rank={team?.rank} subtitle={subtitle} />
      </VStack>
      {score !== undefined && (
        <Text variant="num" align="right" style={{ minWidth: 20 }}>
          {score}
        </Text>
      )}
    </HStack>
  )
}

/** Returns the away team, then the home team. */
export function teamsOf(event: SportsEvent, { showScore }: ScheduleStatus): TeamNameProps[] {
  // Callers rely on this order: GameLines gives the first entry the prices of side "a".
  const { away, home, away_sub_title, home_sub_title } = event
  // A missing score counts as 0, so a started game without one shows 0. Before that, showScore is
  // false and the score is undefined, which hides it.
  const { away_team_score = 0, home_team_score = 0 } = event
  return [
    {
      team: away,
      fallback: 'Away',
      opponent: nameOf(home),
      subtitle: away_sub_title,
      score: showScore ? away_team_score : undefined,
    },
    {
      team: home,
      fallback: 'Home',
      opponent: nameOf(away),
      subtitle: home_sub_title,
      score: showScore ? home_team_score : undefined,
    },
  ]
}

export function nameOf(team: SportsTeam | undefined): string | undefined {
  // An empty name falls through to market_name, and if that is empty as well, the result is
  // undefined and not an empty string.
  return team?.name || team?.market_name || undefined
}

type TeamLogoProps = { team: SportsTeam | undefined; name: string; size?: number }

/** The team's logo, or its initials if it has none. */
export function TeamLogo({ team, name, size = 24 }: TeamLogoProps) {
  // The abbreviation is handed over as the short form, with the full name in its place if it is
  // missing or empty.
  return <Crest name={name} image={team?.image?.url} short={team?.abbr || name} size={size} />
}

type TeamMetaProps = { rank: number | undefined; subtitle: string | undefined }

/** The rank of a ranked team, and how many games it has won and lost this season. */
export function TeamMeta({ rank = 0, subtitle = '' }: TeamMetaProps) {
  const record = subtitle.trim()
  // A rank that is missing or 0 counts as unranked. With a subtitle of only spaces nothing is left
  // to show, so the line takes no space.
  if (rank < 1 && !record) return null
  return (
    <HStack gap="xs">
      {rank >= 1 && (
        <Text variant="numSm" color="primary" style={{ fontSize: 11 }}>
          #{rank}
        </Text>
      )}
      {record !== '' && (
        <Text variant="caption" color="textSecondary" numberOfLines={1} style={{ fontSize: 11 }}>
          {record}
        </Text>
      )}
    </HStack>
  )
}
