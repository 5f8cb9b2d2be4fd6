import { WelcomeTourHost } from '@quorvex/features/onboarding'
import { ChallengeIntentBar, PendingChallengeBar } from '@quorvex/features/social'
import { SlipBar, SlipOverlay, SlipRail } from '@quorvex/features/trading'
import { ShellSlot } from '@quorvex/frame'
import { useTheme } from '@quorvex/ui'
import { Tabs } from 'expo-router/js-tabs'
import { View } from 'react-native'

/** Where a player spends a session: the three tabs, and the shell around them. */
export function TabsLayout() {
  const { theme } = useTheme()
  return (
    <View style={{ flex: 1, flexDirection: 'row', backgroundColor: theme.colors.background }}>
      <View style={{ flex: 1, minWidth: 0 }}>
        <ChallengeIntentBar />
        <Tabs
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
      </View>
      <ShellSlot shell="desktop">
        <SlipRail />
      </ShellSlot>
    </View>
  )
}
