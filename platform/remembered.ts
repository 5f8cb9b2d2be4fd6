import { useEffect } from 'react'
import { create } from 'zustand'
import { storage } from './storage'

/** The texts read from storage so far, by name. Null if there is none. */
const useTexts = create<Record<string, string | null>>(() => ({}))

/**
 * Returns the text stored under a name, and re-renders when it changes. Undefined until it has been read from
 * storage.
 */
export function useRemembered(name: string | undefined): string | null | undefined {
  const text = useTexts(texts => (name === undefined ? undefined : texts[name]))
  useEffect(() => {
    if (name !== undefined) void recall(name)
  }, [name])
  return text
}

/** Returns the text stored under a name. For code that needs it before the first render. */
export async function recall(name: string): Promise<string | null> {
  if (!(name in useTexts.getState())) {
    const text = await storage.get(name).catch(() => null)
    // A text that was saved during the read is newer.
    useTexts.setState(texts => ({ [name]: text, ...texts }))
  }
  return useTexts.getState()[name] ?? null
}

/**
 * Saves a text under a name, or removes it if `text` is null. Components get it at once. If the storage is
 * full or blocked, it lasts until the app is closed.
 */
export function remember(name: string, text: string | null) {
  useTexts.setState({ [name]: text })
  const keeping = text === null ? storage.remove(name) : storage.set(name, text)
  keeping.catch(() => undefined)
}
