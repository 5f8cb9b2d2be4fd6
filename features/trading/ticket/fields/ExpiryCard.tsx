/*
 * Summarizes the expiry on a card that opens a sheet with the selector. The card only owns whether
 * the sheet is open; the choice belongs to the caller, and each change in the selector goes
 * straight to onChange. Closing the sheet therefore doesn't undo anything, and the card's text
 * follows once the caller passes the new value.
 */
import type { ExpiryConfig } from '@quorvex/exchange/slip'
import { useNow } from '@quorvex/frame/dates'
import { Card, HStack, Sheet, Text, tapFeedback } from '@quorvex/ui'
import { useState } from 'react'
import { describeExpiry } from './describeExpiry'
import { ExpirySelector } from './ExpirySelector'

type ExpiryCardProps = {
  value: ExpiryConfig
  onChange: (value: ExpiryConfig) => void
  scheduledAt?: string
}

/** Shows when the order expires, and lets the player change it. */
export function ExpiryCard({ value, onChange, scheduledAt }: ExpiryCardProps) {
  const [isOpen, setIsOpen] = useState(false)
  // One reading of the clock serves the card, the subtitle and the selector, so their texts are
  // worked out for the same moment.
  const now = new Date(useNow(scheduledAt))
  const when = describeExpiry(value, scheduledAt, now)
  return (
    <>
      <Card
        tone="sunken"
        padding="md"
        // Pushed to the bottom, next to the control that confirms the order.
        style={{ marginTop: 'auto' }}
        aria-label={`Expires ${when}. Change`}
        onPress={() => {
          tapFeedback()
          setIsOpen(true)
        }}
      >
        <HStack justify="space-between">
          <Text variant="caption" color="textSecondary" style={{ flex: 1 }}>
            {`Expires ${when}`}
          </Text>
          <Text variant="caption" color="link">
            Change
          </Text>
        </HStack>
      </Card>
      <Sheet
        visible={isOpen}
        onClose={() => setIsOpen(false)}
        title="Order expiry"
        subtitle={`Currently expires ${when}`}
        size="compact"
      >
        <ExpirySelector value={value} onChange={onChange} scheduledAt={scheduledAt} now={now} />
      </Sheet>
    </>
  )
}
