/*
 * Pins down which verdict `decideMoneyGate` reaches for a given amount and player, and which one
 * wins when several conditions fail at once. Each case spreads a few overrides over `READY`, a
 * player whom nothing holds back, so a row names just the conditions that matter to it. The large
 * table checks the kind of decision and whether it lets the player pay. The tests after it check
 * what that table leaves out: the balance named in the approval, the wording, the missing amount
 * and the buttons.
 */
import { decideMoneyGate, type MoneyGateContext } from './decideMoneyGate'

const ALLOWED = { status: 'allowed' } as const
const BLOCKED = { status: 'blocked', stateName: 'Utah' } as const
const UNKNOWN = { status: 'unknown' } as const

/**
 * With no `marketType` or `purse`, this context stands for a plain order paid in cash. The balance
 * of 10 sets the limit that the amounts below play against: 10 still passes, because the gate
 * compares with `<=`, and 11 is refused.
 */
const READY: MoneyGateContext = {
  authenticated: true,
  isVerified: true,
  profileReady: true,
  underAge: false,
  balanceKind: 'cash',
  balanceAmount: 10,
  location: ALLOWED,
}
/**
 * Both flags fail together, so the result also shows their order: the gate looks at `profileReady`
 * first and answers `profile_incomplete`. Rows that expect `unverified` override `isVerified`
 * alone.
 */
const UNVERIFIED = { isVerified: false, profileReady: false }
const PROMO = { balanceKind: 'promo' } as const
/**
 * The blocked location is included on purpose. A row that still ends in `ok` proves that paying
 * with coins never consults the location.
 */
const ZELTO = { balanceKind: 'zelto', location: BLOCKED } as const
const PRACTICE = { marketType: 'FREE' } as const
const ACCEPTANCE = { isAcceptingChallenge: true } as const
/**
 * With this flag the chosen balance no longer decides what pays. Practice requests are checked
 * against coins even if cash is chosen, while other requests are refused unless cash is chosen.
 */
const DEFAULT_BALANCE = { usesDefaultBalance: true } as const
const REAL = { marketType: 'FOR_MONEY' } as const

// The columns are the promise, the amount, the overrides and the expected kind. An amount of 0
// keeps a shortage of cash or coins from being the reason for a refusal, so another condition must
// explain it. Larger amounts test the order of checks: 25 against a balance of 10 with an unknown
// location gives `insufficient_cash`, as only a blocked location outranks missing funds.
test.each<[string, number, Partial<MoneyGateContext>, string]>([
  ['nobody can buy on a game that is over', 0, { isClosed: true, authenticated: false }, 'closed'],
  ['a position can’t be sold once its game is over', 0, { isClosed: true, isSale: true }, 'closed'],
  ['visitors have to sign up first', 0, { authenticated: false, ...BLOCKED }, 'signed_out'],

  [
    'a practice position is sold anywhere',
    0,
    { isSale: true, ...PRACTICE, location: BLOCKED },
    'ok',
  ],
  ['a sale needs no verified identity', 0, { isSale: true, ...UNVERIFIED, underAge: true }, 'ok'],
  ['a sale ignores the chosen balance', 0, { isSale: true, ...REAL, balanceKind: 'zelto' }, 'ok'],
  ['a sale needs a known location', 0, { isSale: true, location: UNKNOWN }, 'location_unknown'],

  [
    'a practice challenge works anywhere',
    0,
    { ...ACCEPTANCE, ...PRACTICE, location: BLOCKED },
    'ok',
  ],
  [
    'a real-money challenge can be accepted at once with cash',
    10,
    { ...ACCEPTANCE, ...REAL },
    'ok',
  ],
  [
    'cash pays for a real-money challenge even if coins are chosen',
    10,
    { ...ACCEPTANCE, ...REAL, balanceKind: 'zelto' },
    'cash_pays',
  ],
  [
    'cash pays for a challenge even if promo is chosen',
    10,
    { ...ACCEPTANCE, ...PROMO },
    'cash_pays',
  ],
  [
    'cash pays for a challenge even if the chosen balance isn’t known',
    10,
    { ...ACCEPTANCE, balanceKind: undefined },
    'cash_pays',
  ],
  ['a challenge needs enough cash', 11, { ...ACCEPTANCE, ...REAL }, 'insufficient_cash'],
  [
    'a challenge needs a verified identity',
    0,
    { ...ACCEPTANCE, ...REAL, isVerified: false },
    'unverified',
  ],
  [
    'a challenge can’t be accepted at a blocked location',
    0,
    { ...ACCEPTANCE, ...UNVERIFIED, location: BLOCKED },
    'location_blocked',
  ],
  [
    'a challenge doesn’t wait for the location check',
    0,
    { ...ACCEPTANCE, location: UNKNOWN },
    'ok',
  ],

  [
    'a request that can’t name its balance can’t be paid with promo funds',
    5,
    { ...DEFAULT_BALANCE, ...REAL, ...PROMO },
    'wrong_unit',
  ],
  [
    'a real-money request that can’t name its balance can’t be paid with coins',
    5,
    { ...DEFAULT_BALANCE, balanceKind: 'zelto' },
    'wrong_unit',
  ],
  [
    'the location is checked before the balance',
    5,
    { ...DEFAULT_BALANCE, ...ZELTO },
    'location_blocked',
  ],
  [
    'a practice request takes coins even if cash is chosen',
    5,
    { ...DEFAULT_BALANCE, ...PRACTICE },
    'ok',
  ],
  [
    'a practice request needs enough coins',
    11,
    { ...DEFAULT_BALANCE, ...PRACTICE },
    'insufficient_zelto',
  ],
  [
    'a request that can’t name its balance is paid with cash',
    5,
    { ...DEFAULT_BALANCE, ...REAL },
    'ok',
  ],

  ['a free practice contest can’t be entered with cash chosen', 0, PRACTICE, 'wrong_unit'],
  ['a real-money contest can’t be paid with coins', 5, { ...REAL, ...ZELTO }, 'wrong_unit'],
  ['nothing is paid without a chosen balance', 0, { balanceKind: undefined }, 'balance_unknown'],
  ['a sale needs no chosen balance', 0, { isSale: true, balanceKind: undefined }, 'ok'],
  ['a free real-money contest can’t be entered with coins', 0, { ...REAL, ...ZELTO }, 'wrong_unit'],
  [
    'a free real-money contest needs a verified identity',
    0,
    { ...REAL, isVerified: false },
    'unverified',
  ],
  [
    'a free real-money contest needs an allowed location',
    0,
    { ...REAL, location: BLOCKED },
    'location_blocked',
  ],
  ['a stake can’t exceed the contest’s purse', 6, { ...PRACTICE, purse: 5 }, 'insufficient_purse'],
  ['the contest’s purse pays without a balance', 5, { ...REAL, purse: 5, balanceAmount: 0 }, 'ok'],

  ['practice coins can be used at any location', 10, ZELTO, 'ok'],
  ['a payment of 0 needs no coins', 0, { ...ZELTO, balanceAmount: 0 }, 'ok'],
  ['a payment is refused if no coins are left', 1, { ...ZELTO, balanceAmount: 0 }, 'no_zelto'],
  ['a payment is refused if too few coins are left', 11, ZELTO, 'insufficient_zelto'],

  [
    'a blocked location is reported before missing promo funds',
    5,
    { ...PROMO, balanceAmount: 0, location: BLOCKED },
    'location_blocked',
  ],
  ['promo funds can be used without a verified identity', 5, { ...PROMO, ...UNVERIFIED }, 'ok'],
  ['a payment is refused without promo funds', 0, { ...PROMO, balanceAmount: 0 }, 'no_promo'],
  ['a payment is refused if too few promo funds are left', 11, PROMO, 'insufficient_promo'],

  ['age is checked before the profile', 0, { ...UNVERIFIED, underAge: true }, 'under_age'],
  ['the profile is checked before the identity', 0, UNVERIFIED, 'profile_incomplete'],
  ['a payment with cash needs a verified identity', 0, { isVerified: false }, 'unverified'],
  ['the funds are checked before the location', 25, { location: UNKNOWN }, 'insufficient_cash'],
  ['payments wait for the location', 5, { location: { status: 'checking' } }, 'location_checking'],
  ['a payment with cash is allowed if all conditions are met', 10, {}, 'ok'],
])('%s', (_promise, amount, context, kind) => {
  // The row is spread last so that it wins over `READY`. That includes an explicit `balanceKind:
  // undefined`, which replaces `'cash'` instead of being skipped.
  const decision = decideMoneyGate(amount, { ...READY, ...context })
  // `cash_pays` lets the payment through just like `ok`; it only adds a notice that cash is used
  // instead of the chosen balance.
  expect(decision).toMatchObject({ kind, canSpend: kind === 'ok' || kind === 'cash_pays' })
})

// Accepting a challenge is where the approval can differ from the chosen balance: coins chosen for
// a real-money challenge still yield `cash`, and cash chosen for a practice one yields `zelto`.
test.each<[Partial<MoneyGateContext>, string]>([
  [{}, 'cash'],
  [PROMO, 'promo'],
  [{ balanceKind: 'zelto' }, 'zelto'],
  [{ ...ACCEPTANCE, balanceKind: 'zelto' }, 'cash'],
  [{ ...ACCEPTANCE, ...PRACTICE }, 'zelto'],
])('with %j, the gate only approves a payment from this balance: %s', (context, paidFrom) => {
  // The amount of 5 is covered by the 10 in `READY`, so every row gets an approval to compare.
  expect(decideMoneyGate(5, { ...READY, ...context }).approval).toEqual({ paidFrom })
})

test('only players who have chosen coins are offered another balance when no coins are left', () => {
  // `balanceKind` stays `'cash'` here, taken from `READY`, yet the practice request is still
  // checked against coins.
  const free = { ...READY, ...PRACTICE, ...DEFAULT_BALANCE, balanceAmount: 0 }
  expect(decideMoneyGate(5, { ...free, balanceKind: 'zelto' }).action).toBe('change_balance')
  // The exact `detail` matters: for a player who chose coins, the gate appends a sentence about
  // switching to cash, and this text would no longer match.
  expect(decideMoneyGate(5, free)).toMatchObject({
    kind: 'no_zelto',
    detail: 'You don’t have any Zelto Coins right now.',
  })
})

test('a player without enough cash sees how much there is, and the wallet gets the missing amount', () => {
  // The shortfall is compared exactly, so it depends on rounding to cents: in floating point, 25.1
  // - 10 gives 15.100000000000001.
  expect(decideMoneyGate(25.1, READY)).toMatchObject({
    detail: 'You have $10.00. Add funds to place this order.',
    shortfall: 15.1,
    route: '/quick-deposit',
  })
})

// `as const` keeps each problem a literal type, which the gate's `location` requires; plain
// strings wouldn't compile.
test.each([
  ['permission_denied', 'Try again'],
  ['timeout', 'How to fix this'],
  ['permission_blocked', 'How to fix this'],
] as const)('after the location problem "%s", the button reads "%s"', (problem, actionLabel) => {
  // Identity and funds pass for an amount of 5, so the location problem is the refusal that
  // remains. Its label is the retry text only if the app can prompt again and there are no steps
  // to follow.
  const location = { status: 'unavailable', problem } as const
  expect(decideMoneyGate(5, { ...READY, location })).toMatchObject({
    kind: 'location_unavailable',
    actionLabel,
  })
})
