/*
 * Gives the grid a width through a fake layout event, because no real layout happens in the test,
 * and derives the number of columns from the width of a cell.
 */
import { fireEvent, render, screen } from '@testing-library/react-native'
import { StyleSheet, Text } from 'react-native'
import { Grid } from './Grid'

// With a minimum of 340 and a gap of 16, 696 is exactly 2 × 340 + 16. At 2000, five columns would
// fit, but `maxColumns` allows two.
test.each([
  ['one column before it is measured', 0, {}, 1],
  ['one column if two would be too narrow', 600, {}, 1],
  ['two columns if they and their gap just fit', 696, {}, 2],
  ['three columns if they fit', 1080, {}, 3],
  ['no more columns than maxColumns', 2000, { maxColumns: 2 }, 2],
])('a grid has %s', (_promise, width, props, columns) => {
  render(
    <Grid testID="grid" {...props}>
      {false}
      <Text testID="cell">Ada</Text>
      {null}
    </Grid>,
  )
  const grid = screen.getByTestId('grid')
  fireEvent(grid, 'layout', { nativeEvent: { layout: { width } } })

  // `false` and `null` must not take up cells.
  expect(grid.children).toHaveLength(1)
  const cellWidth = StyleSheet.flatten(screen.getByTestId('cell').parent?.parent?.props.style).width
  if (columns === 1) return expect(cellWidth).toBe('100%')
  const rowWidth = columns * cellWidth + (columns - 1) * 16
  expect(rowWidth).toBeLessThan(width)
  expect(rowWidth).toBeGreaterThan(width - 1)
})
