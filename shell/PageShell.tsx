import { ErrorBoundary, ShellSlot } from '@quorvex/frame'
import { useTheme } from '@quorvex/ui'
import type { ReactNode } from 'react'
import { View } from 'react-native'
import { AppBar } from './bars/AppBar'
import { Sidebar } from './bars/Sidebar'

type PageShellProps = {
  children: ReactNode
  /** A column beside the page, only on desktops. */
  rail?: ReactNode
}

/** The bars around every page: the app bar on phones, and the sidebar on desktops. */
export function PageShell({ children, rail }: PageShellProps) {
  const { colors } = useTheme().theme
  return (
    <View style={{ flex: 1, flexDirection: 'row', backgroundColor: colors.background }}>
      <ShellSlot shell="desktop">
        <ErrorBoundary>
          <Sidebar />
        </ErrorBoundary>
      </ShellSlot>
      <View style={{ flex: 1, minWidth: 0 }}>
        <ErrorBoundary>
          <AppBar />
        </ErrorBoundary>
        {children}
      </View>
      <ShellSlot shell="desktop">
        <ErrorBoundary>{rail}</ErrorBoundary>
      </ShellSlot>
    </View>
  )
}
