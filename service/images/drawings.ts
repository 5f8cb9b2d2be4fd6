import { drawCrest } from './crests'
import { drawLeagueLogo } from './leagueLogos'
import { drawPortrait } from './portraits'

const DRAW: Record<string, (name: string, detail?: string) => string | undefined> = {
  crests: drawCrest,
  portraits: drawPortrait,
  leagues: drawLeagueLogo,
}

/**
 * Draws a picture as SVG. The URL contains all that the drawing depends on, so nothing has to be stored. No
 * text from the URL gets into the SVG, so it can't inject a script.
 */
export function drawPicture(kind: string, file: string): string | undefined {
  if (!file.endsWith('.svg') || !Object.hasOwn(DRAW, kind)) return undefined
  const name = file.slice(0, -'.svg'.length)
  const [first = '', detail] = kind === 'leagues' ? [name] : name.split('-')
  const shapes = DRAW[kind]?.(first, detail)
  return (
    shapes &&
    `<svg xmlns="http://www.w3.org/2000/svg" width="48" height="48" viewBox="0 0 48 48">${shapes}</svg>`
  )
}
