import { useFonts } from 'expo-font'
import { TYPEFACES } from './typefaces'

/** Whether the fonts have loaded. If that fails, the app uses the device's own font. */
export function useAppFonts(): boolean {
  const [loaded, error] = useFonts(TYPEFACES)
  return loaded || error !== null
}
