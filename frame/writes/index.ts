/**
 * Every write of the app. `useWrite` takes one press for one write, which is sent once: only its own answer says
 * how it ended. What pays again when it is repeated goes out in it with `sendPayment`.
 */

export { KeptBack, UnheardAnswer } from '@quorvex/frame/queries'
export { hear, type PaymentKind, type Sender, senderOf, sendPayment } from './sending'
export { useUnanswered, useWriteKey } from './unanswered'
export { useWrite, type Write } from './useWrite'
