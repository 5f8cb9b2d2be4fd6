export type TextStore = {
  get: (key: string) => Promise<string | null>
  set: (key: string, value: string) => Promise<void>
  remove: (key: string) => Promise<void>
}

/** Keeps texts in memory until the app is closed. For browsers that block storage. */
export function createMemoryStore(): TextStore {
  const texts = new Map<string, string>()
  return {
    get: async key => texts.get(key) ?? null,
    set: async (key, value) => void texts.set(key, value),
    remove: async key => void texts.delete(key),
  }
}

/**
 * Wraps the device's storage: texts that it can't store, because it is full or blocked, stay in memory until
 * the app is closed.
 */
export function withMemoryFallback(deviceStore: TextStore): TextStore {
  const memory = createMemoryStore()
  return {
    get: async key => (await memory.get(key)) ?? deviceStore.get(key),
    async set(key, value) {
      await deviceStore.set(key, value).then(
        () => memory.remove(key),
        () => memory.set(key, value),
      )
    },
    async remove(key) {
      await memory.remove(key)
      await deviceStore.remove(key).catch(() => undefined)
    },
  }
}
