/** What a payment does to the balance shown, before the service has answered. */

export { type Payment, payFrom, sumOf } from './payFrom'
