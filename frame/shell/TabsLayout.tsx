/*
 * Lays out a row of sidebar, main column and slip rail, with the tab screens in the column among
 * the bars and overlays. `ShellSlot` decides by width which parts appear: sidebar and rail on
 * desktop, the tab bar below that. Of what the hooks return, the layout uses only the theme and
 * whether the slip is open, which it hands to `OtaUpdate` as `busy`.
 */
import { WelcomeTourHost } from '@quorvex/features/onboarding'
import { usePortfolioRealtime } from '@quorvex/features/portfolio'
import { usePortfolioV2 } from '@quorvex/features/portfolio/books'
import { ChallengeIntentBar, PendingChallengeBar } from '@quorvex/features/social'
import { SlipBar, SlipOverlay, SlipRail, useSlipIsOpen } from '@quorvex/features/trading'
import { ShellSlot } from '@quorvex/frame'
import { useSettingsQuery } from '@quorvex/frame/player'
import { useBalanceRealtime, useMissedPushes, usePriceStream } from '@quorvex/frame/realtime'
import { useTheme } from '@quorvex/ui'
import { Tabs } from 'expo-router/js-tabs'
import { View } from 'react-native'
import { AppBar } from './AppBar'
import { OtaUpdate } from './OtaUpdate'
import { PracticeMode } from './PracticeMode'
import { Sidebar } from './Sidebar'
import { TabBar } from './TabBar'
import { WhatsNew } from './WhatsNew'

/** Where a player spends a session: the three tabs, and the shell around them. */
export function TabsLayout() {
  const { theme } = useTheme()
  const isSlipOpen = useSlipIsOpen()

  // Mounted here, these go on for the whole session, whichever screen is open.
  usePriceStream()
  useBalanceRealtime()
  // The result is dropped, as is that of `useSettingsQuery`: the calls count for being mounted,
  // not for what they return.
  usePortfolioV2()
  usePortfolioRealtime()
  useMissedPushes()
  useSettingsQuery()

  // `Tabs` keeps its place in the tree while the slots around it turn to null, so a window dragged
  // across the breakpoint swaps the sidebar and rail for the tab bar without remounting the open
  // screen. `minWidth: 0` lets the middle column shrink below the width of its content, which
  // could otherwise push the rail out of the row.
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
        <SlipOverlay />
        <WelcomeTourHost />
        <OtaUpdate busy={isSlipOpen} />
        <WhatsNew />
      </View>
      <ShellSlot shell="desktop">
        <SlipRail />
      </ShellSlot>
    </View>
  )
}
