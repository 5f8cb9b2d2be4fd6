import { type RefObject, useEffect } from 'react'
import type { View } from 'react-native'
import { createStore, useStore } from 'zustand'

type Typing = {
  /** The field with the cursor. */
  field: View | null
  /** How many fields hold text that the player typed. */
  drafts: number
}

const typing = createStore<Typing>(() => ({ field: null, drafts: 0 }))

/** Lets the rest of the app know what the player types into a field. */
export function useTellTyping(field: RefObject<View | null>, isFocused: boolean, isDraft: boolean) {
  useEffect(() => {
    if (!isFocused) return
    const view = field.current
    typing.setState({ field: view })
    return () => {
      // The next field may have taken over already.
      if (typing.getState().field === view) typing.setState({ field: null })
    }
  }, [field, isFocused])

  useEffect(() => {
    if (!isDraft) return
    typing.setState(({ drafts }) => ({ drafts: drafts + 1 }))
    return () => typing.setState(({ drafts }) => ({ drafts: drafts - 1 }))
  }, [isDraft])
}

export function useTypedField(): View | null {
  return useStore(typing, ({ field }) => field)
}

export function useIsTyping(): boolean {
  return useTypedField() !== null
}

/** Whether text would be lost if the app restarted. */
export function useHasDrafts(): boolean {
  return useStore(typing, ({ drafts }) => drafts > 0)
}
