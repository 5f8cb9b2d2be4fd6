/*
 * Draws a game as a card whose header opens and closes the content passed in as children. The card
 * keeps no state: the parent supplies the counts and the expanded flag, and hears of presses
 * through onToggle. A disabled card is dimmed, ignores presses and stays closed even if expanded
 * is true.
 */
import type { SportsEvent, SportsTeam } from '@quorvex/api'
import { formatCount } from '@quorvex/exchange/engagements'
import {
  Badge,
  Card,
  Crest,
  formatDate,
  HStack,
  Icon,
  spacing,
  Text,
  useTheme,
  VStack,
  withAlpha,
} from '@quorvex/ui'
import type { ReactNode } from 'react'
import { Pressable } from 'react-native'

type PickCardProps = {
  event: SportsEvent
  /** Undefined until the game's markets have loaded. */
  marketCount?: number
  /**
   * Anything above zero gives the card its coloured border, its tint and the badge.
   */
  pickedCount: number
  expanded: boolean
  onToggle: () => void
  disabled: boolean
  loading: boolean
  /**
   * Rendered only while the card is open and not disabled.
   */
  children: ReactNode
}

/** One game: its start time, its teams, and how many of its outcomes are in the contest. */
export function PickCard(props: PickCardProps) {
  const { event, marketCount, pickedCount, expanded, onToggle, disabled, children } = props
  const { colors } = useTheme().theme
  const { away, home, away_sub_title, home_sub_title } = event
  const isPicked = pickedCount > 0
  // The header's padding is reduced by this width, so border and padding together equal spacing.md
  // either way and the text doesn't shift when the first outcome is picked.
  const border = isPicked ? 2 : 1
  // Read out as part of the header's label, after the team names. A count that hasn't loaded is
  // given as 'unknown'.
  const markets = disabled
    ? 'No markets yet.'
    : `${marketCount ?? 'unknown'} markets, ${pickedCount} selected.`
  return (
    <Card
      padding="none"
      style={[
        { borderWidth: border, margin: 0 },
        isPicked && {
          borderColor: colors.primary,
          backgroundColor: withAlpha(colors.primary, 0.04),
        },
        disabled && { opacity: 0.55 },
      ]}
    >
      <Pressable
        role="button"
        testID={`picker-game-${event.event_id}`}
        aria-label={`${away?.name ?? 'Away'} at ${home?.name ?? 'Home'}. ${markets}`}
        aria-expanded={expanded && !disabled}
        aria-disabled={disabled}
        disabled={disabled}
        onPress={onToggle}
        style={{ gap: spacing.sm, padding: spacing.md - border }}
      >
        <HStack gap="sm" style={{ minHeight: 20 }}>
          <Text variant="caption" color="textSecondary" style={{ flex: 1 }}>
            {formatDate(event.scheduled_datetime, 'dayTime')}
          </Text>
          {isPicked && <Badge label={`${pickedCount} added`} tone="primary" />}
          <MarketCount {...props} />
        </HStack>
        <TeamLine team={away} fallback="Away" subtitle={away_sub_title} />
        <TeamLine team={home} fallback="Home" subtitle={home_sub_title} />
      </Pressable>
      {expanded && !disabled && (
        <VStack padding="md" style={{ borderTopWidth: 1, borderColor: colors.border }}>
          {children}
        </VStack>
      )}
    </Card>
  )
}

/**
 * Disabled comes first and replaces both the count and the arrow, since the card can't be opened.
 * Otherwise loading hides the count, and an undefined count gives the plain word 'Markets'.
 */
function MarketCount({ marketCount, expanded, disabled, loading }: PickCardProps) {
  if (disabled) return <Badge label="No markets yet" />
  const count = marketCount === undefined ? 'Markets' : formatCount(marketCount, 'market')
  return (
    <>
      <Text variant="caption" color="textSecondary">
        {loading ? 'Loading…' : count}
      </Text>
      <Icon name={expanded ? 'chevron-down' : 'chevron-right'} size={16} color="textTertiary" />
    </>
  )
}

type TeamLineProps = { team?: SportsTeam; fallback: string; subtitle?: string }

function TeamLine({ team, fallback, subtitle }: TeamLineProps) {
  const name = team?.name ?? fallback
  // A missing rank is treated as 0 and shows nothing, while a rank of 5 puts '#5 ' before the
  // name.
  const rank = (team?.rank ?? 0) >= 1 ? `#${team?.rank} ` : ''
  // Empty parts are dropped before joining, so one part alone has no separator, and with neither
  // the second line is left out.
  const details = [subtitle?.trim(), team?.sub_division].filter(Boolean).join(' · ')
  return (
    <HStack gap="sm">
      <Crest name={name} image={team?.image?.url} short={name.charAt(0)} size={24} />
      <VStack gap="none" flex={1}>
        <Text variant="bodyMedium" numberOfLines={1}>
          {rank}
          {name}
        </Text>
        {details !== '' && (
          <Text variant="caption" color="textSecondary" numberOfLines={1}>
            {details}
          </Text>
        )}
      </VStack>
    </HStack>
  )
}
