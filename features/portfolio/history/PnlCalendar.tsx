/*
 * Draws a month as a grid of days, tinted by their net results, with buttons to move between
 * months. The settled days are indexed by key and matched with the dates of buildMonthGrid through
 * dayKey, the function that groupByDay also uses to form those keys. One scale, taken from the
 * largest result of the month, is shared by the cells, so their colours can be compared with each
 * other. The component holds neither the month nor the selection: presses go out through
 * onMonthChange and onSelect, and the new values come back as props.
 */
import { dayKey, useNow } from '@quorvex/frame/dates'
import { selectedState } from '@quorvex/platform/selectedState'
import {
  Card,
  type Currency,
  formatDate,
  HStack,
  Icon,
  MoneyText,
  Pulse,
  palette,
  radius,
  spacing,
  Text,
  useTheme,
  VStack,
  withAlpha,
} from '@quorvex/ui'
import { Pressable, View, type ViewStyle } from 'react-native'
import { buildMonthGrid, signed, tintScale, tintStrength } from './calendar'
import { startOfMonth } from './months'
import { type SettledDay, summarize } from './settled'

type PnlCalendarProps = {
  days: SettledDay[]
  month: Date
  onMonthChange: (month: Date) => void
  /** The key of the selected day, such as "2026-01-05". */
  selected?: string
  /**
   * Receives a day key in the same form as selected.
   */
  onSelect: (day: string) => void
  currency: Currency
  /** The days only have results once the month has loaded. */
  status: 'loading' | 'failed' | 'loaded'
}

/**
 * Monday comes first, to match the columns of buildMonthGrid.
 */
const WEEKDAYS = ['Mo', 'Tu', 'We', 'Th', 'Fr', 'Sa', 'Su']

/** The results of one month. The colour of a day shows how much was won or lost. */
export function PnlCalendar({
  days,
  month,
  onMonthChange,
  selected,
  onSelect,
  currency,
  status,
}: PnlCalendarProps) {
  // Without any settled days the scale is 1, so tintStrength doesn't divide by zero.
  const scale = tintScale(days)
  const byKey = new Map(days.map(day => [day.key, day]))
  // Marks today's cell and sets the limit for the button to the next month.
  const today = new Date(useNow())
  // Each slot holds an invisible spacer beside the cell. Slots outside the month keep the spacer,
  // so the columns stay equally wide in the first and the last week. The indexes can serve as keys
  // because a slot is defined by its position alone.
  const weeks = (
    <VStack gap="xs">
      {buildMonthGrid(month).map((week, index) => (
        <HStack key={index} gap="xs" align="stretch">
          {week.map((date, weekday) => (
            <View key={weekday} style={DAY_CONTAINER}>
              <View style={SQUARE} />
              {date && (
                <DayCell
                  date={date}
                  day={byKey.get(dayKey(date))}
                  scale={scale}
                  isToday={dayKey(date) === dayKey(today)}
                  isSelected={dayKey(date) === selected}
                  isLoading={status === 'loading'}
                  onPress={() => onSelect(dayKey(date))}
                />
              )}
            </View>
          ))}
        </HStack>
      ))}
    </VStack>
  )
  // The button to the next month compares the starts of the months, not the dates themselves. It
  // is therefore disabled throughout the current month, whichever day the month prop holds.
  return (
    <Card gap="md">
      <HStack justify="space-between">
        <NavButton
          icon="chevron-left"
          label="Previous month"
          onPress={() => onMonthChange(startOfMonth(month, -1))}
        />
        <VStack align="center" style={{ gap: 2 }}>
          <Text variant="h3" role="heading" aria-level={2}>
            {`${formatDate(month, 'month')} ${month.getFullYear()}`}
          </Text>
          <MonthResult days={days} currency={currency} status={status} />
        </VStack>
        <NavButton
          icon="chevron-right"
          label="Next month"
          disabled={startOfMonth(month).getTime() >= startOfMonth(today).getTime()}
          onPress={() => onMonthChange(startOfMonth(month, 1))}
        />
      </HStack>
      <HStack gap="xs">
        {WEEKDAYS.map(weekday => (
          <Text
            key={weekday}
            variant="caption"
            color="textSecondary"
            align="center"
            style={DAY_COLUMN}
          >
            {weekday}
          </Text>
        ))}
      </HStack>
      {status === 'loading' ? <Pulse>{weeks}</Pulse> : weeks}
      <Legend />
    </Card>
  )
}

/**
 * The status is checked along with the days, because an empty list means "Nothing settled" only
 * after the month has loaded. The net result is summed from the rows again, so it is rounded once
 * for the month.
 */
function MonthResult({
  days,
  currency,
  status,
}: Pick<PnlCalendarProps, 'days' | 'currency' | 'status'>) {
  if (status === 'loaded' && days.length > 0) {
    const { net } = summarize(days.flatMap(({ rows }) => rows))
    return <MoneyText amount={net} currency={currency} size="numSm" tone="auto" showSign />
  }
  return (
    <Text variant="caption" color="textSecondary">
      {{ loading: 'Loading…', failed: 'Not loaded', loaded: 'Nothing settled' }[status]}
    </Text>
  )
}

type DayCellProps = {
  date: Date
  /**
   * Undefined if nothing settled on this date. Such a cell can't be pressed.
   */
  day: SettledDay | undefined
  /**
   * The absolute result that gets the strongest tint, from tintScale.
   */
  scale: number
  isToday: boolean
  isSelected: boolean
  isLoading: boolean
  onPress: () => void
}

/**
 * Shared by the weekday labels and the days, so that both rows divide the width in the same way.
 */
const DAY_COLUMN: ViewStyle = { flex: 1 }
/**
 * The row direction puts the spacer and the cell side by side. The spacer's percentage padding is
 * measured against the container's width, which gives the row its height, and the cell stretches
 * to fill it.
 */
const DAY_CONTAINER: ViewStyle = { ...DAY_COLUMN, flexDirection: 'row' }
/** Makes each day at least as high as it is wide. With large text it can be higher. */
const SQUARE: ViewStyle = { paddingTop: '100%' }

/**
 * A day that broke even is still a button, because it has positions to show. Only a date without
 * settled positions becomes a plain view.
 */
function DayCell({ date, day, scale, isToday, isSelected, isLoading, onPress }: DayCellProps) {
  const { colors } = useTheme().theme
  // Called before the early return for empty dates, as useTint is a hook. The 0 for those dates
  // only fills the argument: their background and ink don't use the tint.
  const tint = useTint(day?.net ?? 0, scale)
  // The border of a selected day takes precedence over the one for today. While loading, each cell
  // gets the same muted surface, whatever its result.
  const square: ViewStyle = {
    flex: 1,
    alignItems: 'center',
    justifyContent: 'center',
    borderRadius: radius.sm,
    borderWidth: isSelected ? 2 : 1,
    borderColor: isSelected ? colors.text : isToday ? colors.primary : colors.border,
    backgroundColor: isLoading ? colors.surfaceMuted : day && tint.background,
  }
  const number = (
    <Text variant="caption" style={{ color: day ? tint.ink : colors.textSecondary }}>
      {date.getDate()}
    </Text>
  )
  if (!day) return <View style={square}>{number}</View>
  return (
    <Pressable
      role="button"
      aria-label={`${day.key}: ${signed(day.net)} over ${day.rows.length} settled`}
      {...selectedState(isSelected)}
      onPress={onPress}
      style={({ pressed }) => [square, pressed && { opacity: 0.7 }]}
    >
      {number}
      <Text
        variant="numSm"
        bold
        numberOfLines={1}
        adjustsFontSizeToFit
        style={{ fontSize: 11, lineHeight: 14, color: tint.ink }}
      >
        {signed(day.net)}
      </Text>
    </Pressable>
  )
}

/** Above this opacity, the dark theme's green is too bright for white text. */
const BRIGHT_OPACITY = 0.56

/**
 * Picks the background and a text colour that stays readable on it. With a scale of 200, a gain of
 * 50 gets an opacity of 0.29 and white text in the dark theme, while a gain of 200 gets 0.74 and
 * black text. The switch happens at about 70% of the scale, since 0.14 + 0.6 × 0.7 = 0.56. Losses
 * keep white text at any strength, and the light theme uses its normal text colour.
 */
function useTint(net: number, scale: number) {
  const { theme, isDark } = useTheme()
  const { colors } = theme
  // Without this case, a result of 0 would get the faintest loss colour, because the check below
  // only asks whether net is above 0.
  if (net === 0) return { background: colors.surfaceMuted, ink: colors.text }
  const strength = tintStrength(net, scale)
  const darkThemeInk = net > 0 && strength > BRIGHT_OPACITY ? '#000000' : palette.white
  return {
    background: withAlpha(net > 0 ? colors.positive : colors.negative, strength),
    ink: isDark ? darkThemeInk : colors.text,
  }
}

/**
 * Fractions of the scale, drawn with a scale of 1: the opacities are 0.74 and 0.35 on both sides,
 * with the muted break-even colour in the middle. The values also serve as React keys, so they
 * must differ.
 */
const SAMPLES = [-1, -0.35, 0, 0.35, 1]

function Legend() {
  return (
    <HStack gap="xs" justify="center">
      <Text variant="caption" color="textSecondary">
        Loss
      </Text>
      {SAMPLES.map(net => (
        <Swatch key={net} net={net} />
      ))}
      <Text variant="caption" color="textSecondary">
        Gain
      </Text>
    </HStack>
  )
}

/**
 * A component of its own, so that the useTint hook isn't called inside the loop of the legend.
 */
function Swatch({ net }: { net: number }) {
  const { colors } = useTheme().theme
  return (
    <View
      style={{
        width: 12,
        height: 12,
        borderRadius: 3,
        borderWidth: 1,
        borderColor: colors.border,
        backgroundColor: useTint(net, 1).background,
      }}
    />
  )
}

type NavButtonProps = {
  icon: 'chevron-left' | 'chevron-right'
  label: string
  disabled?: boolean
  onPress: () => void
}

/**
 * The disabled flag blocks the press, fades the button and is announced to screen readers. The hit
 * slop lets touches just outside the 36-point square count as well.
 */
function NavButton({ icon, label, disabled = false, onPress }: NavButtonProps) {
  const { colors } = useTheme().theme
  return (
    <Pressable
      role="button"
      aria-label={label}
      aria-disabled={disabled}
      disabled={disabled}
      hitSlop={spacing.sm}
      onPress={onPress}
      style={({ pressed }) => ({
        width: 36,
        height: 36,
        alignItems: 'center',
        justifyContent: 'center',
        borderRadius: radius.sm,
        opacity: disabled ? 0.3 : 1,
        backgroundColor: pressed ? colors.surfaceMuted : undefined,
      })}
    >
      <Icon name={icon} size={18} />
    </Pressable>
  )
}
