import { TYPEFACES } from './typefaces'

let areDeclared = false

/** A browser fetches by itself what a text needs, and keeps the text's room until it is there. */
export function useAppFonts(): boolean {
  if (!areDeclared) declareTypefaces()
  areDeclared = true
  return true
}

function declareTypefaces() {
  const style = document.createElement('style')
  style.textContent = Object.entries(TYPEFACES)
    .map(([name, file]) => `@font-face{font-family:${name};src:url(${file});font-display:block}`)
    .join('')
  document.head.append(style)
}
