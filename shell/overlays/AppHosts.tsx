import { usePortfolioRealtime, usePortfolioV2 } from '@quorvex/exchange/books'
import { ORDER_KINDS } from '@quorvex/exchange/orders'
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
import { useReferenceAhead, useSettingsQuery } from '@quorvex/frame/player'
import { useBalanceRealtime, useFreshness, usePriceStream } from '@quorvex/frame/realtime'
import { useWritesLeftBehind } from '@quorvex/frame/writes'
import { useFirstBoard } from '../start/useFirstBoard'
import { WhatsNew } from './WhatsNew'

/**
 * What goes on for the whole session, and the sheets that open over any screen. It stands beside the
 * screens: a link on a page above the tabs opens further tabs, and there everything would come twice.
 */
export function AppHosts() {
  useFirstBoard()
  useReferenceAhead()
  usePriceStream()
  useFreshness()
  useBalanceRealtime()
  usePortfolioV2()
  usePortfolioRealtime()
  useSettingsQuery()
  useWritesLeftBehind(ORDER_KINDS)
  useNotificationsRealtime()
  useNotificationTaps()
  usePresence()
  useAppBadgeSync()
  useGuidanceState()

  return (
    <>
      <SlipOverlay />
      <WelcomeTourHost />
      <SharePanel />
      <WhatsNew />
    </>
  )
}
