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
 * What goes on beside the screens, and the sheets that open over any of them. It doesn't stand among the
 * screens: a link on a page above the tabs opens further tabs, and there everything would come twice.
 */
export function AppHosts() {
  const [isPageDrawn, setPageDrawn] = useState(false)
  // The first page needs none of it, and comes sooner alone.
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

/** Gives a hook a place of its own, so that its failure stops no other. */
function Ongoing({ useIt }: { useIt: () => unknown }) {
  useIt()
  return null
}
