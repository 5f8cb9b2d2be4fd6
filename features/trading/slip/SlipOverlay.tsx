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
 * The order ticket in a sheet. While the slip is empty, a blank ticket is rendered invisibly, so that the
 * next tap on a price opens it faster. On wide desktops, `SlipRail` shows the ticket beside the page instead.
 */
export function SlipOverlay() {
  const { isDesktopFull } = useBreakpoint()
  const selection = useSlip(({ selections }) => selections[0])
  const isHere = usePrefetchedTicket()
  // Emptying the slip changes the React key of the ticket, so that the next one starts without the old state.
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
