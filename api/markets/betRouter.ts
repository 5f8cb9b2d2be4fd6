/*
 * Asks a liquidity partner for its best offers and returns the `result` part of the answer. The
 * caller supplies the base address, so the call goes straight to `request` instead of through a
 * `service`. A failed call turns to `fallback` with three empty lists.
 */
import { LIQUIDITY_FILLER_ID, LIQUIDITY_REQUESTER_ID } from '@quorvex/settings'
import { fallback } from '../transport/errorHandlers'
import { request } from '../transport/http'
import { path } from '../transport/path'
import type { JsonObject } from '../transport/wire'

export type PartnerOffers = {
  events?: JsonObject[]
  tournaments?: JsonObject[]
  matches?: JsonObject[]
}

/**
 * Removes the shared headers, because the partner isn't one of our services and must not receive the player's
 * session.
 */
const WITHOUT_SESSION = {
  Authorization: undefined,
  'x-api-key': undefined,
  sessionid: undefined,
  distinctid: undefined,
}

export async function getBestAvailable(base: string): Promise<PartnerOffers | undefined> {
  // `path` gives a function here; the text for the URL comes from calling `segments()`.
  const segments = path`/liquidity/fill/${LIQUIDITY_REQUESTER_ID}`
  return request<{ result?: PartnerOffers } | undefined>({
    method: 'GET',
    url: base + segments(),
    query: { filler_partner_ids: LIQUIDITY_FILLER_ID },
    headers: WITHOUT_SESSION,
  })
    .then(response => response?.result)
    .catch(fallback({ events: [], tournaments: [], matches: [] }))
}
