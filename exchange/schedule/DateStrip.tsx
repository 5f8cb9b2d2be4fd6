import { useItemLayouts } from '@quorvex/frame'
import { dayKey, parseDayKey, useNow } from '@quorvex/frame/dates'
import { formatDate, HScroller, spacing, Text, useTheme } from '@quorvex/ui'
import { type LayoutChangeEvent, Pressable, View } from 'react-native'
import type { ScheduleDay } from './days'

type DateStripProps = {
  days: ScheduleDay[]
  value: ScheduleDay
  onChange: (day: ScheduleDay) => void
}

/** Tabs for the days with games, scrolled to the selected one. */
export function DateStrip(props: DateStripProps) {
  const { days } = props
  // Remount for other days: the selected tab moves, and in browsers `onLayout` reports only changes of size.
  return days.length > 0 && <DayTabs key={days.join()} {...props} />
}

function DayTabs({ days, value, onChange }: DateStripProps) {
  const today = dayKey(new Date(useNow()))
  const { revealAt, onItemLayout } = useItemLayouts(value)
  // Hidden until the selected tab's position is known. Otherwise the first days would show for a moment.
  const isPositioned = revealAt !== undefined || !days.includes(value)
  return (
    <View role="tablist" style={{ opacity: isPositioned ? 1 : 0 }}>
      <HScroller page={200} testID="date-strip" revealAt={revealAt} contentStyle={{ gap: 0 }}>
        {days.map(day => (
          <DayTab
            key={day}
            day={day}
            isToday={day === today}
            selected={day === value}
            onPress={() => onChange(day)}
            onLayout={event => onItemLayout(day, event)}
          />
        ))}
      </HScroller>
    </View>
  )
}

type DayTabProps = {
  day: ScheduleDay
  isToday: boolean
  selected: boolean
  onPress: () => void
  onLayout: (event: LayoutChangeEvent) => void
}

function DayTab({ day, isToday, selected, onPress, onLayout }: DayTabProps) {
  const { colors } = useTheme().theme
  const date = parseDayKey(day)
  const color = selected ? 'text' : 'textSecondary'
  return (
    <Pressable
      role="tab"
      aria-selected={selected}
      // The Tab key reaches only the selected day. Arrow keys move to the others.
      tabIndex={selected ? 0 : -1}
      aria-label={formatDate(date, 'longDay')}
      onPress={onPress}
      onLayout={onLayout}
      style={{
        minWidth: 62,
        alignItems: 'center',
        paddingVertical: spacing.sm,
        paddingHorizontal: spacing.sm,
        borderBottomWidth: 2,
        borderColor: selected ? colors.primary : 'transparent',
      }}
    >
      <Text variant="label" color={color} style={{ fontSize: 11 }}>
        {isToday ? 'TODAY' : formatDate(date, 'weekday').toUpperCase()}
      </Text>
      <Text variant="bodyMedium" color={color}>
        {formatDate(date, 'date')}
      </Text>
    </Pressable>
  )
}
