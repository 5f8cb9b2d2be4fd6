import { decideMoneyGate, type MoneyGateContext } from './decideMoneyGate'

const ALLOWED = { status: 'allowed' } as const
const BLOCKED = { status: 'blocked', stateName: 'Utah' } as const
const UNKNOWN = { status: 'unknown' } as const

const READY: MoneyGateContext = {
  authenticated: true,
  vouched: true,
  profileReady: true,
  underAge: false,
  balanceKind: 'cash',
  balanceAmount: 10,
  location: ALLOWED,
}
const NOBODY_YET = { vouched: false, profileReady: false }
const PROMO = { balanceKind: 'promo' } as const
const ZELTO = { balanceKind: 'zelto', location: BLOCKED } as const
const PRACTICE = { marketType: 'FREE' } as const
const TAKEN = { isAcceptance: true } as const
const UNNAMED = { isUnnamed: true } as const
const REAL = { marketType: 'FOR_MONEY' } as const

test.each<[string, number, Partial<MoneyGateContext>, string]>([
  ['nobody trades on a game that is over', 0, { isClosed: true, authenticated: false }, 'closed'],
  ['nor sells what they hold of it', 0, { isClosed: true, exit: true }, 'closed'],
  [
    'a visitor signs up first, whatever it is',
    0,
    { authenticated: false, ...BLOCKED },
    'signed_out',
  ],

  ['a practice position is sold anywhere', 0, { exit: true, ...PRACTICE, location: BLOCKED }, 'ok'],
  ['a sale needs no identity', 0, { exit: true, ...NOBODY_YET, underAge: true }, 'ok'],
  ['a sale ignores the chosen balance', 0, { exit: true, ...REAL, balanceKind: 'zelto' }, 'ok'],
  ['a sale needs a location', 0, { exit: true, location: UNKNOWN }, 'location_unknown'],

  ['a practice challenge is taken anywhere', 0, { ...TAKEN, ...PRACTICE, location: BLOCKED }, 'ok'],
  ['cash takes on a challenge at once', 10, { ...TAKEN, ...REAL }, 'ok'],
  [
    'who plays for practice hears first that cash pays for it',
    10,
    { ...TAKEN, ...REAL, balanceKind: 'zelto' },
    'cash_pays',
  ],
  ['and so do those with promo funds', 10, { ...TAKEN, ...PROMO }, 'cash_pays'],
  ['or whose balance isn’t known', 10, { ...TAKEN, balanceKind: undefined }, 'cash_pays'],
  ['there has to be enough of it', 11, { ...TAKEN, ...REAL }, 'insufficient_cash'],
  ['a challenge needs an identity', 0, { ...TAKEN, ...REAL, vouched: false }, 'unverified'],
  [
    'and a lawful place, too',
    0,
    { ...TAKEN, ...NOBODY_YET, location: BLOCKED },
    'location_blocked',
  ],
  ['which is looked up as it leaves', 0, { ...TAKEN, location: UNKNOWN }, 'ok'],

  ['what can’t be told to take promo funds', 5, { ...UNNAMED, ...REAL, ...PROMO }, 'wrong_unit'],
  ['nor coins, takes no cash instead', 5, { ...UNNAMED, balanceKind: 'zelto' }, 'wrong_unit'],
  ['nobody switches for what isn’t lawful here', 5, { ...UNNAMED, ...ZELTO }, 'location_blocked'],
  ['practice takes coins, whatever is chosen', 5, { ...UNNAMED, ...PRACTICE }, 'ok'],
  ['as long as there are enough', 11, { ...UNNAMED, ...PRACTICE }, 'insufficient_zelto'],
  ['but cash from those who play with it', 5, { ...UNNAMED, ...REAL }, 'ok'],

  ['a free practice contest needs coins', 0, PRACTICE, 'wrong_unit'],
  ['a real-money contest needs money', 5, { ...REAL, ...ZELTO }, 'wrong_unit'],
  ['nobody knows yet which balance is meant', 0, { balanceKind: undefined }, 'balance_unknown'],
  ['a sale needs no balance', 0, { exit: true, balanceKind: undefined }, 'ok'],
  ['a free contest still needs money', 0, { ...REAL, ...ZELTO }, 'wrong_unit'],
  ['and an identity', 0, { ...REAL, vouched: false }, 'unverified'],
  ['and a lawful place', 0, { ...REAL, location: BLOCKED }, 'location_blocked'],
  ['a purse holds what is left of it', 6, { ...PRACTICE, purse: 5 }, 'insufficient_purse'],
  ['a purse was paid for', 5, { ...REAL, purse: 5, balanceAmount: 0 }, 'ok'],

  ['practice is lawful everywhere', 10, ZELTO, 'ok'],
  ['looking costs nothing', 0, { ...ZELTO, balanceAmount: 0 }, 'ok'],
  ['no coins are left', 1, { ...ZELTO, balanceAmount: 0 }, 'no_zelto'],
  ['too few coins are left', 11, ZELTO, 'insufficient_zelto'],

  [
    'the state comes before the funds',
    5,
    { ...PROMO, balanceAmount: 0, location: BLOCKED },
    'location_blocked',
  ],
  ['promo funds need no identity', 5, { ...PROMO, ...NOBODY_YET }, 'ok'],
  ['no promo funds are left', 0, { ...PROMO, balanceAmount: 0 }, 'no_promo'],
  ['too few promo funds are left', 11, PROMO, 'insufficient_promo'],

  ['age comes first', 0, { ...NOBODY_YET, underAge: true }, 'under_age'],
  ['then the profile', 0, NOBODY_YET, 'profile_incomplete'],
  ['then the identity', 0, { vouched: false }, 'unverified'],
  ['then the funds', 25, { location: UNKNOWN }, 'insufficient_cash'],
  ['then the location', 5, { location: { status: 'checking' } }, 'location_checking'],
  ['and then it may be spent', 10, {}, 'ok'],
])('%s', (_promise, amount, context, kind) => {
  const decision = decideMoneyGate(amount, { ...READY, ...context })
  expect(decision).toMatchObject({ kind, canSpend: kind === 'ok' || kind === 'cash_pays' })
})

test.each<[Partial<MoneyGateContext>, string]>([
  [{}, 'cash'],
  [PROMO, 'promo'],
  [{ balanceKind: 'zelto' }, 'zelto'],
  [{ ...TAKEN, balanceKind: 'zelto' }, 'cash'],
  [{ ...TAKEN, ...PRACTICE }, 'zelto'],
])('of %j it lets only the balance pay that it spoke of: %s', (context, paidFrom) => {
  expect(decideMoneyGate(5, { ...READY, ...context }).pass).toEqual({ paidFrom })
})

test('only those who had chosen coins are told to switch when none are left', () => {
  const free = { ...READY, ...PRACTICE, ...UNNAMED, balanceAmount: 0 }
  expect(decideMoneyGate(5, { ...free, balanceKind: 'zelto' }).action).toBe('change_balance')
  expect(decideMoneyGate(5, free)).toMatchObject({
    kind: 'no_zelto',
    detail: 'You don’t have any Zelto Coins right now.',
  })
})

test('who lacks cash is told how much there is, and the wallet how much is missing', () => {
  expect(decideMoneyGate(25.1, READY)).toMatchObject({
    detail: 'You have $10.00. Add funds to place this order.',
    shortfall: 15.1,
    route: '/quick-deposit',
  })
})

test.each([
  ['permission_denied', 'Try again'],
  ['timeout', 'How to fix this'],
  ['permission_blocked', 'How to fix this'],
] as const)('after "%s" the button reads "%s"', (problem, actionLabel) => {
  const location = { status: 'unavailable', problem } as const
  expect(decideMoneyGate(5, { ...READY, location })).toMatchObject({
    kind: 'location_unavailable',
    actionLabel,
  })
})
