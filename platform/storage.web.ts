import { withMemoryFallback } from './memoryStore'

/** Unencrypted storage for short texts. Secrets belong in `secureStore`. */
export const storage = withMemoryFallback({
  async get(key) {
    try {
      return localStorage.getItem(key)
    } catch {
      // The browser blocks the storage.
      return null
    }
  },
  set: async (key, value) => localStorage.setItem(key, value),
  remove: async key => localStorage.removeItem(key),
})
