import { drawCrest } from './crests'
import { drawLeagueMark } from './leagueMarks'
import { drawPortrait } from './portraits'

const DRAW: Record<string, (name: string, detail?: string) => string | undefined> = {
  crests: drawCrest,
  portraits: drawPortrait,
  leagues: drawLeagueMark,
}

/**
 * The pictures that the service draws itself. The address says all that a drawing needs, so nothing
 * is kept or looked up. None of its text gets into the picture.
 */
export function drawing(kind: string, file: string): string | undefined {
  if (!file.endsWith('.svg') || !Object.hasOwn(DRAW, kind)) return undefined
  const name = file.slice(0, -'.svg'.length)
  const [first = '', detail] = kind === 'leagues' ? [name] : name.split('-')
  const shapes = DRAW[kind]?.(first, detail)
  return (
    shapes &&
    `<svg xmlns="http://www.w3.org/2000/svg" width="48" height="48" viewBox="0 0 48 48">${shapes}</svg>`
  )
}
