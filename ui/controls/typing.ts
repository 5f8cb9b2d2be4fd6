import { type RefObject, useEffect } from 'react'
import type { View } from 'react-native'
import { createStore, useStore } from 'zustand'

const fields = createStore<View[]>(() => [])

/** Lets the rest of the app know which field has the cursor, or is to be corrected. */
export function useTellTyping(field: RefObject<View | null>, isTyped: boolean) {
  useEffect(() => {
    const view = field.current
    if (!isTyped || !view) return
    fields.setState(others => [...others, view], true)
    return () => fields.setState(others => others.filter(other => other !== view), true)
  }, [field, isTyped])
}

export function useTypedFields(): View[] {
  return useStore(fields)
}
