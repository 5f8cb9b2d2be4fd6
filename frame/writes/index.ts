/** Every write of the app: how it is sent, and what became of it. */

export { sendOrFind } from './sendOrFind'
export { mayBeDone, UnheardAnswer, useWrite } from './useWrite'
