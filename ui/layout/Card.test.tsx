/*
 * Renders a card with a route, presses it, then renders it again with a handler as well, to check
 * which of the two a press triggers. The router is mocked, so nothing navigates.
 */
import { render, screen, userEvent } from '@testing-library/react-native'
import { router } from 'expo-router'
import { Text } from 'react-native'
import { ThemeProvider } from '../theme/ThemeProvider'
import { Card } from './Card'

jest.mock('expo-router', () => ({ router: { push: jest.fn() } }))

test('a press on a card opens its route, unless the card has an onPress handler', async () => {
  const card = <Text>Ada Quill</Text>
  const view = render(<Card href="/player/7">{card}</Card>, { wrapper: ThemeProvider })
  await userEvent.press(screen.getByRole('link'))
  expect(router.push).toHaveBeenCalledWith('/player/7')

  // The first press is still recorded in the mock. Without clearing it, the last assertion would
  // fail.
  jest.mocked(router.push).mockClear()
  const openPreview = jest.fn()
  view.rerender(
    <Card href="/player/7" onPress={openPreview}>
      {card}
    </Card>,
  )
  await userEvent.press(screen.getByRole('link'))
  expect(openPreview).toHaveBeenCalledTimes(1)
  expect(router.push).not.toHaveBeenCalled()
})
