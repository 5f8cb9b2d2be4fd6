/**
 * For each kind of write that charges the player again when it is repeated, creates the
 * data that it needs and prepares it.
 */
import {
  type BracketDetail,
  confirmWalletPin,
  type FlashDetail,
  getEngagement,
  getMyCompetitionPicks,
  getOrderActivity,
  getPortfolioV2,
  type PortfolioEntry,
  WalletApi,
} from '@quorvex/api'
import {
  useCreateContestParlay,
  useCreateWager,
  useEnterBracket,
  useFlashStake,
} from '@quorvex/exchange/engagements'
import type { PaymentApproval } from '@quorvex/exchange/gate'
import {
  useActOnParlay,
  useCreateParlay,
  usePlaceOrder,
  useSellOrder,
} from '@quorvex/exchange/orders'
import { parlayHash } from '@quorvex/exchange/outcomes'
import type { Payment } from '@quorvex/exchange/payments'
import {
  createSender,
  NotSentError,
  type PaymentKind,
  UnknownResultError,
} from '@quorvex/frame/writes'
import { makeDepositOrder, makeWithdrawOrder, runOrder } from '@quorvex/wallet/money'
import type { TestPlayer } from '../../controls'
import { control, place, sendAs } from '../service'

export const ALLOWED_LOCATION = { latitude: 39.74, longitude: -104.99 }
const FOR_MONEY = 'FOR_MONEY' as const
/**
 * The cast lets a single field stand for the whole approval, so code that reads another field of
 * it gets `undefined`.
 */
const approval = { paidFrom: 'cash' } as PaymentApproval

/** A write that is ready to be sent, and a function that counts how often the service has processed it. */
export type PreparedWrite = {
  useSend: () => () => Promise<unknown>
  count: () => Promise<number>
}

/**
 * Binds one fixed request to the hook that sends it. The hook runs inside `useSend`, not here, so
 * `useSend` has to be called while a component renders; the function it returns can then be called
 * later and repeatedly, with the same request object.
 */
export function prepareWrite<Request>(
  useWrite: () => { mutateAsync: (request: Request) => Promise<unknown> },
  request: Request,
  count: () => Promise<number>,
): PreparedWrite {
  return {
    useSend: () => {
      const { mutateAsync } = useWrite()
      return () => mutateAsync(request)
    },
    count,
  }
}

/** Creates a game, and returns the keys of the two outcomes of its Winner market. */
export async function newGame() {
  type Game = {
    contest_id: string
    outcomes: { order_context_hash: string; market: string; side: string }[]
  }
  const { contest_id, outcomes } = await control<Game>('/games', {})
  const hashOf = (side: string) =>
    outcomes.find(each => each.market === 'Winner' && each.side === side)?.order_context_hash ?? ''
  return { contest_id, home: hashOf('home'), away: hashOf('away') }
}

export const portfolioEntryOf = async (hash: string): Promise<PortfolioEntry | undefined> =>
  (await getPortfolioV2()).portfolio?.[hash]

const newContest = (engagement_type: string, details: object) =>
  control<{ engagement_key: string }>('/contests', { engagement_type, ...details })

/** Creates a contest that the player has joined, with coins to wager on new games. */
async function newWagerContest({ player_id }: TestPlayer, other: TestPlayer, gameCount: number) {
  const games = await Promise.all(Array.from({ length: gameCount }, newGame))
  for (const { away } of games) {
    // An order on `away` at 0.5 puts `home` on offer at 1 − 0.5 = 0.5, the outcome that the wagers
    // and parlays pick.
    await place(other, away, { price: 0.5, amount: 6 })
  }
  const { engagement_key } = await newContest('competition', {
    buy_in: 0,
    scoring_mode: 'net',
    starting_balance: 100,
    players: [player_id],
    contest_ids: games.map(({ contest_id }) => contest_id),
  })
  return { engagement_key, games }
}

/**
 * Grows with each prepared transfer (25, 26, 27 …), so two transfers prepared in the same run of
 * this module differ in amount.
 */
let nextAmount = 25

/** Prepares a deposit or withdrawal with a wallet that is set up for it. */
async function prepareTransfer(
  { player_id }: TestPlayer,
  type: string,
  makeOrder: typeof makeDepositOrder,
): Promise<PreparedWrite> {
  await control('/payments', { player_id, pin: '2468', methods: ['card', 'bank'], reset: 'week' })
  const { accounts = [] } = await WalletApi.getMyAccounts()
  const account = accounts.find(each => each.account_type === type && !each.ibt_placeholder)
  if (!account) throw new Error('No account')
  // The PIN has to equal the one set up above. It is confirmed here, ahead of `run`, so confirming
  // isn't part of the write that is sent.
  if (type === 'ach') await confirmWalletPin('2468', 'withdraw')
  // Adds up transactions page by page and ends at the first page without `item_orders`. Pages with
  // 3 and 1 transactions followed by an empty one give 3 + 1 + 0 = 4.
  const count = async (page = 0): Promise<number> => {
    const { item_orders = [], transactions = [] } = await WalletApi.getMyOrders(page)
    return item_orders.length === 0 ? 0 : transactions.length + (await count(page + 1))
  }
  const before = await count()
  const amount = nextAmount++
  // A card adds 4.5 %, rounded to whole cents: 25 × 104.5 = 2612.5, rounded to 2613, gives 26.13.
  // A bank transfer costs just the amount.
  const total = type === 'card' ? Math.round(amount * 104.5) / 100 : amount
  // Makes a new order on each call, unlike `prepareWrite`, which sends one request object again.
  // Amount, account and total stay the same between calls.
  const run = async () => {
    const billingAddressId = account.default_billing_address_id
    const location = { coordinates: ALLOWED_LOCATION }
    const order = await makeOrder(amount, account, total)
    const end = await runOrder(
      { ...order, account, billingAddressId, location, cvv: '123' },
      createSender(player_id),
    )
    // `runOrder` reports its end as a value. Turning the ends other than `done` into errors makes
    // `run` settle like a mutation: unknown and unsent writes keep their own error types, and the
    // rest become a plain error.
    if (end.kind === 'done') return end
    if (end.kind === 'unknown') throw new UnknownResultError('No answer yet')
    if (end.kind === 'kept back') throw new NotSentError()
    throw new Error(end.kind === 'failed' ? end.message : end.kind)
  }
  // Subtracting the earlier count leaves just the transfers made since the preparation. No hook is
  // needed, so `useSend` merely hands out `run`.
  return { useSend: () => run, count: async () => (await count()) - before }
}

export type Prepare = (player: TestPlayer, other: TestPlayer) => Promise<PreparedWrite>

/**
 * The `Record` type demands an entry for each `PaymentKind`, so a new kind doesn't compile until
 * it can be prepared here. Except for transfers, a preparation creates its own game or contest, so
 * its count starts from zero.
 */
export const PREPARE_PAYMENT: Record<PaymentKind, Prepare> = {
  buy: async () => {
    const { home } = await newGame()
    return prepareWrite(
      usePlaceOrder,
      { order_context_hash: home, price: 0.4, amount: 2, approval },
      async () => (await portfolioEntryOf(home))?.resting_buy_orders?.length ?? 0,
    )
  },
  sale: async (player, other) => {
    const { home, away } = await newGame()
    // 0.6 and 0.4 add up to 1, and 6 / 0.6 = 4 / 0.4 = 10, so the two orders match in price and
    // size. The player then has something to sell.
    await place(other, home, { price: 0.6, amount: 6 })
    const purchase = await place(player, away, { price: 0.4, amount: 4 })
    return prepareWrite(
      useSellOrder,
      { order_context_hash: away, price: 0.5, amount: 1, approval },
      async () => {
        const { activity = [] } = await getOrderActivity(purchase)
        return activity.filter(({ kind }) => kind === 'sale_placed').length
      },
    )
  },
  parlay: async () => {
    const games = await Promise.all([newGame(), newGame()])
    const legs = games.map(({ home }) => ({ order_context_hash: home, title: '', price: 0.5 }))
    // The key of the new parlay isn't known, so it is recognised by its legs. Both games are new,
    // which rules out older parlays; an entry without legs fails the test on the empty default.
    const isCreatedParlay = ({ legs = {} }: PortfolioEntry) =>
      games.every(({ home }) => home in legs)
    return prepareWrite(
      useCreateParlay,
      { legs, stake: 2, approval },
      async () =>
        Object.values((await getPortfolioV2()).portfolio ?? {}).filter(isCreatedParlay).length,
    )
  },
  bracket: async () => {
    // A limit of 2 leaves room for a repeated entry, so a duplicate can show up in the count.
    const { engagement_key } = await newContest('bracket', {
      buy_in: 2,
      max_brackets_per_player: 2,
    })
    const entry = {
      competition_id: engagement_key.replace('bracket:', ''),
      payment: { ...approval, amount: 2 },
    }
    const count = async () => {
      const { detail } = await getEngagement(engagement_key)
      return (detail as BracketDetail).my_entries?.length ?? 0
    }
    return prepareWrite(() => useEnterBracket(engagement_key), entry, count)
  },
  wager: async (player, other) => {
    const { engagement_key, games } = await newWagerContest(player, other, 1)
    const order_context_hash = games[0]?.home ?? ''
    const pick = { engagement_key, order_context_hash, stake: 5 }
    const count = async () => (await getMyCompetitionPicks(engagement_key)).picks?.length ?? 0
    return prepareWrite(() => useCreateWager(engagement_key), pick, count)
  },
  contestParlay: async (player, other) => {
    const { engagement_key, games } = await newWagerContest(player, other, 2)
    const legs = games.map(({ home }) => home)
    const parlay = { engagement_key, legs, stake: 5 }
    const count = async () => (await getMyCompetitionPicks(engagement_key)).parlays?.length ?? 0
    return prepareWrite(() => useCreateContestParlay(engagement_key), parlay, count)
  },
  flashStake: async () => {
    const { engagement_key } = await newContest('flash', { outcomes: ['Yes', 'No'] })
    const read = async () => {
      const { detail } = await getEngagement(engagement_key)
      return detail as FlashDetail
    }
    // The stake needs the id of an outcome, which creating the contest doesn't return, so the
    // contest is read back first.
    const [outcome] = (await read()).outcomes ?? []
    const stake = {
      flash_market_id: engagement_key.replace('flash:', ''),
      flash_market_outcome_id: outcome?.flash_market_outcome_id ?? '',
      stake: 2,
      payment: { paidFrom: 'zelto', amount: 2 } as Payment,
    }
    const count = async () => (await read()).my_entries?.length ?? 0
    return prepareWrite(() => useFlashStake(engagement_key), stake, count)
  },
  deposit: player => prepareTransfer(player, 'card', makeDepositOrder),
  // The other player offers 6 and the request takes 1, which leaves enough on offer for a repeated
  // take to be counted as well.
  parlayStake: async (_player, other) => {
    const games = await Promise.all([newGame(), newGame()])
    const { parlay } = await sendAs(other, '/markets/v2/parlays/parlay/create', {
      legs: games.map(({ home }) => ({ order_context_hash: home, odds: 100 })),
      offer_side: 'maker',
      offer_amt: 6,
      market_type: FOR_MONEY,
      location: ALLOWED_LOCATION,
    })
    return prepareWrite(
      useActOnParlay,
      { parlay_id: parlay.parlay_id, amount: 1, action: 'take', approval },
      async () =>
        (await portfolioEntryOf(parlayHash(parlay.parlay_id)))?.parlay_positions?.length ?? 0,
    )
  },
  // The order has the same form as in `buy`, but `h2h_id` addresses it to one opponent, and it is
  // counted among the challenges instead of the resting orders.
  challenge: async (_player, other) => {
    const { home } = await newGame()
    const challenge = { order_context_hash: home, price: 0.4, amount: 2, approval }
    return prepareWrite(
      usePlaceOrder,
      { ...challenge, h2h_id: other.player_id },
      async () => (await portfolioEntryOf(home))?.h2h_challenges?.length ?? 0,
    )
  },
  withdrawal: player => prepareTransfer(player, 'ach', makeWithdrawOrder),
}
