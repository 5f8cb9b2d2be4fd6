import type { SlipSelection } from '@quorvex/exchange/slip'

export type OrderTicketProps = {
  selection: SlipSelection
  /** Closes what holds the ticket, and empties the slip. */
  onClose: () => void
}
