/*
 * Renders the board from a finished fetch, without the router. The session and preferences arrive
 * as props, and the queries read the early cache, which the app later takes over.
 * IsRestoringProvider keeps those queries from fetching, so anything missing from the cache stays
 * missing here. The tab buttons do nothing when pressed.
 */
import { Board, VisibleCards } from '@quorvex/features/markets'
import { ShellSlot } from '@quorvex/frame'
import { ApiContext, NOT_STARTED } from '@quorvex/frame/session'
import { ThemeProvider } from '@quorvex/ui'
import { IsRestoringProvider, QueryClientProvider } from '@tanstack/react-query'
import { SafeAreaInsetsContext } from 'react-native-safe-area-context'
import { PracticeMode } from '../../bars/PracticeMode'
import { TabButtons } from '../../bars/TabButtons'
import { PageShell } from '../../PageShell'
import type { FirstPageData } from '../fetchFirstPage'
import { useAppFonts } from '../fonts'
import { earlyCache } from '../queryCache'

/**
 * Given straight to the context, so that the page can render at once, without a provider that
 * measures the insets first.
 */
const NO_INSETS = { top: 0, right: 0, bottom: 0, left: 0 }

/**
 * The board with the same layout as in the app, rendered from data that has already been fetched. Nothing in
 * it fetches or subscribes.
 */
export function FirstPage({ session, preference, experience }: FirstPageData) {
  // The result is ignored, because the page doesn't wait for its fonts.
  useAppFonts()
  return (
    <QueryClientProvider client={earlyCache()}>
      <IsRestoringProvider value>
        <SafeAreaInsetsContext value={NO_INSETS}>
          <ThemeProvider preference={preference} experience={experience}>
            <ApiContext value={{ ...NOT_STARTED, ...session }}>
              <PageShell>
                <PracticeMode />
                <Board Cards={VisibleCards} />
                <ShellSlot shell="tabs">
                  <TabButtons selected="markets" onPress={() => undefined} />
                </ShellSlot>
              </PageShell>
            </ApiContext>
          </ThemeProvider>
        </SafeAreaInsetsContext>
      </IsRestoringProvider>
    </QueryClientProvider>
  )
}
