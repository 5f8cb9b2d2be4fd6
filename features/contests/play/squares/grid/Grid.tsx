/*
 * Draws a ten-by-ten board with a gutter of row digits on the left and a scrollable area holding
 * the column digits and cells. The measured width sets the cell size, and that size decides
 * whether the area scrolls. On each render the squares are indexed by position, cellOf turns each
 * one found into plain content, and GridCell draws it. A press travels back as an id, which is
 * looked up in the current board before onTap receives the square.
 */
import type { Square } from '@quorvex/api'
import { Card, Crest, HStack, Icon, Text } from '@quorvex/ui'
import { useLayoutEffect, useRef, useState } from 'react'
import { ScrollView, View } from 'react-native'
import { type Board, idOf, type Team } from '../board'
import { cellOf, type GridState, positionOf } from './cells'
import { CELL_MARGIN, GridCell } from './GridCell'

const GUTTER = 30
const INDEXES = Array.from({ length: 10 }, (_, index) => index)
const MIN_CELL_SIZE = 48
const MAX_CELL_SIZE = 56
/**
 * The width at which cells reach their largest size: 30 + 10 * (56 + 8) = 670. Anything wider
 * would just leave empty space beside the cells.
 */
const MAX_GRID_WIDTH = GUTTER + 10 * (MAX_CELL_SIZE + 2 * CELL_MARGIN)

/**
 * Returns the side length of a cell in a grid of this width. A width of 0 means
 * that it hasn't been measured yet.
 */
export function cellSize(width: number): number {
  // Until onLayout reports a width, the cells are drawn at full size.
  if (width === 0) return MAX_CELL_SIZE
  // The margin is taken off both sides of a cell. A width of 600 gives 57 - 8 = 49. A width of 390
  // gives 36 - 8 = 28, which is raised to 48, so the grid has to scroll.
  const side = Math.floor((width - GUTTER) / 10) - 2 * CELL_MARGIN
  return Math.min(MAX_CELL_SIZE, Math.max(MIN_CELL_SIZE, side))
}

/** The home team's digits label the columns, the away team's digits the rows. */
export function Grid({ onTap, ...state }: GridState & { onTap: (square: Square) => void }) {
  const { board } = state
  const [width, setWidth] = useState(0)
  const size = cellSize(width)
  const pitch = size + 2 * CELL_MARGIN
  // The row digits stay outside the scrolling area, so the gutter doesn't count as room for cells.
  // At 390 the cells need 560 and have 360, so it scrolls. At 600 they need 570 and have exactly
  // that, so it doesn't.
  const scrolls = width > 0 && 10 * pitch > width - GUTTER
  // GridCell compares this function by identity. Passing a new one on each render would defeat its
  // memo and redraw all the cells.
  const tap = useStableCallback((id: string) => {
    const square = board.byId.get(id)
    if (square) onTap(square)
  })
  // Keyed by "column row". A square that lacks a coordinate gets a key that no lookup below
  // produces, so it isn't drawn. If two squares share a position, the later one wins.
  const placed = new Map<string, Square>()
  for (const square of board.squares) {
    const { column, row } = positionOf(board, square)
    placed.set(`${column} ${row}`, square)
  }

  return (
    <Card gap="md" padding="md">
      <HStack gap="lg">
        <AxisTag team={board.home} direction="across" />
        <AxisTag team={board.away} direction="down" />
      </HStack>
      <Text variant="caption" color="textSecondary">
        {captionOf(board)}
      </Text>
      <HStack
        gap="none"
        onLayout={({ nativeEvent }) => setWidth(nativeEvent.layout.width)}
        style={{ width: '100%', maxWidth: MAX_GRID_WIDTH, alignSelf: 'center' }}
      >
        <View style={{ width: GUTTER }}>
          <View style={{ height: GUTTER }} />
          {INDEXES.map(row => (
            <Digit key={row} digit={row} isKnown={board.hasDigits} width={GUTTER} height={pitch} />
          ))}
        </View>
        <ScrollView
          horizontal
          scrollEnabled={scrolls}
          showsHorizontalScrollIndicator={false}
          contentContainerStyle={{ minWidth: '100%' }}
        >
          <View>
            <View style={{ flexDirection: 'row' }}>
              {INDEXES.map(column => (
                <Digit
                  key={column}
                  digit={column}
                  isKnown={board.hasDigits}
                  width={pitch}
                  height={GUTTER}
                />
              ))}
            </View>
            {INDEXES.map(row => (
              <View key={row} style={{ flexDirection: 'row' }}>
                {INDEXES.map(column => {
                  const square = placed.get(`${column} ${row}`)
                  // The blank has the full pitch, margins included, so that the cells after it
                  // stay under their column digits.
                  if (!square) return <View key={column} style={{ width: pitch, height: pitch }} />
                  const cell = cellOf(state, square, column, row)
                  return <GridCell key={idOf(square)} cell={cell} size={size} onTap={tap} />
                })}
              </View>
            ))}
          </View>
        </ScrollView>
      </HStack>
    </Card>
  )
}

function captionOf({ hasDigits, isSealed, isOpen }: Board): string {
  if (!hasDigits) return 'Digits are drawn when the auction closes on this board.'
  return isSealed && isOpen
    ? 'Axes are the last digit of each score. Bids stay sealed until the auction closes.'
    : 'Axes are the last digit of each score.'
}

type DigitProps = { digit: number; isKnown: boolean; width: number; height: number }

/**
 * The fixed width and height keep each digit in line with its column or row, whether it shows a
 * number or "?".
 */
function Digit({ digit, isKnown, width, height }: DigitProps) {
  return (
    <View style={{ width, height, alignItems: 'center', justifyContent: 'center' }}>
      <Text variant="num" color="textSecondary" maxFontSizeMultiplier={1.3}>
        {isKnown ? digit : '?'}
      </Text>
    </View>
  )
}

function AxisTag({ team, direction }: { team: Team; direction: 'across' | 'down' }) {
  return (
    <HStack gap="xs">
      <Crest name={team.name} image={team.image} size={20} />
      <Text variant="bodyMedium">{team.abbr}</Text>
      <Icon
        name={direction === 'across' ? 'arrow-right' : 'arrow-down'}
        size={16}
        color="textSecondary"
      />
      <Text variant="caption" color="textSecondary">
        {direction}
      </Text>
    </HStack>
  )
}

/**
 * Returns a function that stays the same but always calls the latest callback, so that cells don't re-render.
 */
function useStableCallback(latest: (id: string) => void): (id: string) => void {
  const current = useRef(latest)
  // Without a dependency list this runs after every commit and before the screen is painted, so a
  // press finds the callback of the render that is on screen.
  useLayoutEffect(() => {
    current.current = latest
  })
  // The initializer runs once per mount, which fixes the function's identity. It reads the ref
  // when it is called, not when it is created.
  const [steady] = useState(() => (id: string) => current.current(id))
  return steady
}
