/** How a player reads prices. */
export type OddsFormat = 'cents' | 'american' | 'percent'

/** The service words its options freely; the first format of whose words it uses one decides. */
const WORDS: Record<OddsFormat, string[]> = {
  american: ['american'],
  percent: ['percent', 'implied', 'probability %'],
  cents: ['cents'],
}

/** Whatever the service holds for a player: an unknown format reads as cents. */
export function normalizeOddsFormat(option = ''): OddsFormat {
  const text = option.toLowerCase()
  const named = Object.entries(WORDS).find(([, words]) => words.some(word => text.includes(word)))
  return (named?.[0] as OddsFormat | undefined) ?? 'cents'
}
