/*
 * Checks that a table with more rows than its default limit starts with 25 of them in both
 * layouts, and shows the rest after one press. The mocked window width selects the layout.
 */
import { render, screen, userEvent } from '@testing-library/react-native'
import { Dimensions, Text } from 'react-native'
import { ThemeProvider } from '../theme/ThemeProvider'
import { Table } from './Table'

const PHONE = 390
const DESKTOP = 1280

test.each([
  ['cards on a phone', PHONE],
  ['rows on a desktop', DESKTOP],
])('a long table shows 25 %s until "Show all" is pressed', async (_promise, width) => {
  jest.spyOn(Dimensions, 'get').mockReturnValue({ width, height: 900, scale: 1, fontScale: 1 })
  const months = Array.from({ length: 30 }, (_, index) => `Month ${index + 1}`)
  const cell = (month: string) => <Text>{month}</Text>
  render(
    <Table
      rows={months}
      keyExtractor={month => month}
      columns={[{ key: 'month', label: 'When', render: cell }]}
      renderCard={cell}
    />,
    { wrapper: ThemeProvider },
  )
  expect(screen.getAllByText(/^Month/)).toHaveLength(25)
  // Cards have no header, so the column label tells which layout was rendered.
  expect(screen.queryByText('When') !== null).toBe(width === DESKTOP)

  await userEvent.press(screen.getByText('Show all 30'))
  expect(screen.getAllByText(/^Month/)).toHaveLength(30)
  // With all rows visible, there is nothing left to show and the link goes away.
  expect(screen.queryByText(/^Show all/)).toBeNull()
})
