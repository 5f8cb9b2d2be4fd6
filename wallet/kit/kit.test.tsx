/*
 * Checks the kit's text, view, button and toasts through what they render: flattened styles for
 * looks, and accessible names for behaviour. The expected sizes come from the theme's scales, so
 * changing those means changing the numbers here. Toasts are raised through an imported object
 * rather than a hook, and they reach the screen only through a mounted ToastContainer.
 */
import { ThemeProvider as AppTheme, registerNativeOverlay, ToastProvider } from '@quorvex/ui'
import { act, render, screen, userEvent } from '@testing-library/react-native'
import { StyleSheet } from 'react-native'
import { Button, darkTheme, Text, ThemeProvider, ToastContainer, toast, View } from './index'

function renderInKit(content: React.ReactElement) {
  return render(<ThemeProvider initialMode="dark">{content}</ThemeProvider>)
}

test('the line height of a text follows its font size, unless its style sets one', () => {
  renderInKit(
    <>
      <Text>plain</Text>
      <Text style={{ fontSize: 20 }}>large</Text>
      <Text style={[{ fontSize: 20 }, { lineHeight: 22 }]}>tight</Text>
    </>,
  )
  const look = (text: string) => StyleSheet.flatten(screen.getByText(text).props.style)
  // 21 is 1.5 times the theme's md font size of 14, and 30 below is 1.5 times 20.
  expect(look('plain')).toMatchObject({ lineHeight: 21, color: darkTheme.colors.text.primary })
  expect(look('large')).toMatchObject({ lineHeight: 30 })
  expect(look('tight')).toMatchObject({ lineHeight: 22 })
})

test('a card has a shadow, and a corner radius that can be overridden', () => {
  renderInKit(<View testID="card" variant="card" padding="md" rounded="sm" />)
  // Padding md is 16 and radius sm is 4 in the theme, while elevation 4 belongs to the md shadow.
  expect(StyleSheet.flatten(screen.getByTestId('card').props.style)).toMatchObject({
    elevation: 4,
    padding: 16,
    borderRadius: 4,
  })
})

test('a loading button ignores presses', async () => {
  const press = jest.fn()
  renderInKit(
    <Button loading onPress={press}>
      Save
    </Button>,
  )
  await userEvent.press(screen.getByRole('button'))
  expect(press).not.toHaveBeenCalled()
})

test('each toast disappears after its own duration, or when it is tapped', async () => {
  jest.useFakeTimers()
  // The simulated user waits on timers, so it has to advance the fake ones itself, or a press
  // would never finish.
  const user = userEvent.setup({ advanceTimers: jest.advanceTimersByTime, delay: 0 })
  // Raised before a container is mounted, so it must not turn up later.
  toast.success('Lost, for nobody shows it')
  renderInKit(<ToastContainer />)
  act(() => {
    toast.error('Refused')
    toast.show({ description: 'Saved', duration: 0 })
    toast.info('Tapped', 'Note')
  })
  expect(screen.queryByText(/Lost/)).toBeNull()
  await user.press(screen.getByRole('button', { name: 'Note. Tapped. Dismiss' }))
  expect(screen.queryByText('Tapped')).toBeNull()

  // After 3 seconds the toast with duration 0 must be gone while the error is still there; the
  // error must go within one more second.
  act(() => jest.advanceTimersByTime(3_000))
  expect(screen.queryByText('Saved')).toBeNull()
  expect(screen.getByText('Refused')).toBeOnTheScreen()
  act(() => jest.advanceTimersByTime(1_000))
  expect(screen.queryByText('Refused')).toBeNull()
})

test('a toast stays visible when a sheet opens after it', () => {
  render(
    <AppTheme>
      <ToastProvider>
        <ThemeProvider initialMode="dark">
          <ToastContainer />
        </ThemeProvider>
      </ToastProvider>
    </AppTheme>,
  )
  act(() => toast.success('Address saved'))
  expect(screen.getByRole('button', { name: 'Address saved. Dismiss' })).toBeOnTheScreen()
  act(() => void registerNativeOverlay())
  // With the overlay registered, the button's name no longer includes the message, so the text is
  // looked up separately.
  expect(screen.getByRole('button', { name: 'Dismiss' })).toBeOnTheScreen()
  expect(screen.getByText('Address saved')).toBeOnTheScreen()
})
