import { useIsSlipOpen } from '@quorvex/exchange/slip'
import { ChallengeIntentBar, PendingChallengeBar } from '@quorvex/features/social'
import { SlipBar, SlipRail } from '@quorvex/features/trading'
import { ErrorBoundary, ShellSlot } from '@quorvex/frame'
import { InertWhenCovered } from '@quorvex/platform/InertWhenCovered'
import { useTheme } from '@quorvex/ui'
import { useIsFocused } from 'expo-router'
import { Tabs } from 'expo-router/js-tabs'
import type { ReactNode } from 'react'
import { PracticeMode } from './bars/PracticeMode'
import { TabBar } from './bars/TabBar'
import { OtaUpdate } from './overlays/OtaUpdate'
import { PageShell } from './PageShell'
import { reuseOpenBoard } from './reuseOpenBoard'

/** The three tabs, with the bars around them. */
export function TabsLayout() {
  const { theme } = useTheme()

  return (
    <PageShell rail={<SlipRail />}>
      <ErrorBoundary>
        <PracticeMode />
        <ChallengeIntentBar />
      </ErrorBoundary>
      <Tabs
        UNSTABLE_router={reuseOpenBoard}
        // "Back" returns to where the player was before, which may be a page outside the tabs. The default
        // would first open the first tab.
        backBehavior="history"
        tabBar={props => (
          <ShellSlot shell="tabs">
            <ErrorBoundary>
              <TabBar {...props} />
            </ErrorBoundary>
          </ShellSlot>
        )}
        screenLayout={({ children }) => <Tab>{children}</Tab>}
        screenOptions={{
          headerShown: false,
          sceneStyle: { backgroundColor: theme.colors.background },
        }}
      >
        <Tabs.Screen name="markets" options={{ title: 'Markets' }} />
        <Tabs.Screen name="contests" options={{ title: 'Contests' }} />
        <Tabs.Screen name="portfolio" options={{ title: 'Portfolio' }} />
      </Tabs>
      <ErrorBoundary>
        <PendingChallengeBar />
        <SlipBar />
        <UpdateBetweenTrades />
      </ErrorBoundary>
    </PageShell>
  )
}

/** A component of its own, so that opening the bet slip re-renders only this and not all tabs. */
function UpdateBetweenTrades() {
  return <OtaUpdate busy={useIsSlipOpen()} />
}

/**
 * Browsers keep all opened tabs in the page. `InertWhenCovered` hides the others from the keyboard and screen
 * readers.
 */
function Tab({ children }: { children: ReactNode }) {
  return <InertWhenCovered isCovered={!useIsFocused()}>{children}</InertWhenCovered>
}
