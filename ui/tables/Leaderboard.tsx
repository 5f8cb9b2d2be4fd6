/*
 * Renders one line per entry, under a header of column labels unless the layout is mobile. Header
 * and rows are separate flex rows, so their columns line up only through the shared width
 * constants and equal gaps and paddings. On mobile there is no column for the second figure, which
 * moves under the name. The player's own row goes through the same row component, whether it is in
 * the list or appended below it.
 */
import { Pressable, type StyleProp, StyleSheet, View, type ViewStyle } from 'react-native'
import { Avatar } from '../pictures/Avatar'
import { Icon } from '../pictures/Icon'
import { Text } from '../text/Text'
import { useBreakpoint } from '../theme/breakpoints'
import { useTheme } from '../theme/ThemeProvider'
import type { ColorRole } from '../theme/themes'
import { radius, spacing } from '../theme/tokens'

export type LeaderboardEntry = {
  id: string
  /**
   * 1 is shown as a crown, and null or undefined as a dash.
   */
  place?: number | null
  name: string
  avatarUrl?: string
  score: string | number
  /**
   * In the wide layout 0 is shown as a figure and a missing value as a dash. On mobile both are
   * left out.
   */
  secondary?: string | number
  /**
   * Applies only to the column of the wide layout. The caption on mobile keeps its own colour.
   */
  secondaryTone?: ColorRole
  meta?: string
  /**
   * Gives the row a muted background, a heavier name and the suffix "(you)". Entries in `rows`
   * must bring it themselves, as it is set here only for an appended `myRow`.
   */
  isMe?: boolean
}

type LeaderboardProps = {
  rows: LeaderboardEntry[]
  scoreLabel: string
  /** The label of the `secondary` figures. Without it, they aren't shown. */
  secondaryLabel?: string
  /**
   * Without it, the rows are plain views and not buttons. For the appended row it receives a copy
   * of `myRow`, so compare entries by `id` and not by reference.
   */
  onPressRow?: (entry: LeaderboardEntry) => void
  /** The player's own row. Shown below the list if the list doesn't contain it. */
  myRow?: LeaderboardEntry
  style?: StyleProp<ViewStyle>
}

export function Leaderboard({
  rows,
  scoreLabel,
  secondaryLabel,
  onPressRow,
  myRow,
  style,
}: LeaderboardProps) {
  const { colors } = useTheme().theme
  const { isMobile } = useBreakpoint()
  const labels = { scoreLabel, secondaryLabel }
  // Compares ids, so `myRow` may be a different object than the listed entry. Without `myRow` this
  // is false, which is why the condition below tests `myRow` as well.
  const isListed = rows.some(row => row.id === myRow?.id)
  return (
    <View style={style}>
      {!isMobile && <Header {...labels} />}
      {rows.map(entry => (
        <Row key={entry.id} entry={entry} onPress={onPressRow} {...labels} />
      ))}
      {myRow && !isListed && (
        <View style={[styles.ownPlace, { borderColor: colors.border }]}>
          <Row entry={{ ...myRow, isMe: true }} onPress={onPressRow} {...labels} />
        </View>
      )}
    </View>
  )
}

type Labels = Pick<LeaderboardProps, 'scoreLabel' | 'secondaryLabel'>

function Header({ scoreLabel, secondaryLabel }: Labels) {
  const { colors } = useTheme().theme
  // `as const` keeps the literal types. Otherwise both values would widen to `string` when they
  // are spread into Text.
  const label = { variant: 'label', color: 'textSecondary' } as const
  return (
    <View style={[styles.header, { borderColor: colors.border }]}>
      <Text {...label} align="center" style={{ width: PLACE_WIDTH }}>
        #
      </Text>
      <Text {...label} style={{ flex: 1 }}>
        Player
      </Text>
      {secondaryLabel && (
        <Text {...label} align="right" style={{ width: SECONDARY_WIDTH }}>
          {secondaryLabel}
        </Text>
      )}
      <Text {...label} align="right" style={{ width: SCORE_WIDTH }}>
        {scoreLabel}
      </Text>
    </View>
  )
}

type RowProps = Labels & {
  entry: LeaderboardEntry
  onPress: LeaderboardProps['onPressRow']
}

function Row({ entry, onPress, scoreLabel, secondaryLabel }: RowProps) {
  const { colors } = useTheme().theme
  const { isMobile } = useBreakpoint()
  const { name, avatarUrl, score, secondary, meta, isMe } = entry
  const look = [styles.row, isMe && { backgroundColor: colors.surfaceMuted }]
  const content = (
    <>
      <View style={styles.place}>
        <Place place={entry.place} />
      </View>
      <Avatar uri={avatarUrl} name={name} size={28} />
      <View style={styles.player}>
        <Text variant={isMe ? 'bodyMedium' : 'body'}>{isMe ? `${name} (you)` : name}</Text>
        {isMobile && secondaryLabel && Boolean(secondary) && (
          <Text variant="caption" color="textSecondary">
            {`${secondaryLabel} ${secondary}`}
          </Text>
        )}
        {meta && (
          <Text variant="caption" color="textSecondary">
            {meta}
          </Text>
        )}
      </View>
      {!isMobile && secondaryLabel && (
        <Text
          variant="num"
          color={entry.secondaryTone ?? 'textSecondary'}
          align="right"
          style={{ width: SECONDARY_WIDTH }}
        >
          {secondary ?? '—'}
        </Text>
      )}
      <Text
        variant="num"
        align="right"
        aria-label={`${scoreLabel} ${score}`}
        // The fixed width aligns the columns. With only one figure, the name gets the space that the score
        // doesn't need.
        style={!isMobile && secondaryLabel && { width: SCORE_WIDTH }}
      >
        {score}
      </Text>
    </>
  )

  // `content` is the same in both cases. Only the container decides whether the row can be pressed
  // and has the button role.
  if (!onPress) return <View style={look}>{content}</View>
  return (
    <Pressable role="button" onPress={() => onPress(entry)} style={look}>
      {content}
    </Pressable>
  )
}

/**
 * The places 2 and 3 stand out by the stronger text colour, and the others, including the dash for
 * a missing place, are secondary.
 */
function Place({ place }: Pick<LeaderboardEntry, 'place'>) {
  if (place === 1) return <Icon name="crown" size={16} color="warning" />
  const isPodium = place === 2 || place === 3
  return (
    <Text variant="numSm" color={isPodium ? 'text' : 'textSecondary'}>
      {place ?? '—'}
    </Text>
  )
}

/**
 * Shared by the header and the rows, so a change moves both. The components read these only when
 * they render, but `styles` reads `PLACE_WIDTH` while the module loads, so the constants must stay
 * above it.
 */
const PLACE_WIDTH = 28
const SECONDARY_WIDTH = 104
const SCORE_WIDTH = 88

const styles = StyleSheet.create({
  header: {
    flexDirection: 'row',
    gap: spacing.md,
    paddingVertical: spacing.sm,
    paddingHorizontal: spacing.md,
    borderBottomWidth: 1,
  },
  row: {
    flexDirection: 'row',
    alignItems: 'center',
    gap: spacing.md,
    minHeight: 44,
    padding: spacing.md,
    borderRadius: radius.md,
  },
  place: { width: PLACE_WIDTH, alignItems: 'center' },
  player: { flex: 1, gap: 1 },
  ownPlace: { marginTop: spacing.sm, borderTopWidth: 1 },
})
