import type { Response } from '@playwright/test'
import { isRead } from '../hold'

/** What a control sent, and the service's reason not to do it. */
export type Refused = {
  /** Of the control that was pressed. */
  name: string
  call: string
  said: string
}

/** It says no to what was asked. Other failures are about the session, or ask to wait. */
const REFUSED = [400, 404, 409, 422]

/** Only the service knows who somebody is: whether a name is free, and a password, a code or a PIN right. */
const ABOUT_WHO =
  /authenticate|password|username|phone|\/pin\/|code|referral|groups\/join|attribute/

/** Nobody is told who has blocked them. */
const ABOUT_BLOCKS = /^Player not found|^You can’t challenge this player/

/** How much somebody may type is the service’s to say. */
export const ABOUT_AMOUNTS = /at least|at most|more than|less than|too little|increments/i

/** Why the service didn’t do what it was asked; nothing when it did. */
export async function reasonIn(response: Response): Promise<string | undefined> {
  const request = response.request()
  const isAsked = !isRead(request) && request.method() !== 'OPTIONS'
  if (!isAsked || ABOUT_WHO.test(new URL(request.url()).pathname)) return undefined
  if (!response.ok() && !REFUSED.includes(response.status())) return undefined
  // Of a page that is gone by then nobody knows.
  const text = await response.text().catch(() => '')
  // A refused order arrives as a successful answer.
  if (response.ok() && !text.includes('"placement_status":"failed"')) return undefined
  const said = /"(?:message|error)":"([^"]+)"/.exec(text)?.[1] ?? text
  return ABOUT_BLOCKS.test(said) ? undefined : said
}
