/*
 * Shows one month of settled positions as a calendar with results, and the rows of a day once it
 * is picked. The active unit and the month determine what useMonthHistory loads, and groupByDay
 * turns its rows into the days that the other parts draw. Only the key of the picked day is
 * stored, and a change of month or unit clears it. A single FlatList scrolls the page: on phones
 * the day's rows are its items, while wider windows have everything in its header, with the rows
 * as a table.
 */
import { useActiveUnit } from '@quorvex/exchange/books'
import { currencyOf } from '@quorvex/exchange/money'
import { useScrollBottomPadding } from '@quorvex/exchange/slip'
import { SignInFirst, SubpageHeader } from '@quorvex/frame'
import { useSettingsQuery } from '@quorvex/frame/player'
import { usePullToRefresh } from '@quorvex/frame/queries'
import { serviceTime } from '@quorvex/platform/serviceTime'
import { ContentContainer, HStack, spacing, useBreakpoint, VStack } from '@quorvex/ui'
import { useState } from 'react'
import { FlatList, RefreshControl } from 'react-native'
import { DayHeader, MonthResults, PickADay } from './MonthResults'
import { startOfMonth } from './months'
import { PnlCalendar } from './PnlCalendar'
import { SettledCard, SettledTable } from './SettledRows'
import { groupByDay } from './settled'
import { useMonthHistory } from './useMonthHistory'
import { useRowNames } from './useRowNames'

/** Shows month by month how the player's positions have settled, for the active balance. */
export function PortfolioHistoryScreen() {
  return (
    <SignInFirst
      icon="clock"
      title="Your trading history"
      description="Sign in to see how your trades have settled."
    >
      <History />
    </SignInFirst>
  )
}

/** Wide enough for three figures in a row. */
const RESULTS_STYLE = { flexBasis: 336, flexGrow: 1, minWidth: 0 }

function History() {
  const { isMobile, isTablet } = useBreakpoint()
  const marketType = useActiveUnit()
  const currency = currencyOf(marketType)
  const [month, setMonth] = useState(() => startOfMonth(serviceTime()))
  const [selected, setSelected] = useState<string>()
  const [selectedIn, setSelectedIn] = useState(marketType)
  // Clears the picked day when the active unit changes. Setting state while rendering makes React
  // render again before it shows anything, whereas an effect would first show the old day with the
  // new unit. Setting selectedIn ends the repetition.
  if (selectedIn !== marketType) {
    setSelectedIn(marketType)
    setSelected(undefined)
  }

  const monthHistory = useMonthHistory(marketType, month)
  // The settings determine the active balance, and so which history to load.
  const settings = useSettingsQuery()
  // Without settings the history counts as failed, and pulling to refresh loads the settings
  // again, not the history. A failed refetch doesn't matter here, because isLoadingError is true
  // only if no settings were ever loaded.
  const history = settings.isLoadingError
    ? { rows: [], status: 'failed' as const, refetch: settings.refetch }
    : monthHistory
  const paddingBottom = useScrollBottomPadding()
  const refresh = usePullToRefresh(history.refetch)
  const namesOf = useRowNames(history.rows)
  // Empty while the month is loading or has failed, so no day can be open then.
  const days = history.status === 'loaded' ? groupByDay(history.rows) : []
  // Looked up on each render, so that an open day shows refetched rows, and closes if it is no
  // longer among the days.
  const day = days.find(({ key }) => key === selected)

  // If the key were kept, coming back to this month would open the day again.
  const showMonth = (next: Date) => {
    setMonth(next)
    setSelected(undefined)
  }
  // The calendar shrinks and not the results, because an open order ticket may leave little space.
  const calendarStyle = { flexBasis: isTablet ? 340 : 380, flexShrink: 1 }
  // Picking the open day again closes it. The hint to pick a day appears only if the month has
  // days and none is open.
  const calendar = (
    <VStack gap="lg" style={!isMobile && calendarStyle}>
      <PnlCalendar
        days={days}
        month={month}
        onMonthChange={showMonth}
        selected={selected}
        onSelect={key => setSelected(key === selected ? undefined : key)}
        currency={currency}
        status={history.status}
      />
      {days.length > 0 && !day && <PickADay />}
    </VStack>
  )
  // Gets all days as well as the open one, and changes the month through the same function as the
  // calendar, so that the picked day is cleared either way.
  const results = (
    <MonthResults
      history={history}
      month={month}
      days={days}
      day={day}
      currency={currency}
      onMonthChange={showMonth}
    />
  )

  // Comes last in the list's header on phones, directly above the rows of the day.
  const dayHeader = day && <DayHeader day={day} onLeave={() => setSelected(undefined)} />

  return (
    <FlatList
      // On phones the rows are items of the list, because a busy day has hundreds.
      data={isMobile ? day?.rows : undefined}
      keyExtractor={({ entry }) => entry.order_context_hash}
      renderItem={({ item }) => (
        <ContentContainer style={{ paddingTop: spacing.md }}>
          <SettledCard row={item} names={namesOf(item)} currency={currency} />
        </ContentContainer>
      )}
      refreshControl={<RefreshControl {...refresh} />}
      contentContainerStyle={{ paddingBottom }}
      ListHeaderComponent={
        <ContentContainer width="board">
          <SubpageHeader title="Trading history" home="/portfolio" />
          {isMobile ? (
            <VStack gap="lg">
              {calendar}
              {results}
              {dayHeader}
            </VStack>
          ) : (
            <HStack gap="xl" align="flex-start">
              {calendar}
              <VStack gap="lg" style={RESULTS_STYLE}>
                {results}
                {dayHeader}
                {day && <SettledTable day={day} namesOf={namesOf} currency={currency} />}
              </VStack>
            </HStack>
          )}
        </ContentContainer>
      }
    />
  )
}
