/*
 * Lays out the sidebar, the page and the rail in a row, with the app bar and the practice banner
 * stacked above the page.
 */
import { ShellSlot } from '@quorvex/frame'
import { useTheme } from '@quorvex/ui'
import type { ReactNode } from 'react'
import { View } from 'react-native'
import { AppBar } from './AppBar'
import { PracticeMode } from './PracticeMode'
import { Sidebar } from './Sidebar'

type TabsFrameProps = {
  children: ReactNode
  /** Beside the page, on a full desktop. */
  rail?: ReactNode
}

/** What stands around the tabs. */
export function TabsFrame({ children, rail }: TabsFrameProps) {
  const { colors } = useTheme().theme
  // `minWidth: 0` lets the middle column become narrower than its content. Otherwise, a wide page
  // could push the rail out of the window.
  return (
    <View style={{ flex: 1, flexDirection: 'row', backgroundColor: colors.background }}>
      <ShellSlot shell="desktop">
        <Sidebar />
      </ShellSlot>
      <View style={{ flex: 1, minWidth: 0 }}>
        <AppBar />
        <PracticeMode />
        {children}
      </View>
      <ShellSlot shell="desktop">{rail}</ShellSlot>
    </View>
  )
}
