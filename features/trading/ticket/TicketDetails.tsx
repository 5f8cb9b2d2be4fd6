import { GatePanel, type MoneyGateDecision } from '@quorvex/exchange/gate'
import { useSlip } from '@quorvex/exchange/slip'
import type { ReactNode } from 'react'
import { ExpiryCard } from './fields/ExpiryCard'
import type { Changes, Terms } from './tickets'

type TicketDetailsProps = {
  entries: Terms & Changes
  edit: (change: Changes) => void
  decision: MoneyGateDecision
  /** The keypad covers them: the rest is told beside it, in few words. */
  isBrief: boolean
  /** What the order will do. */
  children: ReactNode
}

/** What the order will do, what keeps it from going out, and how long it waits. */
export function TicketDetails({
  entries: { expiry, scheduledAt },
  edit,
  decision,
  isBrief,
  children,
}: TicketDetailsProps) {
  // For a page that helps to place the order: the slip keeps it meanwhile.
  const setAside = useSlip(slip => slip.close)
  // No order will do anything, nor wait, once the market is closed.
  const isTold = !isBrief && decision.kind !== 'closed'
  return (
    <>
      {isTold && children}
      <GatePanel decision={decision} onClose={setAside} />
      {isTold && (
        <ExpiryCard
          value={expiry}
          onChange={chosen => edit({ expiry: chosen })}
          scheduledAt={scheduledAt}
        />
      )}
    </>
  )
}
