export type TextStore = {
  get: (key: string) => Promise<string | null>
  set: (key: string, value: string) => Promise<void>
  remove: (key: string) => Promise<void>
}

/** Remembers until the app is closed, where a browser lets a page keep nothing. */
export function visitMemory(): TextStore {
  const texts = new Map<string, string>()
  return {
    get: async key => texts.get(key) ?? null,
    set: async (key, value) => void texts.set(key, value),
    remove: async key => void texts.delete(key),
  }
}
