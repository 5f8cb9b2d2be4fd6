import type { SlipSelection } from '@quorvex/exchange/slip'

export type OrderTicketProps = {
  selection: SlipSelection
  /** Closes the sheet or the rail that contains the ticket, and empties the slip. */
  onClose: () => void
}
