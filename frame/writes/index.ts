/**
 * Sends everything that the player changes. `useWrite` sends one request per press and never repeats it by
 * itself, because without a response nobody knows whether it went through. Payments also go through
 * `sendPayment`, which guards against paying twice.
 */

export { KeptBack, UnheardAnswer } from '@quorvex/frame/queries'
export { hear, type PaymentKind, type Sender, senderOf, sendPayment } from './sending'
export { useUnanswered, useWriteKey } from './unanswered'
export { useWrite, type Write } from './useWrite'
