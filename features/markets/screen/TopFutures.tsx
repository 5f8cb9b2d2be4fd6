import type { Tournament } from '@quorvex/api'
import { useIsFirstPage } from '@quorvex/frame'
import { useLeagues } from '@quorvex/frame/player'
import {
  Grid,
  HScroller,
  SectionHeader,
  Skeleton,
  spacing,
  useBreakpoint,
  VStack,
} from '@quorvex/ui'
import { useWindowDimensions, View } from 'react-native'
import { TournamentCard } from '../tournaments/TournamentCard'
import { isFutureTournament, useTournaments } from '../tournaments/tournaments'

const MAX_FUTURES = 8
const VISIBLE_ON_PHONES = 3
const CARD_WIDTH = 260
const CARD_HEIGHT = 107
/** The number of placeholders while the futures are loading, so that the games below don't move. */
const PLACEHOLDERS = 6

/** Tournaments whose winner can be traded, from all leagues. */
export function TopFutures() {
  const { isMobile } = useBreakpoint()
  const { data: leagues = [], isPending } = useLeagues()
  const { data = [], isLoading } = useTournaments(leagues.map(({ league_id }) => league_id))
  const isFirstPage = useIsFirstPage()
  const { fontScale } = useWindowDimensions()
  const futures = topFutures(data).slice(
    0,
    isFirstPage && isMobile ? VISIBLE_ON_PHONES : MAX_FUTURES,
  )
  const showsPlaceholders = isPending || isLoading
  if (futures.length === 0 && !showsPlaceholders) return null

  const width = isMobile ? CARD_WIDTH : undefined
  const cards = showsPlaceholders
    ? Array.from({ length: isMobile ? VISIBLE_ON_PHONES : PLACEHOLDERS }, (_, index) => (
        <Skeleton.Box key={index} width={width} height={CARD_HEIGHT * fontScale} />
      ))
    : futures.map(tournament => (
        <View key={tournament.contest_id} style={{ width }}>
          <TournamentCard tournament={tournament} />
        </View>
      ))
  return (
    <VStack gap="sm">
      <SectionHeader title="Futures" />
      {isMobile ? (
        <HScroller contentStyle={{ gap: spacing.md }}>{cards}</HScroller>
      ) : (
        <Grid min={CARD_WIDTH} maxColumns={4} gap="md">
          {cards}
        </Grid>
      )}
      {/* The margin gives this heading the same distance to its cards as the board's other headings. */}
      <SectionHeader
        title="Popular now"
        style={{ marginTop: spacing.lg, marginBottom: -spacing.xs }}
      />
    </VStack>
  )
}

/** Sorts the futures by the money offered on them, then featured ones first, then by their start. */
export function topFutures(tournaments: Tournament[]): Tournament[] {
  const startOf = ({ scheduled_datetime = '' }: Tournament) => Date.parse(scheduled_datetime)
  return tournaments
    .filter(isFutureTournament)
    .sort(
      (one, other) =>
        (other.liquidity ?? 0) - (one.liquidity ?? 0) ||
        Number(other.hero ?? 0) - Number(one.hero ?? 0) ||
        startOf(one) - startOf(other) ||
        0,
    )
    .slice(0, MAX_FUTURES)
}
