import type { MarketDefinition } from '@quorvex/api'

/** Formats the line of a spread or total. Spreads are `signed`: "+3.5". */
export function formatLine(line: number, signed = false): string {
  return signed && line > 0 ? `+${line}` : String(line)
}

/** Values for the placeholders in an outcome's title. */
type TitleValues = {
  team?: string
  athlete?: string
  tournament?: string
  /** The line, as text. */
  var_1?: string
  stat?: string
}

const COMPETITORS = ['team', 'athlete', 'tournament'] as const

/** Returns the title of a side, or undefined while the name of its team, athlete or tournament isn't known. */
export function renderOutcomeTitle(
  definition: MarketDefinition,
  side: string,
  values: TitleValues,
): string | undefined {
  const template = definition.side_options?.find(option => option.side === side)?.parseable_title
  if (!template) return undefined
  if (COMPETITORS.some(name => template.includes(`{${name}}`) && !values[name])) return undefined

  const texts = new Map<string, string | undefined>(Object.entries(values))
  texts.set('stat', (values.stat || definition.stat)?.replaceAll('_', ' '))
  const title = template.replace(
    /\{(team|athlete|tournament|var_1|stat)\}/g,
    (_placeholder, name: string) => texts.get(name) ?? '',
  )
  return title.replace(/\s+/g, ' ').trim() || undefined
}
