import { type RefObject, useEffect } from 'react'
import type { View } from 'react-native'
import { createStore, useStore } from 'zustand'

const typing = createStore<{ field: View | null }>(() => ({ field: null }))

/** Lets the rest of the app know which field has the cursor. */
export function useTellTyping(field: RefObject<View | null>, isFocused: boolean) {
  useEffect(() => {
    if (!isFocused) return
    const view = field.current
    typing.setState({ field: view })
    return () => {
      // The next field may have taken over already.
      if (typing.getState().field === view) typing.setState({ field: null })
    }
  }, [field, isFocused])
}

export function useTypedField(): View | null {
  return useStore(typing, ({ field }) => field)
}
