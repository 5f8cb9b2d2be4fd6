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

/** What the device doesn't take, because it is full or blocked, is remembered for this visit all the same. */
export function serving(device: TextStore): TextStore {
  const memory = visitMemory()
  return {
    get: async key => (await memory.get(key)) ?? device.get(key),
    async set(key, value) {
      await device.set(key, value).then(
        () => memory.remove(key),
        () => memory.set(key, value),
      )
    },
    async remove(key) {
      await memory.remove(key)
      await device.remove(key).catch(() => undefined)
    },
  }
}
