import { useEffect } from 'react'
import { create } from 'zustand'
import { storage } from './storage'

/** By name, what the device has told so far; null where it remembers nothing. */
const useTexts = create<Record<string, string | null>>(() => ({}))

/** What the device remembers under a name: read once, and the same for all who ask. Undefined until it has told. */
export function useRemembered(name: string | undefined): string | null | undefined {
  const text = useTexts(texts => (name === undefined ? undefined : texts[name]))
  useEffect(() => {
    if (name !== undefined) void recall(name)
  }, [name])
  return text
}

/** For those who need it before they are drawn. */
export async function recall(name: string): Promise<string | null> {
  if (!(name in useTexts.getState())) {
    const text = await storage.get(name).catch(() => null)
    // What was remembered meanwhile is newer.
    useTexts.setState(texts => ({ [name]: text, ...texts }))
  }
  return useTexts.getState()[name] ?? null
}

/** Holds at once, and until the app is closed where the device can't keep it. Null forgets it. */
export function remember(name: string, text: string | null) {
  useTexts.setState({ [name]: text })
  const keeping = text === null ? storage.remove(name) : storage.set(name, text)
  keeping.catch(() => undefined)
}
