import { useLocationStore } from '@quorvex/exchange/location'
import { ConfirmProvider } from '@quorvex/frame'
import { Button, Text, ThemeProvider } from '@quorvex/ui'
import { QueryClient, QueryClientProvider } from '@tanstack/react-query'
import { act, fireEvent, screen } from '@testing-library/react-native'
import type { ReactNode } from 'react'
import { PlayFooterProvider, useCurrentFooter } from './frame/PlayFooter'

const client = new QueryClient({ defaultOptions: { queries: { retry: false } } })
// Cached queries have timers that would delay the end of the test run.
afterEach(() => client.clear())

// A location where real money is allowed.
const coords = { latitude: 39.74, longitude: -104.99 }
beforeEach(() => useLocationStore.setState({ status: 'allowed', coords, checkedAt: Date.now() }))

/** Test wrapper with the providers and the footer of a contest's page. */
export function ContestPageWrapper({ children }: { children: ReactNode }) {
  return (
    <QueryClientProvider client={client}>
      <ThemeProvider>
        <ConfirmProvider>
          <PlayFooterProvider>
            {children}
            <Footer />
          </PlayFooterProvider>
        </ConfirmProvider>
      </ThemeProvider>
    </QueryClientProvider>
  )
}

function Footer() {
  const { caption, primary, secondary } = useCurrentFooter() ?? {}
  return (
    <>
      <Text>{caption}</Text>
      {primary && <Button {...primary} />}
      {secondary && <Button {...secondary} />}
    </>
  )
}

/** Presses the control with this test id or text, and waits for the updates that follow. */
export async function press(control: string) {
  // A dialog can have the same text as the button that opened it. The dialog comes last.
  const pressed = screen.queryByTestId(control) ?? screen.getAllByText(control).at(-1)
  await act(async () => void (pressed && fireEvent.press(pressed)))
}
