import type {
  BoardContest,
  BoardMarket,
  BoardSide,
  Id,
  OrderContextHash,
  PriceLevel,
} from '@quorvex/api'

/** The parts of an outcome's key, in their order, as in "team:9:102:home:team:4:-3.5". */
const KEY_PARTS = [
  'contestType',
  'contestId',
  'marketId',
  'side',
  'sideType',
  'sideId',
  'line',
] as const

type KeyPart = (typeof KEY_PARTS)[number]

export function parseOutcomeKey(hash: OrderContextHash): Record<KeyPart, string> {
  const texts = hash.split(':')
  const parts = KEY_PARTS.map((part, place) => [part, texts[place] ?? ''])
  return Object.fromEntries(parts) as Record<KeyPart, string>
}

function buildOutcomeKey(key: Record<KeyPart, Id | undefined>): OrderContextHash {
  return KEY_PARTS.map(part => key[part]).join(':')
}

/**
 * Returns the outcome's key for a price level on the board. The service may leave it out, mostly where nobody
 * has made an offer: then the key is built from its parts.
 */
export function outcomeKeyOf(
  { contest_type: contestType, contest_id: contestId }: BoardContest,
  { market_id: marketId }: BoardMarket,
  { side, side_type: sideType, side_id: sideId }: BoardSide,
  { order_context_hash, variable: line = 0 }: Partial<PriceLevel>,
): OrderContextHash {
  const key = { contestType, contestId, marketId, side, sideType, sideId, line }
  return order_context_hash || buildOutcomeKey(key)
}

/** Returns the key of the same outcome at another line. */
export function hashWithLine(hash: OrderContextHash, line: number): OrderContextHash {
  return buildOutcomeKey({ ...parseOutcomeKey(hash), line: String(line) })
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
 * Returns the key of the side that wins when this one loses. The other team's id isn't known here, so the key
 * keeps this team's id. The service identifies teams by `side`, so it still finds the order book.
 */
export function oppositeContextHash(
  hash: OrderContextHash | undefined,
): OrderContextHash | undefined {
  const key = parseOutcomeKey(hash ?? '')
  const side = OPPOSITE_SIDES[key.side]
  if (!side) return undefined
  // In a spread, the teams have opposite lines: −3.5 and +3.5.
  const line = isTeam(side) ? String(-Number(key.line)) : key.line
  return buildOutcomeKey({ ...key, side, line })
}

/**
 * Returns the same key for all outcome keys that belong to one order book. They can differ in `sideId`,
 * because `oppositeContextHash` changes the side but keeps the old team's id. So this removes the id. In a
 * market about a single team or athlete, the id stays, because each of them has a separate book.
 */
export function orderBookKey(hash: OrderContextHash): string {
  const key = parseOutcomeKey(hash)
  const isIdentifiedBySide = isTeam(key.side) || key.sideType === 'side'
  return isIdentifiedBySide ? buildOutcomeKey({ ...key, sideId: '' }) : hash
}

function isTeam(side: string): boolean {
  return side === 'home' || side === 'away'
}

/** Returns the key under which the portfolio lists a parlay, among the keys of outcomes. */
export function parlayHash(parlayId: Id): OrderContextHash {
  return `parlay:${parlayId}`
}

export function isParlayHash(hash: OrderContextHash): boolean {
  return parseOutcomeKey(hash).contestType === 'parlay'
}
