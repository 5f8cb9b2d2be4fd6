import AsyncStorage from '@react-native-async-storage/async-storage'

/** Small texts kept on the device, in the clear. Secrets belong in the secure store. */
export const storage = {
  get: (key: string): Promise<string | null> => AsyncStorage.getItem(key),
  set: (key: string, value: string): Promise<void> => AsyncStorage.setItem(key, value),
  remove: (key: string): Promise<void> => AsyncStorage.removeItem(key),
}
