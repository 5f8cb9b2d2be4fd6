import { useApi } from '@quorvex/frame/session'
import { useState } from 'react'
import type { KeypadValue } from '../TicketFrame'
import { useKeypadCoversDetails } from '../useKeypadCoversDetails'

/** Manages which value of the ticket the keypad edits. In `entries`, values that aren't shown are undefined. */
export function useKeypadFields<Name extends string>(entries: Partial<Record<Name, KeypadValue>>) {
  const [selected, select] = useState<Name>()
  const coversDetails = useKeypadCoversDetails()
  const { authenticated } = useApi()
  // Signed-out visitors see a sign-up prompt in place of the keypad.
  const entry = authenticated && selected ? entries[selected] : undefined
  return {
    entry,
    /** Whether the keypad covers the order's details. A short summary above the keypad then replaces them. */
    isCompact: coversDetails && entry !== undefined,
    onEntryDone: () => select(undefined),
    /** Returns the props that let the player select a field. */
    fieldProps: (name: Name) => ({
      isSelected: selected === name,
      onSelect: () => select(name),
    }),
  }
}
