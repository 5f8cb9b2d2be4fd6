/*
 * Runs the searches of several order kinds against mocked books, history and game statuses, and
 * reduces each result to one word. A trace means "found", an empty list "nothing", and an
 * `UnheardAnswer` "unclear". The history mock keeps settled entries on its second page, so those
 * cases pass only if the search follows the cursor.
 */
import {
  getBulkEvents,
  getPortfolioHistoryV2,
  getPortfolioV2,
  type PortfolioEntry,
} from '@quorvex/api'
import { type Trace, UnheardAnswer } from '@quorvex/frame/writes'
import { ACCEPTANCE } from './acceptances'
import { PARLAY, PARLAY_STAKE } from './parlays'
import type { Placed } from './placed'

// Only the three requests are replaced. The rest of the module stays real, so code that imports
// other things from it keeps working.
jest.mock('@quorvex/api', () => ({
  ...jest.requireActual('@quorvex/api'),
  getBulkEvents: jest.fn(),
  getPortfolioHistoryV2: jest.fn(),
  getPortfolioV2: jest.fn(),
}))

const GAME = 'team:9:102:home:team:4:0'
/**
 * The same entry serves as an open and as a settled one: what identifies it is order 4 with the
 * status `accepted`.
 */
const accepted: PortfolioEntry = {
  order_context_hash: GAME,
  h2h_challenges: [{ order_id: 4, order_context_hash: GAME, status: 'accepted' }],
}
const parlay: PortfolioEntry = {
  order_context_hash: 'parlay:7',
  parlay: { parlay_id: 7, legs: 2, offer_side: 'taker', offer_amt: 5 },
  invested: 5,
  settled_at: '2026-03-05T19:30:00.000Z',
}

/**
 * With nothing known beforehand, each matching trace counts as new. `leftAtThere` sets the start
 * of the history that is searched, one day earlier.
 */
const sent = { id: 'a', known: [] as string[], leftAtThere: Date.now() }
const acceptance = () => ACCEPTANCE.traces({ orderId: 4, hash: GAME }, sent)
const offer = () => PARLAY.traces({ legs: [GAME, 'team:8:1:home'], amount: 5 }, sent)
const stake = (amount: number, known: string[] = []) =>
  PARLAY_STAKE.traces({ hash: 'parlay:7', side: 'taker', amount }, { ...sent, known })

type Records = { open?: PortfolioEntry; settled?: PortfolioEntry; status: string }

// The status matters only when neither the books nor the history has a trace. A live game then
// gives "nothing", while for an acceptance or a parlay offer a closed one gives "unclear", because
// an unfilled order may have vanished with it.
test.each<[string, () => Promise<Trace<Placed>[]>, Records, 'found' | 'nothing' | 'unclear']>([
  ['an acceptance in the books', acceptance, { open: accepted, status: 'live' }, 'found'],
  ['an acceptance that has settled', acceptance, { settled: accepted, status: 'final' }, 'found'],
  ['no acceptance while the game runs', acceptance, { status: 'live' }, 'nothing'],
  ['no acceptance after the game', acceptance, { status: 'final' }, 'unclear'],
  ['no acceptance in a game called off', acceptance, { status: 'postponed' }, 'unclear'],
  ['no parlay while its games run', offer, { status: 'live' }, 'nothing'],
  ['no parlay after a game of it', offer, { status: 'final' }, 'unclear'],
  ['a stake that has settled', () => stake(5), { settled: parlay, status: 'final' }, 'found'],
  [
    'a stake that may be a part of what has settled',
    () => stake(3, ['parlay:7 taker 200 0']),
    { settled: parlay, status: 'final' },
    'unclear',
  ],
  ['no stake anywhere', () => stake(5), { status: 'final' }, 'nothing'],
])('%s', async (_records, look, { open, settled, status }, expected) => {
  jest
    .mocked(getPortfolioV2)
    .mockResolvedValue({ portfolio: open && { [open.order_context_hash]: open } })
  // The latest page is full of others.
  jest
    .mocked(getPortfolioHistoryV2)
    .mockImplementation(async ({ market_type, cursor }) =>
      cursor
        ? { entries: settled && market_type === 'FOR_MONEY' ? [settled] : [] }
        : { entries: [], pagination: { has_more: true, next_cursor: 'next' } },
    )
  // Every game that is asked for gets the same status, so both legs of the parlay run or are over
  // together.
  jest.mocked(getBulkEvents).mockImplementation(async ({ values }) => ({
    events: values.map(event_id => ({ event_id, status })),
  }))
  const end = await look().then(
    ([trace]) => {
      if (!trace) return 'nothing'
      // A settled trace has to come back with a null entry, or applying the answer would put it
      // back into the open books. In those cases `open` is undefined, so null is expected.
      expect(trace.answer.portfolio_entry).toBe(open ?? null)
      return 'found'
    },
    failure => {
      // Other failures are thrown again, so that a broken mock or request can't pass for
      // "unclear".
      if (failure instanceof UnheardAnswer) return 'unclear'
      throw failure
    },
  )
  expect(end).toBe(expected)
})
