import type {
  BoardContest,
  BoardMarket,
  BoardSide,
  Id,
  OrderContextHash,
  PriceLevel,
} from '@quorvex/api'

/** What an outcome's key says, in its order: "team:9:102:home:team:4:-3.5". */
const PARTS = [
  'contestType',
  'contestId',
  'marketId',
  'side',
  'sideType',
  'sideId',
  'line',
] as const

type Part = (typeof PARTS)[number]

export function readOutcomeKey(hash: OrderContextHash): Record<Part, string> {
  const texts = hash.split(':')
  const parts = PARTS.map((part, place) => [part, texts[place] ?? ''])
  return Object.fromEntries(parts) as Record<Part, string>
}

function writeOutcomeKey(key: Record<Part, Id | undefined>): OrderContextHash {
  return PARTS.map(part => key[part]).join(':')
}

/** The key of what a board offers at a line. It may come without one, above all where nobody has offered anything. */
export function offerKey(
  { contest_type: contestType, contest_id: contestId }: BoardContest,
  { market_id: marketId }: BoardMarket,
  { side, side_type: sideType, side_id: sideId }: BoardSide,
  { order_context_hash, variable: line = 0 }: Partial<PriceLevel>,
): OrderContextHash {
  const key = { contestType, contestId, marketId, side, sideType, sideId, line }
  return order_context_hash || writeOutcomeKey(key)
}

/** The key of the same outcome at another line. */
export function hashWithLine(hash: OrderContextHash, line: number): OrderContextHash {
  return writeOutcomeKey({ ...readOutcomeKey(hash), line: String(line) })
}

const OPPOSITE_SIDES: Record<string, string> = {
  over: 'under',
  under: 'over',
  home: 'away',
  away: 'home',
  yes: 'no',
  no: 'yes',
}

/**
 * The key of the side that wins when this one loses. The other team's id isn't known here: the key
 * keeps this team's, and the service finds the order book by the side.
 */
export function oppositeContextHash(
  hash: OrderContextHash | undefined,
): OrderContextHash | undefined {
  const key = readOutcomeKey(hash ?? '')
  const side = OPPOSITE_SIDES[key.side]
  if (!side) return undefined
  // A spread gives one team what it takes from the other.
  const line = isTeam(side) ? String(-Number(key.line)) : key.line
  return writeOutcomeKey({ ...key, side, line })
}

/**
 * The same for all keys of one order book: an opposite key keeps the id of the side that it was made
 * from. Only where the id names whom the market is about does it tell two books apart.
 */
export function bookKey(hash: OrderContextHash): string {
  const key = readOutcomeKey(hash)
  const isOnSide = isTeam(key.side) || key.sideType === 'side'
  return isOnSide ? writeOutcomeKey({ ...key, sideId: '' }) : hash
}

function isTeam(side: string): boolean {
  return side === 'home' || side === 'away'
}

/** A parlay stands in the player's books beside the outcomes. */
export function parlayHash(parlayId: Id): OrderContextHash {
  return `parlay:${parlayId}`
}

export function isParlayHash(hash: OrderContextHash): boolean {
  return readOutcomeKey(hash).contestType === 'parlay'
}
