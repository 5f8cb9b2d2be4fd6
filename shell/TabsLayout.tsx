import { useSlipIsOpen } from '@quorvex/exchange/slip'
import { ChallengeIntentBar, PendingChallengeBar } from '@quorvex/features/social'
import { SlipBar, SlipRail } from '@quorvex/features/trading'
import { ShellSlot } from '@quorvex/frame'
import { useTheme } from '@quorvex/ui'
import { Tabs } from 'expo-router/js-tabs'
import { View } from 'react-native'
import { AppBar } from './bars/AppBar'
import { PracticeMode } from './bars/PracticeMode'
import { Sidebar } from './bars/Sidebar'
import { TabBar } from './bars/TabBar'
import { OtaUpdate } from './overlays/OtaUpdate'

/** Where a player spends a session: the three tabs, and the shell around them. */
export function TabsLayout() {
  const { theme } = useTheme()
  const isSlipOpen = useSlipIsOpen()

  return (
    <View style={{ flex: 1, flexDirection: 'row', backgroundColor: theme.colors.background }}>
      <ShellSlot shell="desktop">
        <Sidebar />
      </ShellSlot>
      <View style={{ flex: 1, minWidth: 0 }}>
        <AppBar />
        <PracticeMode />
        <ChallengeIntentBar />
        <Tabs
          tabBar={props => (
            <ShellSlot shell="tabs">
              <TabBar {...props} />
            </ShellSlot>
          )}
          screenOptions={{
            headerShown: false,
            sceneStyle: { backgroundColor: theme.colors.background },
          }}
        >
          <Tabs.Screen name="markets" options={{ title: 'Markets' }} />
          <Tabs.Screen name="contests" options={{ title: 'Contests' }} />
          <Tabs.Screen name="portfolio" options={{ title: 'Portfolio' }} />
        </Tabs>
        <PendingChallengeBar />
        <SlipBar />
        <OtaUpdate busy={isSlipOpen} />
      </View>
      <ShellSlot shell="desktop">
        <SlipRail />
      </ShellSlot>
    </View>
  )
}
