import {
  dismissSlip,
  type SlipSelection,
  subtitleOf,
  titleOf,
  useSlip,
} from '@quorvex/exchange/slip'
import { Sheet, useBreakpoint } from '@quorvex/ui'
import { useState } from 'react'
import { BLANK } from '../ticket/blank'
import { TicketHeaderProvider, useHeaderOutlet } from '../ticket/header'
import { TicketBody, usePrefetchedTicket } from './TicketBody'

/**
 * The order ticket in a sheet. While the slip is empty, a blank one waits unseen for the next tap on a
 * price. The full desktop has the ticket in a rail beside the page.
 */
export function SlipOverlay() {
  const { isDesktopFull } = useBreakpoint()
  const selection = useSlip(({ selections }) => selections[0])
  const isHere = usePrefetchedTicket()
  // Emptying the slip ends its ticket, with all that was typed there: the next is a new one.
  const [held, setHeld] = useState({ selection, ticket: 0 })
  if (selection !== held.selection) {
    setHeld({ selection, ticket: held.ticket + (selection ? 0 : 1) })
  }
  if (isDesktopFull || !(selection || isHere)) return null
  return <TicketSheet key={held.ticket} selection={selection ?? BLANK} />
}

function TicketSheet({ selection }: { selection: SlipSelection }) {
  const isOpen = useSlip(({ open }) => open)
  const { header, title, right } = useHeaderOutlet()
  return (
    <Sheet
      visible={isOpen && selection !== BLANK}
      ahead={selection === BLANK}
      onClose={dismissSlip}
      title={title ?? titleOf(selection)}
      subtitle={subtitleOf(selection)}
      headerRight={right}
      size="tall"
      scrollable={false}
    >
      <TicketHeaderProvider value={header}>
        <TicketBody selection={selection} onClose={dismissSlip} />
      </TicketHeaderProvider>
    </Sheet>
  )
}
