import type { Response } from '@playwright/test'
import { isRead } from '../heldRequests'

/** A write that the service refused, and why. */
export type Refusal = {
  /** The label of the control that was pressed. */
  name: string
  endpoint: string
  reason: string
}

/** The statuses with which the service refuses a write. Others are about the session, or ask the app to wait. */
const REFUSAL_STATUSES = [400, 404, 409, 422]

/**
 * Writes that the app can't check in advance. Only the service knows whether a name is free, and whether a
 * password, a code or a PIN is right.
 */
const ABOUT_IDENTITY =
  /authenticate|password|username|phone|\/pin\/|code|referral|groups\/join|attribute/

/** The app can't prevent these refusals, because players aren't told who has blocked them. */
const ABOUT_BLOCKS = /^Player not found|^You can’t challenge this player/

/** Refusals of an amount that the player typed: only the service knows its limits. */
export const ABOUT_AMOUNTS = /at least|at most|more than|less than|too little|increments/i

/** Returns why the service refused a write, or undefined if it didn’t. */
export async function refusalReason(response: Response): Promise<string | undefined> {
  const request = response.request()
  const isWrite = !isRead(request) && request.method() !== 'OPTIONS'
  if (!isWrite || ABOUT_IDENTITY.test(new URL(request.url()).pathname)) return undefined
  if (!response.ok() && !REFUSAL_STATUSES.includes(response.status())) return undefined
  // The body can’t be read if the page has been closed meanwhile.
  const text = await response.text().catch(() => '')
  // The response to a refused order has a successful status.
  if (response.ok() && !text.includes('"placement_status":"failed"')) return undefined
  const reason = /"(?:message|error)":"([^"]+)"/.exec(text)?.[1] ?? text
  return ABOUT_BLOCKS.test(reason) ? undefined : reason
}
