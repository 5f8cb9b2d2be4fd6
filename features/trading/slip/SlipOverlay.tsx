import {
  dismissSlip,
  type SlipSelection,
  subtitleOf,
  titleOf,
  useSlip,
} from '@quorvex/exchange/slip'
import { handoffToSheet } from '@quorvex/frame'
import { useApi } from '@quorvex/frame/session'
import { Sheet, useBreakpoint } from '@quorvex/ui'
import { useSegments } from 'expo-router'
import { useEffect, useState } from 'react'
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
  useReturnOfPlayer()
  // Emptying the slip ends its ticket, with all that was typed there: the next is a new one.
  const [held, setHeld] = useState({ selection, ticket: 0 })
  if (selection !== held.selection) {
    setHeld({ selection, ticket: held.ticket + (selection ? 0 : 1) })
  }
  if (isDesktopFull || !(selection || isHere)) return null
  return <TicketSheet key={held.ticket} selection={selection ?? BLANK} />
}

/** Where the slip sends players for what they lack. */
const ERRANDS = [
  '(auth)',
  '(onboarding)',
  'wallet',
  'quick-deposit',
  'verify-identity',
  'claim-reward',
]

/** Shows the slip again to who signed in or added funds for it, once they are back. */
function useReturnOfPlayer() {
  const { authenticated } = useApi()
  const isAwaited = useSlip(({ awaitsPlayer }) => awaitsPlayer)
  const isAway = ERRANDS.includes(useSegments()[0] ?? '')
  // Begun anew for the player who has signed in, it didn't see them leave.
  const [hasLeft, setHasLeft] = useState(isAwaited)
  const isOnErrand = isAwaited && (isAway || hasLeft)
  if (isOnErrand !== hasLeft) setHasLeft(isOnErrand)
  const isBack = isOnErrand && authenticated && !isAway
  useEffect(() => {
    // Not at once: the browser is still on its way back, which closes sheets.
    if (isBack) handoffToSheet(useSlip.getState().present)
  }, [isBack])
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
