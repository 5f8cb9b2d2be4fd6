import type { SquaresOffer } from '@quorvex/api'

/** An offer as the page shows it. One that is gone can't be answered any more. */
export type ShownOffer = SquaresOffer & { isGone?: true }

export const asGone = (offer: ShownOffer): ShownOffer => ({ ...offer, isGone: true })

/** Taken or withdrawn: the board doesn't tell which. */
export const GONE = 'Not open any more'
