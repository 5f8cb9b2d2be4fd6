/** The formats in which a player can see prices. */
export type OddsFormat = 'cents' | 'american' | 'percent'

/** Words that stand for each format in the service's free-text options. The first format with a match counts. */
const OPTION_WORDS: Record<OddsFormat, string[]> = {
  american: ['american'],
  percent: ['percent', 'implied', 'probability %'],
  cents: ['cents'],
}

/** Converts the service's option to a format. Unknown options count as cents. */
export function normalizeOddsFormat(option = ''): OddsFormat {
  const text = option.toLowerCase()
  const named = Object.entries(OPTION_WORDS).find(([, words]) =>
    words.some(word => text.includes(word)),
  )
  return (named?.[0] as OddsFormat | undefined) ?? 'cents'
}
