import type { MarketDefinition, OrderContextHash } from '@quorvex/api'

const SIDE_FIELD = 3
const LINE_FIELD = 6

const OPPOSITE_SIDES: Record<string, string> = {
  over: 'under',
  under: 'over',
  home: 'away',
  away: 'home',
  yes: 'no',
  no: 'yes',
}

/** The key of the same outcome at another line. */
export function hashWithLine(hash: OrderContextHash, line: number): OrderContextHash {
  return hash.slice(0, hash.lastIndexOf(':') + 1) + line
}

/**
 * The key of the side that wins when this one loses. The other team's id isn't known here: the key
 * keeps this team's, and the service finds the order book by the side.
 */
export function oppositeContextHash(
  hash: OrderContextHash | undefined,
): OrderContextHash | undefined {
  const fields = hash?.split(':') ?? []
  const side = OPPOSITE_SIDES[fields[SIDE_FIELD] ?? '']
  if (!side) return undefined
  fields[SIDE_FIELD] = side
  // A spread gives one team what it takes from the other.
  if (side === 'home' || side === 'away') fields[LINE_FIELD] = String(-Number(fields[LINE_FIELD]))
  return fields.join(':')
}

/** A line as players read it: "+3.5" when `signed`. */
export function formatLine(line: number, signed = false): string {
  return signed && line > 0 ? `+${line}` : String(line)
}

/** What an outcome's title may name. */
export type TitleValues = {
  team?: string
  athlete?: string
  tournament?: string
  /** The line, as text. */
  var_1?: string
  stat?: string
}

const COMPETITORS = ['team', 'athlete', 'tournament'] as const

/** A side's title, or nothing while a competitor that it names isn't known. */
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
