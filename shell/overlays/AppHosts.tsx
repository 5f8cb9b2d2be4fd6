import { usePortfolioRealtime, usePortfolioV2 } from '@quorvex/exchange/books'
import { useGuidanceState } from '@quorvex/features/guidance'
import {
  useAppBadgeSync,
  useNotificationsRealtime,
  useNotificationTaps,
  usePresence,
} from '@quorvex/features/notifications'
import { WelcomeTourHost } from '@quorvex/features/onboarding'
import { SharePanel } from '@quorvex/features/social'
import { SlipOverlay } from '@quorvex/features/trading'
import { ErrorBoundary } from '@quorvex/frame'
import { usePrefetchReferenceData, useSettingsQuery } from '@quorvex/frame/player'
import { useBalanceRealtime, useFreshness, usePriceStream } from '@quorvex/frame/realtime'
import { useEffect, useState } from 'react'
import { BarSheets } from './BarSheets'
import { useOfferNewBuild } from './useOfferNewBuild'
import { WhatsNew } from './WhatsNew'

/**
 * Subscriptions and other hooks that run all the time, and the sheets that can open above any screen. They
 * must exist only once. The tabs' layout can exist twice, because a link on a page above the tabs opens the
 * tabs again, so they aren't part of it.
 */
export function AppHosts() {
  const [isPageRendered, setIsPageRendered] = useState(false)
  // Mount everything after the first page has rendered, because that page doesn't need it and appears sooner
  // this way.
  useEffect(() => {
    const timer = setTimeout(() => setIsPageRendered(true))
    return () => clearTimeout(timer)
  }, [])
  if (!isPageRendered) return null
  return (
    <>
      <ErrorBoundary>
        <RunHook useHook={usePrefetchReferenceData} />
        <RunHook useHook={usePriceStream} />
        <RunHook useHook={useFreshness} />
        <RunHook useHook={useBalanceRealtime} />
        <RunHook useHook={usePortfolioV2} />
        <RunHook useHook={usePortfolioRealtime} />
        <RunHook useHook={useSettingsQuery} />
        <RunHook useHook={useNotificationsRealtime} />
        <RunHook useHook={useNotificationTaps} />
        <RunHook useHook={usePresence} />
        <RunHook useHook={useAppBadgeSync} />
        <RunHook useHook={useGuidanceState} />
        <RunHook useHook={useOfferNewBuild} />
      </ErrorBoundary>
      <ErrorBoundary failure="Couldn’t open the order ticket.">
        <SlipOverlay />
      </ErrorBoundary>
      <ErrorBoundary>
        <BarSheets />
        <WelcomeTourHost />
        <SharePanel />
        <WhatsNew />
      </ErrorBoundary>
    </>
  )
}

/** Runs a hook in a component of its own, so that an error in it doesn't stop the other hooks. */
function RunHook({ useHook }: { useHook: () => unknown }) {
  useHook()
  return null
}
