/** Sends payments: checks the location first, and subtracts the amount from the balance optimistically. */

export { deductPayment, type Payment, totalCost } from './deductPayment'
export { sendPaidWrite } from './sendPaidWrite'
