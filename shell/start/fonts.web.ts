import { TYPEFACES } from './typefaces'

let areDeclared = false

/** Always true, because browsers load fonts when a text needs them, and reserve the text's space until then. */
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
