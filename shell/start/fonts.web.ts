import { Barlow_400Regular } from '@expo-google-fonts/barlow/400Regular'
import { Barlow_500Medium } from '@expo-google-fonts/barlow/500Medium'
import { Barlow_600SemiBold } from '@expo-google-fonts/barlow/600SemiBold'
import { Barlow_700Bold } from '@expo-google-fonts/barlow/700Bold'
import { IBMPlexSans_500Medium } from '@expo-google-fonts/ibm-plex-sans/500Medium'
import { IBMPlexSans_600SemiBold } from '@expo-google-fonts/ibm-plex-sans/600SemiBold'

/** A browser fetches by itself what a text needs, and keeps the text's room until it is there. */
const FACES = {
  'Barlow-Regular': Barlow_400Regular,
  'Barlow-Medium': Barlow_500Medium,
  'Barlow-SemiBold': Barlow_600SemiBold,
  'Barlow-Bold': Barlow_700Bold,
  'IBMPlexSans-Medium': IBMPlexSans_500Medium,
  'IBMPlexSans-SemiBold': IBMPlexSans_600SemiBold,
}

let areDeclared = false

export function useAppFonts(): boolean {
  if (!areDeclared) declareFaces()
  return true
}

export function declareFaces() {
  areDeclared = true
  const style = document.createElement('style')
  style.textContent = Object.entries(FACES)
    .map(([name, file]) => `@font-face{font-family:${name};src:url(${file});font-display:block}`)
    .join('')
  document.head.append(style)
}
