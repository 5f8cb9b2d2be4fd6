/*
 * Checks whether a URL leads to the board and gathers the data for it. The session, both
 * preferences and the board load side by side, and the reads that fill the page share the client
 * from `cacheAhead`.
 */
import { readBooksAhead } from '@quorvex/exchange/books'
import { readGuidanceAhead } from '@quorvex/features/guidance'
import { readBoardAhead } from '@quorvex/features/markets'
import { readOfferAhead } from '@quorvex/frame/attribution'
import { readPlayerAhead } from '@quorvex/frame/player'
import { identified, type Session, startAhead } from '@quorvex/frame/session'
import { IS_GALLERY } from '@quorvex/settings'
import { cacheAhead } from './cache'
import { APPEARANCE, EXPERIENCE, storedPreference } from './preferences'

/**
 * A query such as `?q=cup` or `?league_id=5` rules the board out, as does a trailing slash in
 * `/markets/`.
 */
export function opensBoard({ pathname, search }: Location): boolean {
  return (
    !IS_GALLERY && /^\/(markets)?$/.test(pathname) && !/[?&](league_id|q|refer|ref)=/.test(search)
  )
}

export type Read = {
  session: Session
  preference: 'light' | 'dark' | 'system'
  experience: 'trading' | 'simple'
}

/** Fetches everything that the first page shows. */
export async function readFirstPage(): Promise<Read> {
  const cache = cacheAhead()
  // The result needs every part: one rejected promise rejects the whole read, and the slowest one
  // decides when it finishes.
  const [session, preference, experience] = await Promise.all([
    startAhead().then(async started => {
      if (started.authenticated)
        await Promise.all([readPlayerAhead(cache), readGuidanceAhead(cache), readBooksAhead(cache)])
      else await readOfferAhead(cache)
      return started
    }),
    storedPreference(APPEARANCE),
    storedPreference(EXPERIENCE),
    identified.then(() => readBoardAhead(cache)),
  ])
  return { session, preference, experience }
}
