import type { SquaresOffer } from '@quorvex/api'

/** An offer on the page. If `isGone` is set, it can't be accepted or cancelled any more. */
export type ShownOffer = SquaresOffer & { isGone?: true }

export const markGone = (offer: ShownOffer): ShownOffer => ({ ...offer, isGone: true })

/** Covers both accepted and withdrawn offers, because the service doesn't say which it was. */
export const CLOSED_TEXT = 'Not open any more'
