/*
 * Creates and looks up short links through the analytics service, and passes links to the system's
 * share sheet. The service calls turn to `serverMessage` with a text of their own when they fail.
 * Sharing makes no request: it takes a finished URL, such as the one `generateShortLink` returns,
 * and rejects only for failures that aren't a dismissal.
 */
import { openShareSheet } from '@quorvex/platform/share'
import { getEndpoints } from './transport/environment'
import { serverMessage } from './transport/errorHandlers'
import { ApiError } from './transport/http'
import { path } from './transport/path'
import { service } from './transport/service'
import type { Id, JsonObject } from './transport/wire'

const analytics = service('ANALYTICS_SVC_API')

/** A stored short link. `visible_id` is the id in its URL. */
export type GeneratedLink = { visible_id: string } & JsonObject

export type ShortLink = { generated_link: GeneratedLink; url: string }

export async function generateShortLink(generated_link: JsonObject): Promise<ShortLink> {
  // Read the URL before the request: if it changes in the meantime, the link still belongs to the service
  // that created it.
  const base = getEndpoints().ANALYTICS_SVC_API
  // Used for a failed call and for an answer without a link, so both start from the same text.
  const text = 'Failed to generate link'
  const response = await analytics
    .postAs<Partial<ShortLink> | undefined>('/v1/links/redirect/generate', { generated_link })
    .catch(serverMessage(text))
  const stored = response?.generated_link
  // Thrown after the `catch` above, so this error reaches the caller as it is.
  if (!stored) throw new ApiError(text)
  return { generated_link: stored, url: `${base}/v1/links/redirect/${stored.visible_id}` }
}

export function checkLinkAvailability(visible_id: string) {
  // As `catch` comes after `then`, an error while reading the answer is handled like a failed
  // call.
  return analytics
    .postAs<{ is_available: boolean }>('/v1/links/redirect/available', { visible_id })
    .then(response => response.is_available)
    .catch(serverMessage('Failed to check link availability'))
}

export function getLinkById(id: Id) {
  return analytics
    .getAs<{ generated_link: GeneratedLink }>(path`/v1/links/link/${id}`)
    .then(response => response.generated_link)
    .catch(serverMessage('Failed to get link'))
}

export function getLinkStats(generated_link_ids: Id[]) {
  return analytics
    .post('/v1/links/stats', { generated_link_ids })
    .catch(serverMessage('Failed to get link stats'))
}

export function getCompanyLinks(company_id: Id, offset = 0) {
  return analytics
    .get(path`/v1/links/company/${company_id}`, { offset })
    .catch(serverMessage('Failed to get company links'))
}

/** Opens the system's share sheet. If the player closes it without sharing, that isn't an error. */
export async function shareLink(title: string, message?: string, url?: string): Promise<void> {
  const link = url ?? ''
  // An empty or absent message leaves the link alone, without a leading space. With neither
  // message nor URL the shared text is "", while `url` itself stays undefined.
  await openShareSheet({ title, message: message ? `${message} ${link}` : link, url }).catch(
    failure => {
      if (!isDismissal(failure)) throw failure
    },
  )
}

/**
 * One sign is enough: the code, the name or the message. The message test is case-sensitive and
 * needs the double l, so "User cancelled" matches and "Canceled" doesn't.
 */
function isDismissal(failure: unknown): boolean {
  if (!(failure instanceof Error)) return false
  const code = 'code' in failure ? failure.code : undefined
  return (
    code === 'ERR_CANCELED' ||
    failure.name === 'AbortError' ||
    failure.message.includes('cancelled')
  )
}
