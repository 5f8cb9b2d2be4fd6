import { Sheet, useBreakpoint } from '@quorvex/ui'
import { TicketHeaderProvider, useHeaderOutlet } from '../ticket/header'
import { dismissSlip, subtitleOf, titleOf } from './activeSlip'
import { TicketBody, usePrefetchedTicket } from './TicketBody'
import { type SlipSelection, useSlip } from './useSlip'

/** The order ticket in a sheet. The full desktop has it in a rail beside the page. */
export function SlipOverlay() {
  const { isDesktopFull } = useBreakpoint()
  const selection = useSlip(({ selections }) => selections[0])
  usePrefetchedTicket()
  if (isDesktopFull || !selection) return null
  return <TicketSheet selection={selection} />
}

function TicketSheet({ selection }: { selection: SlipSelection }) {
  const isOpen = useSlip(({ open }) => open)
  const { header, title, right } = useHeaderOutlet()
  return (
    <Sheet
      visible={isOpen}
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
