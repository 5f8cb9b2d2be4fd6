/*
 * Runs the walkthrough with real providers and a failing backend, to check two paths: accepting
 * the terms again after an error, and leaving before a PIN is set. Most of the API module stays
 * real, and the calls used here are replaced one by one.
 */
import { type CurrentPlayer, WalletApi } from '@quorvex/api'
import { ThemeProvider as AppThemeProvider } from '@quorvex/ui'
import { WalletProvider } from '@quorvex/wallet/core'
import { ThemeProvider } from '@quorvex/wallet/kit'
import { QueryClient, QueryClientProvider } from '@tanstack/react-query'
import { act, render, screen, userEvent } from '@testing-library/react-native'
import { WalletWalkthrough } from './WalletWalkthrough'

jest.mock('@quorvex/api', () => ({
  ...jest.requireActual('@quorvex/api'),
  getPlayerBalance: () => Promise.reject(new Error('down')),
  getMyAddresses: () => Promise.reject(new Error('down')),
}))

// Reports a signed-in session, so that the wallet code does not wait for one.
jest.mock('@quorvex/frame/session', () => ({
  useApi: () => ({ ready: true, authenticated: true }),
}))

/**
 * Without retries, a failed query settles at once. The infinite `gcTime` avoids a clean-up timer
 * that could keep Jest running after the test.
 */
const queryClient = new QueryClient({
  defaultOptions: { queries: { retry: false, gcTime: Number.POSITIVE_INFINITY } },
})
const press = (name: string) => userEvent.press(screen.getByRole('button', { name }))

test('players can accept the terms again after a failure, and must confirm that they leave before setting a PIN', async () => {
  // The walkthrough has to work even though none of these can load.
  for (const name of ['getWalletSettings', 'getMyAccounts', 'getMyDepositLimit'] as const) {
    jest.spyOn(WalletApi, name).mockRejectedValue(new Error('down'))
  }
  // Fails once and then succeeds, which gives the two presses below different results.
  jest
    .spyOn(WalletApi, 'agreeToTerms')
    .mockRejectedValueOnce(new Error('Not just now.'))
    .mockResolvedValue({ wallet_settings: { agreed_to_terms: true } })
  const onComplete = jest.fn()
  render(
    <AppThemeProvider>
      <ThemeProvider>
        <QueryClientProvider client={queryClient}>
          <WalletProvider player={{} as CurrentPlayer}>
            <WalletWalkthrough onComplete={onComplete} />
          </WalletProvider>
        </QueryClientProvider>
      </ThemeProvider>
    </AppThemeProvider>,
  )
  // The accept button is disabled until the box is ticked. The tick must survive the failure,
  // because the test does not tick it again.
  await userEvent.press(screen.getByRole('checkbox'))
  await press('Accept & Continue')
  expect(await screen.findByText('Not just now.')).toBeOnTheScreen()
  // Repeated presses are ignored for a moment, until the player can see the error.
  await act(() => new Promise(resolve => setTimeout(resolve, 300)))
  await press('Accept & Continue')
  expect(await screen.findByText('Create PIN')).toBeOnTheScreen()

  // No PIN is set yet, so the close button must ask first and not call `onComplete`.
  await press('Leave the set-up')
  expect(screen.getByText('Exit Wallet Setup?')).toBeOnTheScreen()
  expect(onComplete).not.toHaveBeenCalled()
})
