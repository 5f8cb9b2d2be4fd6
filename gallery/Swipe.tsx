/*
 * Shows the swipe control in its usual, destructive, loading and disabled states. The first one
 * works: it counts confirmations in the caption.
 */
import { SwipeToConfirm } from '@quorvex/ui'
import { useState } from 'react'
import { Specimen } from './Specimen'
import { doNothing } from './samples'

export function Swipe() {
  const [sent, setSent] = useState(0)
  const [isSending, setIsSending] = useState(false)
  // Loading lasts 800 milliseconds and then ends by itself, which shows how the control comes back
  // after an order.
  const send = () => {
    setSent(sent + 1)
    setIsSending(true)
    setTimeout(() => setIsSending(false), 800)
  }
  return (
    <Specimen name={`Sent ${sent} times`}>
      <SwipeToConfirm
        testID="swipe"
        label="Swipe to place order"
        loading={isSending}
        onConfirm={send}
      />
      <SwipeToConfirm label="Swipe to sell" tone="destructive" onConfirm={doNothing} />
      <SwipeToConfirm label="Swipe to place order" loading onConfirm={doNothing} />
      <SwipeToConfirm label="Enter an amount" disabled onConfirm={doNothing} />
    </Specimen>
  )
}
