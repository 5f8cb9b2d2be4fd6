import { ShellSlot } from '@quorvex/frame'
import { useTheme } from '@quorvex/ui'
import type { ReactNode } from 'react'
import { View } from 'react-native'
import { AppBar } from './bars/AppBar'
import { Sidebar } from './bars/Sidebar'

/** The shell around screens that live outside the tabs. */
export function PageShell({ children }: { children: ReactNode }) {
  const { colors } = useTheme().theme
  return (
    <View style={{ flex: 1, flexDirection: 'row', backgroundColor: colors.background }}>
      <ShellSlot shell="desktop">
        <Sidebar />
      </ShellSlot>
      <View style={{ flex: 1, minWidth: 0 }}>
        <AppBar />
        {children}
      </View>
    </View>
  )
}
