/*
 * Draws the score of a game as a table built from columns: names first, then one column per
 * period, then the totals. Rows line up because each column has three cells in the same order
 * (heading, away, home) and the same text style.
 */
import type { PeriodScore } from '@quorvex/exchange/schedule'
import { HScroller, Text, VStack } from '@quorvex/ui'

type LineScoreProps = {
  periods: PeriodScore[]
  away: string | undefined
  home: string | undefined
}

/** A non-breaking space, because an empty text would have no height. */
const EMPTY_CELL = '\u00a0'

/** The score of each period, and the total. */
export function LineScore({ periods, away, home }: LineScoreProps) {
  // Without periods there would be nothing but names and zeros.
  if (periods.length === 0) return null
  // Summed from the periods shown, so the total matches them: 3, 0 and 2 give 5.
  const total = (side: 'away' | 'home') => periods.reduce((sum, period) => sum + period[side], 0)
  return (
    <HScroller contentStyle={{ flexGrow: 1, justifyContent: 'center' }}>
      <Column cells={[EMPTY_CELL, abbreviate(away), abbreviate(home)]} />
      {periods.map(({ period, away, home, active }) => (
        <Column key={period} cells={[period, away, home]} isActive={active} />
      ))}
      <Column cells={['R', total('away'), total('home')]} isActive />
    </HScroller>
  )
}

type ColumnProps = { cells: (string | number)[]; isActive?: boolean }

/**
 * Cells never change places within a column, so the row number can serve as key.
 */
function Column({ cells, isActive = false }: ColumnProps) {
  return (
    <VStack gap="xs" align="center" style={{ minWidth: 32 }}>
      {cells.map((cell, row) => (
        <Text key={row} variant="numSm" color={isActive ? 'text' : 'textSecondary'} bold={isActive}>
          {cell}
        </Text>
      ))}
    </VStack>
  )
}

/**
 * The default covers a missing name, which gives an empty text. "Harbor Kites" becomes "HAR", and
 * shorter names stay whole.
 */
function abbreviate(name = ''): string {
  return name.slice(0, 3).toUpperCase()
}
