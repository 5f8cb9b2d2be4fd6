import { selectedState } from '@quorvex/platform/selectedState'
import { Pressable, StyleSheet, View } from 'react-native'
import { Avatar } from '../pictures/Avatar'
import { Picture } from '../pictures/Picture'
import { Badge } from '../states/Badge'
import { Text } from '../text/Text'
import { useBreakpoint } from '../theme/breakpoints'
import { useTheme } from '../theme/ThemeProvider'
import { DIMMED, radius, spacing, typography } from '../theme/tokens'

type OutcomeCellProps = {
  name: string
  line?: string
  image?: string
  /** Draws the name's initials where there is no image. */
  avatar?: boolean
  /** Such as formatted odds. */
  value?: string
  /** An empty one keeps its line: what stands beside it has one. */
  caption?: string
  /** An empty one keeps its line: one that comes with a tap doesn't move the row. */
  status?: string
  selected?: boolean
  disabled?: boolean
  /** Dashed until selected. */
  hollow?: boolean
  onPress?: () => void
  testID?: string
  accessibilityLabel?: string
}

/** One outcome of a contest, to be picked. Several share a row. */
export function OutcomeCell({
  name,
  line,
  image,
  avatar = false,
  value,
  caption,
  status,
  selected = false,
  disabled = false,
  hollow = false,
  onPress,
  testID,
  accessibilityLabel,
}: OutcomeCellProps) {
  const { colors } = useTheme().theme
  const { isMobile } = useBreakpoint()
  const pictureSize = isMobile ? 36 : 44
  const title = line ? `${name} ${line}` : name

  return (
    <Pressable
      role="button"
      testID={testID}
      aria-label={accessibilityLabel ?? [title, value, caption].filter(Boolean).join(', ')}
      {...selectedState(selected)}
      disabled={disabled}
      onPress={onPress}
      style={[
        styles.cell,
        selected
          ? { borderWidth: 1.5, borderColor: colors.primary, backgroundColor: colors.surfaceMuted }
          : { borderWidth: 1, borderColor: colors.border, backgroundColor: colors.surface },
        hollow && !selected && { borderStyle: 'dashed' },
        disabled && { opacity: DIMMED },
      ]}
    >
      {image ? (
        <Picture
          source={image}
          fallback={avatar && <Avatar name={name} size={pictureSize} />}
          contentFit="contain"
          style={{ width: pictureSize, height: pictureSize }}
        />
      ) : (
        avatar && <Avatar name={name} size={pictureSize} />
      )}
      <View style={styles.title}>
        <Text variant="bodyMedium" align="center">
          {title}
        </Text>
      </View>
      {value && (
        <Text variant="num" numeric color={selected ? 'primary' : 'textSecondary'}>
          {value}
        </Text>
      )}
      {status !== undefined && (
        <View style={styles.status}>
          {status && <Badge label={status} size="sm" tone={selected ? 'primary' : 'neutral'} />}
        </View>
      )}
      {caption !== undefined && (
        <Text variant="caption" color="textSecondary" align="center" style={styles.caption}>
          {caption}
        </Text>
      )}
    </Pressable>
  )
}

const styles = StyleSheet.create({
  /** Takes what room is left, so that the values of a row stand on one line. */
  title: { flexGrow: 1, justifyContent: 'center' },
  /** As high as a small badge. */
  status: { minHeight: 18 },
  caption: { minHeight: typography.caption.lineHeight },
  cell: {
    flexGrow: 1,
    flexShrink: 1,
    flexBasis: 130,
    minWidth: 0,
    alignItems: 'center',
    justifyContent: 'center',
    gap: spacing.xs,
    paddingVertical: spacing.md,
    paddingHorizontal: spacing.sm,
    borderRadius: radius.md,
  },
})
