import {
  dismissSlip,
  type SlipSelection,
  selectionSubtitle,
  selectionTitle,
  useSlip,
} from '@quorvex/exchange/slip'
import { Sheet, useBreakpoint } from '@quorvex/ui'
import { useState } from 'react'
import { BLANK_SELECTION } from '../ticket/blankSelection'
import { TicketHeaderProvider, useHeaderOutlet } from '../ticket/header'
import { TicketBody, usePrefetchedTicket } from './TicketBody'

/**
 * The order ticket in a sheet. While the slip is empty, a blank ticket is rendered invisibly, so that the
 * next tap on a price opens it faster. On wide desktops, `SlipRail` shows the ticket beside the page instead.
 */
export function SlipOverlay() {
  const { isDesktopFull } = useBreakpoint()
  const selection = useSlip(({ selections }) => selections[0])
  const isLoaded = usePrefetchedTicket()
  // Emptying the slip changes the React key of the ticket, so that the next one starts without the old state.
  const [current, setCurrent] = useState({ selection, ticket: 0 })
  if (selection !== current.selection) {
    setCurrent({ selection, ticket: current.ticket + (selection ? 0 : 1) })
  }
  if (isDesktopFull || !(selection || isLoaded)) return null
  return <TicketSheet key={current.ticket} selection={selection ?? BLANK_SELECTION} />
}

function TicketSheet({ selection }: { selection: SlipSelection }) {
  const isOpen = useSlip(({ open }) => open)
  const { header, title, right } = useHeaderOutlet()
  return (
    <Sheet
      visible={isOpen && selection !== BLANK_SELECTION}
      prerender={selection === BLANK_SELECTION}
      onClose={dismissSlip}
      title={title ?? selectionTitle(selection)}
      subtitle={selectionSubtitle(selection)}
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
