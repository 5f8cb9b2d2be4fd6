import { Platform } from 'react-native'

/**
 * Returns the prop that tells screen readers whether a button is selected. Browsers expect `aria-pressed` on
 * buttons.
 */
export function selectedState(selected: boolean | undefined) {
  return Platform.OS === 'web' ? { 'aria-pressed': selected } : { 'aria-selected': selected }
}
