import AsyncStorage from '@react-native-async-storage/async-storage'
import { withMemoryFallback } from './memoryStore'

/** Unencrypted storage for short texts. Secrets belong in `secureStore`. */
export const storage = withMemoryFallback({
  get: key => AsyncStorage.getItem(key),
  set: (key, value) => AsyncStorage.setItem(key, value),
  remove: key => AsyncStorage.removeItem(key),
})
