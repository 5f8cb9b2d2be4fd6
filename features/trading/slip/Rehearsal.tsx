import { dismissSlip, type SlipSelection } from '@quorvex/exchange/slip'
import { Activity, useEffect, useState } from 'react'
import { TicketHeaderProvider, useHeaderOutlet } from '../ticket/header'
import { TicketBody } from './TicketBody'

const SAMPLE: SlipSelection = {
  order_context_hash: 'team:0:0:home:team:0:0',
  price: 0.5,
  title: 'Home',
  marketDescription: 'Moneyline',
  contestTitle: 'Away @ Home',
  side: 'home',
  available: 1,
  liquid: true,
}

const REHEARSAL_MS = 1_000

/**
 * Draws a ticket that nobody sees and that asks for nothing, once there is time: the first tap on a
 * price then finds its code compiled and its styles made.
 */
export function Rehearsal() {
  const { header } = useHeaderOutlet()
  const [isOver, setIsOver] = useState(false)
  useEffect(() => {
    const end = setTimeout(() => setIsOver(true), REHEARSAL_MS)
    return () => clearTimeout(end)
  }, [])
  if (isOver) return null
  return (
    <Activity mode="hidden">
      <TicketHeaderProvider value={header}>
        <TicketBody selection={SAMPLE} onClose={dismissSlip} />
      </TicketHeaderProvider>
    </Activity>
  )
}
