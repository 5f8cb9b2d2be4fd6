import AsyncStorage from '@react-native-async-storage/async-storage'
import { serving } from './visitMemory'

/** Small texts kept on the device, in the clear. Secrets belong in the secure store. */
export const storage = serving({
  get: key => AsyncStorage.getItem(key),
  set: (key, value) => AsyncStorage.setItem(key, value),
  remove: key => AsyncStorage.removeItem(key),
})
