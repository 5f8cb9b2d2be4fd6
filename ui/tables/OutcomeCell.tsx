import { selectedState } from '@quorvex/platform/selectedState'
import { Pressable, StyleSheet, View } from 'react-native'
import { Avatar } from '../pictures/Avatar'
import { Picture } from '../pictures/Picture'
import { Badge } from '../states/Badge'
import { Text } from '../text/Text'
import { useBreakpoint } from '../theme/breakpoints'
import { useTheme } from '../theme/ThemeProvider'
import { DISABLED_OPACITY, radius, spacing, typography } from '../theme/tokens'

type OutcomeCellProps = {
  name: string
  line?: string
  image?: string
  /** Shows the name's initials if there is no image. */
  avatar?: boolean
  /** For example, formatted odds. */
  value?: string
  /** An empty string reserves the line, to align the cell with neighbours that have a caption. */
  caption?: string
  /** An empty string reserves the line, so that a status that appears after a tap doesn't move the row. */
  status?: string
  selected?: boolean
  disabled?: boolean
  /** Gives the cell a dashed border until it is selected. */
  hollow?: boolean
  onPress?: () => void
  testID?: string
  accessibilityLabel?: string
}

/** A button to pick one outcome of a contest. Several of them share a row. */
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
        disabled && { opacity: DISABLED_OPACITY },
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
  /** Takes the remaining height, so that the values of neighbouring cells are aligned. */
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
