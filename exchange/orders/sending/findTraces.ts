import {
  type ContestType,
  getPortfolioHistoryV2,
  type MarketType,
  type OrderContextHash,
  type PortfolioEntry,
} from '@quorvex/api'
import { readSportsEvent } from '@quorvex/exchange/board'
import { type PortfolioBooks, readBooks } from '@quorvex/exchange/books'
import { readOutcomeKey } from '@quorvex/exchange/outcomes'
import { gameStatus } from '@quorvex/exchange/schedule'
import { type OpenWrite, type Trace, UnheardAnswer } from '@quorvex/frame/writes'
import { serviceTime } from '@quorvex/platform/serviceTime'
import { ORDER_WORDS, type Placed } from './placed'

const DAY_MS = 86_400_000

/**
 * Looks in the open books, then in what has settled since: a game that is over leaves the books. What never
 * filled leaves no history either, so once one of its games is over, finding nothing proves nothing.
 */
export async function findTraces(
  { known = [], leftAtThere }: Pick<OpenWrite, 'known' | 'leftAtThere'>,
  outcomes: OrderContextHash[],
  tracesIn: (books: PortfolioBooks) => Trace<Placed>[] | Promise<Trace<Placed>[]>,
): Promise<Trace<Placed>[]> {
  const newIn = async (books: PortfolioBooks) =>
    (await tracesIn(books)).filter(({ name }) => name === undefined || !known.includes(name))
  const open = await newIn(await readBooks())
  if (open.length > 0) return open
  const settled = await newIn(await readSettled(leftAtThere))
  if (settled.length > 0) {
    // The answer is written into the open books, where it has no place any more.
    return settled.map(trace => ({ ...trace, answer: { ...trace.answer, portfolio_entry: null } }))
  }
  if ((await Promise.all(outcomes.map(isOver))).includes(true)) {
    throw new UnheardAnswer(ORDER_WORDS.unclear)
  }
  return []
}

/** Of a game that the service doesn't know any more nobody can say that it still runs. */
async function isOver(hash: OrderContextHash): Promise<boolean> {
  const { contestId, contestType } = readOutcomeKey(hash)
  const contest = await readSportsEvent(contestId, contestType as ContestType)
  return contest === null || gameStatus(contest).closed
}

async function readSettled(since: number): Promise<PortfolioBooks> {
  const from = new Date(since - DAY_MS).toISOString()
  const to = new Date(serviceTime().getTime() + DAY_MS).toISOString()
  const read = async (market_type: MarketType, cursor?: string): Promise<PortfolioEntry[]> => {
    const query = { market_type, from, to, cursor, limit: 100 }
    const { entries = [], pagination } = await getPortfolioHistoryV2(query)
    const next = pagination?.has_more && pagination.next_cursor
    return next ? [...entries, ...(await read(market_type, next))] : entries
  }
  const [FOR_MONEY, FREE] = await Promise.all([read('FOR_MONEY'), read('FREE')])
  return { FOR_MONEY: byOutcome(FOR_MONEY), FREE: byOutcome(FREE) }
}

function byOutcome(entries: PortfolioEntry[]) {
  return Object.fromEntries(entries.map(entry => [entry.order_context_hash, entry]))
}
