import { type TextStore, visitMemory } from './visitMemory'

const memory = visitMemory()

/** Small texts kept in the browser, in the clear. Blocked or full, it serves for this visit. */
export const storage: TextStore = {
  async get(key) {
    const remembered = await memory.get(key)
    if (remembered !== null) return remembered
    try {
      return localStorage.getItem(key)
    } catch {
      return null
    }
  },
  async set(key, value) {
    try {
      localStorage.setItem(key, value)
      await memory.remove(key)
    } catch {
      await memory.set(key, value)
    }
  },
  async remove(key) {
    await memory.remove(key)
    try {
      localStorage.removeItem(key)
    } catch {
      // What is blocked holds nothing.
    }
  },
}
