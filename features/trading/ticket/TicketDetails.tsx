import { GatePanel, type MoneyGateDecision } from '@quorvex/exchange/gate'
import { useSlip } from '@quorvex/exchange/slip'
import type { ReactNode } from 'react'
import { ExpiryCard } from './fields/ExpiryCard'
import type { TicketChanges, TicketEntries } from './tickets'

type TicketDetailsProps = {
  entries: TicketEntries & TicketChanges
  edit: (change: TicketChanges) => void
  decision: MoneyGateDecision
  /** The keypad covers the details. A short summary above the keypad replaces them. */
  isCompact: boolean
  /** The preview of the order. */
  children: ReactNode
  /** The offers from which the player can pick a price. */
  orderBook?: ReactNode
}

/** The preview of the order, the reason why it can't be sent, when it expires, and the order book. */
export function TicketDetails({
  entries: { expiry, scheduledAt },
  edit,
  decision,
  isCompact,
  children,
  orderBook,
}: TicketDetailsProps) {
  // Hides the slip but keeps its selection, while the player deposits money or signs up on another page.
  const hideSlip = useSlip(slip => slip.close)
  // A closed market accepts no orders, so there is nothing to preview.
  const showsDetails = !isCompact && decision.kind !== 'closed'
  const isRefused = !decision.canSpend && decision.kind !== 'location_checking'
  return (
    <>
      {/* Above all that depends on the price, so that the offers stay in place when the player picks one. */}
      {showsDetails && !isRefused && orderBook}
      {showsDetails && children}
      <GatePanel decision={decision} onClose={hideSlip} />
      {showsDetails && (
        <ExpiryCard
          value={expiry}
          onChange={chosen => edit({ expiry: chosen })}
          scheduledAt={scheduledAt}
        />
      )}
      {/* Here, it doesn't push the reason why the order can't be sent out of view. */}
      {showsDetails && isRefused && orderBook}
    </>
  )
}
