import { useApi } from '@quorvex/frame/session'
import { useState } from 'react'
import type { Entry } from '../TicketFrame'
import { useKeypadCovers } from '../useKeypadCovers'

/** Manages which value of the ticket the keypad edits. In `entries`, values that aren't shown are undefined. */
export function useCells<Name extends string>(entries: Partial<Record<Name, Entry>>) {
  const [selected, select] = useState<Name>()
  const isCovering = useKeypadCovers()
  const { authenticated } = useApi()
  // Signed-out visitors see a sign-up prompt in place of the keypad.
  const entry = authenticated && selected ? entries[selected] : undefined
  return {
    entry,
    /** Whether the keypad covers the order's details. A short summary above the keypad then replaces them. */
    isBrief: isCovering && entry !== undefined,
    onEntryDone: () => select(undefined),
    /** Returns the props that let the player select a field. */
    cell: (name: Name) => ({
      isSelected: selected === name,
      onSelect: () => select(name),
    }),
  }
}
