import { fireEvent, render, screen } from '@testing-library/react-native'
import { StyleSheet, Text } from 'react-native'
import { Grid } from './Grid'

test.each([
  ['one column before it is measured', 0, {}, 1],
  ['one column when two would be too narrow', 600, {}, 1],
  ['two columns from the first width that holds both and their gap', 696, {}, 2],
  ['three columns', 1080, {}, 3],
  ['no more columns than asked for', 2000, { maxColumns: 2 }, 2],
])('draws %s', (_promise, width, props, columns) => {
  render(
    <Grid testID="grid" {...props}>
      {false}
      <Text testID="cell">Ada</Text>
      {null}
    </Grid>,
  )
  const grid = screen.getByTestId('grid')
  fireEvent(grid, 'layout', { nativeEvent: { layout: { width } } })

  expect(grid.children).toHaveLength(1)
  const cellWidth = StyleSheet.flatten(screen.getByTestId('cell').parent?.parent?.props.style).width
  if (columns === 1) return expect(cellWidth).toBe('100%')
  const rowWidth = columns * cellWidth + (columns - 1) * 16
  expect(rowWidth).toBeLessThan(width)
  expect(rowWidth).toBeGreaterThan(width - 1)
})
