import { serving } from './visitMemory'

/** Small texts kept in the browser, in the clear. */
export const storage = serving({
  async get(key) {
    try {
      return localStorage.getItem(key)
    } catch {
      // What is blocked holds nothing.
      return null
    }
  },
  set: async (key, value) => localStorage.setItem(key, value),
  remove: async key => localStorage.removeItem(key),
})
