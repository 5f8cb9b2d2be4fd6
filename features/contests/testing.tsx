import { useLocationStore } from '@quorvex/exchange/location'
import { ConfirmProvider } from '@quorvex/frame'
import { Button, Text, ThemeProvider } from '@quorvex/ui'
import { QueryClient, QueryClientProvider } from '@tanstack/react-query'
import { act, fireEvent, screen } from '@testing-library/react-native'
import type { ReactNode } from 'react'
import { PlayFooterProvider, useShownFooter } from './frame/PlayFooter'

const client = new QueryClient({ defaultOptions: { queries: { retry: false } } })
// What it keeps for a while would hold up the end of the tests.
afterEach(() => client.clear())

// Where real money may be spent.
const coords = { latitude: 39.74, longitude: -104.99 }
beforeEach(() => useLocationStore.setState({ status: 'allowed', coords, checkedAt: Date.now() }))

/** What a contest's page puts around the game: questions to the player, and the next thing to do. */
export function ContestPage({ children }: { children: ReactNode }) {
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
  const { caption, primary, secondary } = useShownFooter() ?? {}
  return (
    <>
      <Text>{caption}</Text>
      {primary && <Button {...primary} />}
      {secondary && <Button {...secondary} />}
    </>
  )
}

/** Presses what has this test id or says this, and lets the app do what follows at once. */
export async function press(control: string) {
  // A question lies above the button that asked it.
  const pressed = screen.queryByTestId(control) ?? screen.getAllByText(control).at(-1)
  await act(async () => void (pressed && fireEvent.press(pressed)))
}
