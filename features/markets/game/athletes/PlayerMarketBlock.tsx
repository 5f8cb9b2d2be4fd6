/*
 * Shows one market on athletes as a card that can be filtered by team and expanded. The athletes
 * pass through two steps: the selected team narrows them, then initialAthletes shortens the list
 * unless it is expanded. The selected team and the expansion are local state, which stays when new
 * athletes arrive, so each render decides anew whether that state applies. A tapped price goes up
 * from a row through selectCell, which adds the market's label.
 */
import type { BoardCell, PlayerPropRow } from '@quorvex/exchange/games'
import { formatWholeDollars } from '@quorvex/exchange/money'
import { Badge, Card, Chip, Divider, HScroller, HStack, Icon, Text, VStack } from '@quorvex/ui'
import { type Href, Link } from 'expo-router'
import { Fragment, useState } from 'react'
import { Pressable } from 'react-native'
import type { TeamChip } from '../teamChips'
import { AthleteRow } from './AthleteRow'
import { initialAthletes } from './initialAthletes'

type PlayerMarketBlockProps = {
  /** The name of the market. */
  label: string
  /**
   * In the order of display: filtering and shortening keep it.
   */
  athletes: PlayerPropRow[]
  onSelect: (cell: BoardCell, label: string) => void
  /**
   * Supplies the chips and the abbreviations in the rows. With fewer than two teams there is
   * nothing to filter, so no chips appear.
   */
  teams?: TeamChip[]
  /** The market's page, with this athlete selected. */
  hrefFor?: (athleteId: string) => Href
  /** The page with the market's order book. */
  marketHref?: Href
  /** Shows all athletes, for example the results of a search. */
  forceExpanded?: boolean
}

/** Shorter lists don't need a filter by team. */
const MIN_ATHLETES_FOR_FILTER = 10

/** A market on a statistic, such as points. Each athlete has prices for "over" and "under" their own line. */
export function PlayerMarketBlock({
  label,
  athletes,
  onSelect,
  teams = [],
  hrefFor,
  marketHref,
  forceExpanded = false,
}: PlayerMarketBlockProps) {
  // Not touched by a search: forceExpanded overrides it for the time being, and afterwards the
  // list is as the player left it.
  const [isExpanded, setIsExpanded] = useState(false)
  // A team's id, or undefined for all teams. Read it through "team" below, which is undefined
  // while the chips are hidden.
  const [chosenTeam, setChosenTeam] = useState<string>()
  // Comes after the hooks, whose order must not depend on the data. The state above survives while
  // the list is empty.
  if (athletes.length === 0) return null

  // Ignore the selected team if a search leaves too few athletes to show the chips, because the player
  // couldn't deselect it.
  const hasChips = teams.length > 1 && athletes.length >= MIN_ATHLETES_FOR_FILTER
  // Only ignored, not cleared: once the list is long enough again, the earlier choice applies
  // again.
  const team = hasChips ? chosenTeam : undefined
  // Chips hold their ids as text, so teamId is converted before the strict comparison. Without a
  // selected team everybody passes.
  const teamAthletes = athletes.filter(({ teamId }) => !team || String(teamId) === team)
  // The team comes first, so the short list is chosen within it: a team without offers still shows
  // its first few athletes, even if another team has offers.
  const shown = isExpanded || forceExpanded ? teamAthletes : initialAthletes(teamAthletes)
  // Of 12 athletes, 3 with offers: 3 are shown and the button reads "Show all 12". If all 12 have
  // offers, nothing is hidden and there is no button. Once expanded, the lengths are equal, so
  // isExpanded keeps the button there for collapsing.
  const canToggle = !forceExpanded && (isExpanded || shown.length < teamAthletes.length)
  // Rows and price cells know nothing of the market, so its label is added here.
  const selectCell = (cell: BoardCell) => onSelect(cell, label)

  return (
    <Card padding="md" gap="sm">
      <BlockHeader label={label} athletes={athletes} />
      {marketHref && <OrderBookLink label={label} href={marketHref} />}
      {hasChips && <TeamChips teams={teams} selected={team} onSelect={setChosenTeam} />}
      {shown.map(athlete => (
        <Fragment key={athlete.athleteId}>
          <Divider />
          <AthleteRow
            athlete={athlete}
            teamAbbr={teams.find(({ id }) => id === String(athlete.teamId))?.abbr}
            onSelect={selectCell}
            href={hrefFor?.(athlete.athleteId)}
          />
        </Fragment>
      ))}
      {canToggle && (
        <>
          <Divider />
          <Pressable
            role="button"
            aria-expanded={isExpanded}
            onPress={() => setIsExpanded(!isExpanded)}
            style={{ minHeight: 44, justifyContent: 'center' }}
          >
            <HStack gap="xs" justify="center">
              {!isExpanded && <Icon name="chevron-down" size={16} color="link" />}
              <Text variant="bodyMedium" color="link">
                {isExpanded ? 'Show fewer' : `Show all ${teamAthletes.length}`}
              </Text>
            </HStack>
          </Pressable>
        </>
      )}
    </Card>
  )
}

type BlockHeaderProps = Pick<PlayerMarketBlockProps, 'label' | 'athletes'>

/**
 * Gets the full list, so the count and the sum stay the same when a team is selected or the list
 * is collapsed.
 */
function BlockHeader({ label, athletes }: BlockHeaderProps) {
  // Adds up both sides of every athlete: 100 on "over" and 50 on "under" make 150. A sum of zero
  // shows "No prices yet" instead of a badge.
  const depth = athletes.reduce((sum, { over, under }) => sum + over.available + under.available, 0)
  return (
    <HStack gap="sm" justify="space-between">
      <VStack gap="none" flex={1}>
        <Text variant="h3" role="heading" aria-level={3}>
          {label}
        </Text>
        <Text variant="caption" color="textSecondary">
          {athletes.length} {athletes.length === 1 ? 'player' : 'players'}
        </Text>
      </VStack>
      {depth > 0 ? (
        <Badge label={`${formatWholeDollars(depth)} available`} size="sm" />
      ) : (
        <Text variant="caption" color="textSecondary">
          No prices yet
        </Text>
      )}
    </HStack>
  )
}

function OrderBookLink({ label, href }: { label: string; href: Href }) {
  return (
    <Link asChild push href={href}>
      <Pressable
        aria-label={`${label} order book`}
        style={{ minHeight: 44, justifyContent: 'center' }}
      >
        <HStack gap="xs">
          <Icon name="chart-column" size={16} color="textSecondary" />
          <Text variant="caption" color="textSecondary" style={{ flex: 1 }}>
            Order book
          </Text>
          <Icon name="chevron-right" size={16} color="textSecondary" />
        </HStack>
      </Pressable>
    </Link>
  )
}

/**
 * Keeps no state of its own: the block owns the selection, and undefined stands for "All".
 */
type TeamChipsProps = {
  teams: TeamChip[]
  selected: string | undefined
  onSelect: (team: string | undefined) => void
}

/**
 * Pressing the selected team again clears the filter, just as "All" does.
 */
function TeamChips({ teams, selected, onSelect }: TeamChipsProps) {
  return (
    <HScroller>
      <Chip label="All" selected={!selected} onPress={() => onSelect(undefined)} />
      {teams.map(({ id, abbr }) => (
        <Chip
          key={id}
          label={abbr}
          selected={id === selected}
          onPress={() => onSelect(id === selected ? undefined : id)}
        />
      ))}
    </HScroller>
  )
}
