import { useEffect } from 'react'
import { create } from 'zustand'
import { storage } from './storage'

/** The texts read from storage so far, by name. Null if there is none. */
const useTextCache = create<Record<string, string | null>>(() => ({}))

/**
 * Returns the text stored under a name, and re-renders when it changes. Undefined until it has been read from
 * storage.
 */
export function useStoredText(name: string | undefined): string | null | undefined {
  const text = useTextCache(texts => (name === undefined ? undefined : texts[name]))
  useEffect(() => {
    if (name !== undefined) void readStoredText(name)
  }, [name])
  return text
}

/** Returns the text stored under a name. For code that needs it before the first render. */
export async function readStoredText(name: string): Promise<string | null> {
  if (!(name in useTextCache.getState())) {
    const text = await storage.get(name).catch(() => null)
    // A text that was saved during the read is newer.
    useTextCache.setState(texts => ({ [name]: text, ...texts }))
  }
  return useTextCache.getState()[name] ?? null
}

/**
 * Saves a text under a name, or removes it if `text` is null. Components get it at once. If the storage is
 * full or blocked, it lasts until the app is closed.
 */
export function storeText(name: string, text: string | null) {
  useTextCache.setState({ [name]: text })
  const saving = text === null ? storage.remove(name) : storage.set(name, text)
  saving.catch(() => undefined)
}
