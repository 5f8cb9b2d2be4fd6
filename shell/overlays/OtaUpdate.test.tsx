/*
 * Renders `OtaUpdate` beside a text field, with a required update mocked as already pending, and
 * looks for its title after focus, after blur and after five seconds of fake time.
 */
import { Field, ThemeProvider } from '@quorvex/ui'
import { act, fireEvent, render, screen } from '@testing-library/react-native'
import { SafeAreaProvider } from 'react-native-safe-area-context'
import { OtaUpdate } from './OtaUpdate'

jest.mock('@quorvex/platform/updates', () => ({
  updates: {
    isEnabled: true,
    // There is no `expoClient` in this manifest, so `updateTerms` reads the requirement from
    // `extra` itself.
    check: async () => ({ extra: { otaRequired: true } }),
    fetch: async () => undefined,
  },
  useUpdateIsPending: () => true,
}))

beforeEach(() => {
  jest.useFakeTimers()
})

test('a required update waits until the player has stopped typing', async () => {
  render(
    <SafeAreaProvider>
      <ThemeProvider>
        <Field label="Message" />
        <OtaUpdate busy={false} />
      </ThemeProvider>
    </SafeAreaProvider>,
  )
  const message = screen.getByLabelText('Message')
  fireEvent(message, 'focus')
  // Lets the promises of the mocked check settle and their result render. Fake timers don't hold
  // promises back.
  await act(async () => undefined)
  expect(screen.queryByText('Update ready')).toBeNull()

  fireEvent(message, 'blur')
  expect(screen.queryByText('Update ready')).toBeNull()
  act(() => jest.advanceTimersByTime(5_000))
  expect(screen.getByText('Update ready')).toBeTruthy()
})
