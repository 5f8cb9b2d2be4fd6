import type { MarketType } from '@quorvex/api'
import type { Pass, PayButton } from '@quorvex/exchange/gate'
import { ConfirmProvider } from '@quorvex/frame'
import { Button, Text, ThemeProvider } from '@quorvex/ui'
import { QueryClient, QueryClientProvider } from '@tanstack/react-query'
import { act, fireEvent, screen } from '@testing-library/react-native'
import type { ComponentProps, ReactNode } from 'react'
import { PlayFooterProvider, usePlayFooter } from './frame/PlayFooter'

const client = new QueryClient({ defaultOptions: { queries: { retry: false } } })
// What it keeps for a while would hold up the end of the tests.
afterEach(() => client.clear())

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
  const { caption, primary, secondary } = usePlayFooter() ?? {}
  return (
    <>
      <Text>{caption}</Text>
      {primary && <Button {...primary} />}
      {secondary && <Button {...secondary} />}
    </>
  )
}

type Gate = {
  amount: number
  marketType?: MarketType
  commitLabel: string
  disabled?: boolean
  loading?: boolean
  onCommit: (pass: Pass) => void
  testID?: string
}

const PROMO = { paidFrom: 'promo' } as Pass

/** In the place of the gate before money: it lets everybody pass, and says what it was asked for. */
export function OpenGate({ amount, marketType, commitLabel, onCommit, ...button }: Gate) {
  const title = `${commitLabel}, for ${amount}${marketType === 'FREE' ? ' in coins' : ''}`
  return <Button title={title} onPress={() => onCommit(PROMO)} {...button} />
}

export function OpenPayButton({ onPay, ...button }: ComponentProps<typeof PayButton>) {
  return <Button {...button} onPress={() => onPay(PROMO)} />
}

/** Presses what has this test id or says this, and lets the app do what follows at once. */
export async function press(control: string) {
  // A question lies above the button that asked it.
  const pressed = screen.queryByTestId(control) ?? screen.getAllByText(control).at(-1)
  await act(async () => void (pressed && fireEvent.press(pressed)))
}
