import { useTheme } from '@quorvex/ui'
import { KeyboardProvider, ThemeProvider, ToastContainer } from '@quorvex/wallet/kit'
import type { ReactNode } from 'react'

/** What the wallet's own components need around them. */
export function WalletChrome({ children }: { children: ReactNode }) {
  const { isDark } = useTheme()
  return (
    <ThemeProvider initialMode={isDark ? 'dark' : 'light'}>
      <KeyboardProvider>{children}</KeyboardProvider>
      <ToastContainer />
    </ThemeProvider>
  )
}
