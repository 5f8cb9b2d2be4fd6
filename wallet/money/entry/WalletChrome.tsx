import { useTheme } from '@quorvex/ui'
import { KeyboardProvider, ThemeProvider, ToastContainer } from '@quorvex/wallet/kit'
import type { ReactNode } from 'react'

/** Provides the theme, the keyboard and the toasts that the components of `wallet/kit` need. */
export function WalletChrome({ children }: { children: ReactNode }) {
  const { isDark } = useTheme()
  return (
    <ThemeProvider initialMode={isDark ? 'dark' : 'light'}>
      <KeyboardProvider>{children}</KeyboardProvider>
      <ToastContainer />
    </ThemeProvider>
  )
}
