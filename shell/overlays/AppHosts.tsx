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
import { Beside } from '@quorvex/frame'
import { useReferenceAhead, useSettingsQuery } from '@quorvex/frame/player'
import { useBalanceRealtime, useFreshness, usePriceStream } from '@quorvex/frame/realtime'
import { useEffect, useState } from 'react'
import { BarSheets } from './BarSheets'
import { useNewerApp } from './useNewerApp'
import { WhatsNew } from './WhatsNew'

/**
 * Subscriptions and other hooks that run all the time, and the sheets that can open above any screen. They
 * aren't part of the tabs' layout, because a link on a page above the tabs opens the tabs a second time, and
 * everything here would then run twice.
 */
export function AppHosts() {
  const [isPageDrawn, setPageDrawn] = useState(false)
  // Mount everything after the first page has rendered, because that page doesn't need it and appears sooner
  // this way.
  useEffect(() => {
    const timer = setTimeout(() => setPageDrawn(true))
    return () => clearTimeout(timer)
  }, [])
  if (!isPageDrawn) return null
  return (
    <>
      <Beside>
        <Ongoing useIt={useReferenceAhead} />
        <Ongoing useIt={usePriceStream} />
        <Ongoing useIt={useFreshness} />
        <Ongoing useIt={useBalanceRealtime} />
        <Ongoing useIt={usePortfolioV2} />
        <Ongoing useIt={usePortfolioRealtime} />
        <Ongoing useIt={useSettingsQuery} />
        <Ongoing useIt={useNotificationsRealtime} />
        <Ongoing useIt={useNotificationTaps} />
        <Ongoing useIt={usePresence} />
        <Ongoing useIt={useAppBadgeSync} />
        <Ongoing useIt={useGuidanceState} />
        <Ongoing useIt={useNewerApp} />
      </Beside>
      <Beside failure="Couldn’t open the order ticket.">
        <SlipOverlay />
      </Beside>
      <Beside>
        <BarSheets />
        <WelcomeTourHost />
        <SharePanel />
        <WhatsNew />
      </Beside>
    </>
  )
}

/** Runs a hook in a component of its own, so that an error in it doesn't stop the other hooks. */
function Ongoing({ useIt }: { useIt: () => unknown }) {
  useIt()
  return null
}
