/*
 * Decides whether a URL opens the board, and if so collects the session, the stored preferences
 * and the page's queries in parallel. Query results go into the early cache, while the rest is
 * returned for rendering.
 */
import { prefetchPortfolio } from '@quorvex/exchange/books'
import { prefetchGuidance } from '@quorvex/features/guidance'
import { prefetchBoard } from '@quorvex/features/markets'
import { prefetchOffer } from '@quorvex/frame/attribution'
import { prefetchPlayer } from '@quorvex/frame/player'
import { installIdReady, type Session, startSessionEarly } from '@quorvex/frame/session'
import { IS_GALLERY } from '@quorvex/settings'
import { APPEARANCE, EXPERIENCE, storedPreference } from './preferences'
import { earlyCache } from './queryCache'

/**
 * True for `/` and `/markets`, but not for `/markets/parlays` or `/?ref=abc`. A parameter such as
 * `xref` doesn't count, because the name must follow `?` or `&`.
 */
export function opensBoard({ pathname, search }: Location): boolean {
  return (
    !IS_GALLERY && /^\/(markets)?$/.test(pathname) && !/[?&](league_id|q|refer|ref)=/.test(search)
  )
}

export type FirstPageData = {
  session: Session
  preference: 'light' | 'dark' | 'system'
  experience: 'trading' | 'simple'
}

/** Fetches everything that the first page shows. */
export async function fetchFirstPage(): Promise<FirstPageData> {
  const cache = earlyCache()
  const [session, preference, experience] = await Promise.all([
    startSessionEarly().then(async started => {
      // These requests depend on who is signed in, so they wait for the session. The board below
      // waits only for the install ID.
      if (started.authenticated)
        await Promise.all([
          prefetchPlayer(cache),
          prefetchGuidance(cache),
          prefetchPortfolio(cache),
        ])
      else await prefetchOffer(cache)
      return started
    }),
    storedPreference(APPEARANCE),
    storedPreference(EXPERIENCE),
    installIdReady.then(() => prefetchBoard(cache)),
  ])
  return { session, preference, experience }
}
