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
}

/** The preview of the order, the reason why it can't be sent, and when it expires. */
export function TicketDetails({
  entries: { expiry, scheduledAt },
  edit,
  decision,
  isCompact,
  children,
}: TicketDetailsProps) {
  // Hides the slip but keeps its selection, while the player deposits money or signs up on another page.
  const hideSlip = useSlip(slip => slip.close)
  // A closed market accepts no orders, so there is nothing to preview.
  const showsDetails = !isCompact && decision.kind !== 'closed'
  return (
    <>
      {showsDetails && children}
      <GatePanel decision={decision} onClose={hideSlip} />
      {showsDetails && (
        <ExpiryCard
          value={expiry}
          onChange={chosen => edit({ expiry: chosen })}
          scheduledAt={scheduledAt}
        />
      )}
    </>
  )
}
