/**
 * Sends everything that the player changes. `useWrite` sends one request per press and never repeats it by
 * itself, because without a response nobody knows whether it went through. Payments also go through
 * `sendPayment`, which guards against paying twice.
 */

export { NotSentError, UnknownResultError } from '@quorvex/frame/queries'
export { usePendingWrites, useWriteKey } from './pendingWrites'
export { createSender, type PaymentKind, type Sender, sendOnce, sendPayment } from './sending'
export { useWrite, type Write } from './useWrite'
