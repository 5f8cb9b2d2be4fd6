import { Platform } from 'react-native'

/** Tells whether a button is the chosen one: Android calls it selected, browsers pressed. */
export function selectedState(selected: boolean | undefined) {
  return Platform.OS === 'web' ? { 'aria-pressed': selected } : { 'aria-selected': selected }
}
