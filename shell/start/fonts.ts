import { useFonts } from 'expo-font'
import { TYPEFACES } from './typefaces'

/** Whether the typefaces are there. One that can't be had leaves the device's own in its place. */
export function useAppFonts(): boolean {
  const [loaded, error] = useFonts(TYPEFACES)
  return loaded || error !== null
}
