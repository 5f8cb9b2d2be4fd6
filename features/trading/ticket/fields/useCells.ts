import { useApi } from '@quorvex/frame/session'
import { useState } from 'react'
import type { Entry } from '../TicketFrame'
import { useKeypadCovers } from '../useKeypadCovers'

/** The values that share the keypad; it edits the one that is selected. One that isn't shown is absent. */
export function useCells<Name extends string>(entries: Partial<Record<Name, Entry>>) {
  const [selected, select] = useState<Name>()
  const isCovering = useKeypadCovers()
  const { authenticated } = useApi()
  // A visitor sees in its place how to sign up.
  const entry = authenticated && selected ? entries[selected] : undefined
  return {
    entry,
    /** Where the keypad covers the details, what the order will do is told in few words beside it. */
    isBrief: isCovering && entry !== undefined,
    onEntryDone: () => select(undefined),
    /** What a cell needs to be selected by a press. */
    cell: (name: Name) => ({
      isSelected: selected === name,
      onSelect: () => select(name),
    }),
  }
}
