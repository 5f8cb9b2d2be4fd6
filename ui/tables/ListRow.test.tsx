/*
 * Checks which presses reach a row's handler: a button in the row keeps its press to itself, the
 * rest of the row still responds, and a disabled row ignores presses.
 */
import { render, screen, userEvent } from '@testing-library/react-native'
import { Button } from '../controls/Button'
import { ThemeProvider } from '../theme/ThemeProvider'
import { ListRow } from './ListRow'

test('a press on a button in a row doesn’t press the row', async () => {
  const openPlayer = jest.fn()
  const follow = jest.fn()
  render(
    <ListRow
      title="Ada Quill"
      onPress={openPlayer}
      trailing={<Button title="Follow" onPress={follow} />}
    />,
    { wrapper: ThemeProvider },
  )

  await userEvent.press(screen.getByText('Follow'))
  expect(follow).toHaveBeenCalledTimes(1)
  expect(openPlayer).not.toHaveBeenCalled()

  await userEvent.press(screen.getByText('Ada Quill'))
  // The count covers both presses, so 1 means that only the press on the title reached the row.
  expect(openPlayer).toHaveBeenCalledTimes(1)
})

test('a disabled row ignores presses', async () => {
  const openPlayer = jest.fn()
  render(<ListRow title="Ada Quill" disabled onPress={openPlayer} />, { wrapper: ThemeProvider })
  await userEvent.press(screen.getByText('Ada Quill'))
  expect(openPlayer).not.toHaveBeenCalled()
})
