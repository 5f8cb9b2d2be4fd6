/*
 * Lets the player switch between options, with the selected value held by the parent. A short list
 * becomes tabs that share the available width, and a longer one becomes chips. Both report a press
 * through `onChange` with the option's value, and both show a positive count beside the label.
 */
import {
  Pressable,
  ScrollView,
  type StyleProp,
  useWindowDimensions,
  View,
  type ViewStyle,
} from 'react-native'
import { HScroller } from '../layout/HScroller'
import { Text } from '../text/Text'
import { useTheme } from '../theme/ThemeProvider'
import { elevation } from '../theme/themes'
import { radius, spacing } from '../theme/tokens'
import { Chip } from './Chip'

export type SegmentOption<Value extends string = string> = {
  value: Value
  label: string
  /**
   * Zero is treated like a missing count. A count of 3 for "Open" becomes the chip label "Open 3",
   * or a pill beside the label in a tab.
   */
  count?: number
}

type SegmentedControlProps<Value extends string> = {
  options: readonly SegmentOption<Value>[]
  value: Value
  onChange: (value: Value) => void
  style?: StyleProp<ViewStyle>
  testID?: string
}

const MAX_SEGMENTS = 4
/**
 * The space around and between the segments. It is also subtracted from their corner radius, so
 * that their corners run parallel to those of the surrounding track.
 */
const INSET = 3

/** Tabs for up to four options. More options become a scrolling row of chips. */
export function SegmentedControl<Value extends string>({
  options,
  value,
  onChange,
  style,
  testID,
}: SegmentedControlProps<Value>) {
  const { colors } = useTheme().theme
  const { fontScale } = useWindowDimensions()
  // The hooks must stay above this return, because React needs the same hook calls when the number
  // of options changes.
  if (options.length > MAX_SEGMENTS) {
    return (
      <HScroller style={style} testID={testID}>
        {options.map(option => (
          <Chip
            key={option.value}
            label={option.count ? `${option.label} ${option.count}` : option.label}
            selected={option.value === value}
            onPress={() => onChange(option.value)}
          />
        ))}
      </HScroller>
    )
  }
  // Three options at a font scale of 1 get equal widths. A fourth option, or a scale such as 1.2,
  // makes the widths follow the labels.
  const isCrowded = options.length === MAX_SEGMENTS || fontScale > 1
  return (
    <ScrollView
      horizontal
      showsHorizontalScrollIndicator={false}
      role="tablist"
      testID={testID}
      // Fills the parent, and scrolls if a large font needs more space.
      contentContainerStyle={{ flexGrow: 1, gap: INSET, padding: INSET }}
      style={[
        { flexGrow: 0, borderRadius: radius.md, backgroundColor: colors.surfaceMuted },
        style,
      ]}
    >
      {options.map(option => (
        <Segment
          key={option.value}
          {...option}
          selected={option.value === value}
          isCrowded={isCrowded}
          onPress={() => onChange(option.value)}
        />
      ))}
    </ScrollView>
  )
}

type SegmentProps = Omit<SegmentOption, 'value'> & {
  selected: boolean
  /** The segment is as wide as its label, because equal widths would truncate the longest label on phones. */
  isCrowded: boolean
  onPress: () => void
}

/**
 * Equal widths come from a flex basis of 0 with equal growth. A crowded segment starts at its
 * content's width instead and can't shrink, so that the row overflows and scrolls when space runs
 * out. Spare space is still shared out by `flexGrow`.
 */
function Segment({ label, count = 0, selected, isCrowded, onPress }: SegmentProps) {
  const { theme } = useTheme()
  // The later style wins, so in light mode a selected segment has no border, whatever `elevation`
  // sets.
  const raised = selected && [elevation(theme, 1), theme.mode === 'light' && { borderWidth: 0 }]
  return (
    <Pressable
      role="tab"
      aria-selected={selected}
      onPress={onPress}
      style={[
        {
          flexGrow: 1,
          flexShrink: isCrowded ? 0 : 1,
          flexBasis: isCrowded ? 'auto' : 0,
          flexDirection: 'row',
          alignItems: 'center',
          justifyContent: 'center',
          gap: 6,
          minHeight: 34,
          paddingVertical: spacing.sm,
          paddingHorizontal: isCrowded ? spacing.sm : spacing.md,
          borderRadius: radius.md - INSET,
        },
        raised,
      ]}
    >
      <Text
        variant="bodyMedium"
        color={selected ? 'text' : 'textSecondary'}
        numberOfLines={1}
        style={{ fontSize: 14, flexShrink: 1 }}
      >
        {label}
      </Text>
      {count > 0 && <CountPill count={count} selected={selected} />}
    </Pressable>
  )
}

/**
 * The corner radius is half of the minimum width, so the ends stay round while longer numbers
 * widen the pill.
 */
function CountPill({ count, selected }: { count: number; selected: boolean }) {
  const { colors } = useTheme().theme
  return (
    <View
      style={{
        minWidth: 18,
        paddingHorizontal: 5,
        borderRadius: 9,
        alignItems: 'center',
        backgroundColor: selected ? colors.primary : colors.border,
      }}
    >
      <Text
        variant="numSm"
        color={selected ? 'textInverse' : 'textSecondary'}
        style={{ fontSize: 11 }}
      >
        {count}
      </Text>
    </View>
  )
}
