import { afterCheck } from '@quorvex/frame/profileRules'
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
const REAL = { marketType: 'FOR_MONEY' } as const

test.each<[string, number, Partial<MoneyGateContext>, string]>([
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

  ['a free practice contest needs coins', 0, PRACTICE, 'wrong_unit'],
  ['a real-money contest needs money', 5, { ...REAL, ...ZELTO }, 'wrong_unit'],
  ['nobody knows yet which balance is meant', 0, { balanceKind: undefined }, 'balance_unknown'],
  ['a sale needs no balance', 0, { exit: true, balanceKind: undefined }, 'ok'],
  [
    'a free contest asks nothing of a newcomer',
    0,
    { ...REAL, ...NOBODY_YET, balanceAmount: 0, location: UNKNOWN },
    'ok',
  ],
  [
    'nor of a player without promo bucks',
    0,
    { ...REAL, ...PROMO, balanceAmount: 0, location: BLOCKED },
    'ok',
  ],
  ['nor of a player who trades with coins', 0, { ...REAL, ...ZELTO }, 'ok'],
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
  [
    'which may be looked at just now',
    0,
    { vouched: false, checked: afterCheck({ vouched_status: 'review' } as never) },
    'checked',
  ],
  ['then the funds', 25, { location: UNKNOWN }, 'insufficient_cash'],
  [
    'a newcomer’s promo bucks pay for a contest',
    10,
    { ...REAL, vouched: false, promo: { held: 10, claimable: 0 } },
    'promo_instead',
  ],
  ['and for an order', 25, { promo: { held: 25, claimable: 0 } }, 'promo_instead'],
  [
    'and so does a reward, once it is claimed',
    10,
    { ...REAL, balanceAmount: 0, promo: { held: 0, claimable: 10 } },
    'reward_instead',
  ],
  [
    'too few promo bucks are no help',
    25,
    { ...REAL, promo: { held: 10, claimable: 10 } },
    'insufficient_cash',
  ],
  ['cash that is there pays', 5, { ...REAL, promo: { held: 10, claimable: 0 } }, 'ok'],
  ['then the location', 5, { location: { status: 'checking' } }, 'location_checking'],
  ['and then it may be spent', 10, {}, 'ok'],
])('%s', (_promise, amount, context, kind) => {
  const decision = decideMoneyGate(amount, { ...READY, ...context })
  expect(decision).toMatchObject({ kind, canSpend: kind === 'ok' })
})

test('who lacks cash is told how much there is, and the wallet how much is missing', () => {
  expect(decideMoneyGate(25.1, READY)).toMatchObject({
    detail: 'You have $10.00. Add funds to place this order.',
    shortfall: 15.1,
    wanted: 'order',
    route: '/quick-deposit',
  })
  expect(decideMoneyGate(25.1, { ...READY, ...REAL })).toMatchObject({
    detail: 'You have $10.00. Add funds to play in this contest.',
    wanted: 'contest',
  })
})

test('whoever lacks coins for a practice contest isn’t sent to a balance that it doesn’t take', () => {
  const coins = { ...READY, ...PRACTICE, balanceKind: 'zelto', balanceAmount: 0 } as const
  expect(decideMoneyGate(5, coins)).toMatchObject({ kind: 'no_zelto', canSpend: false })
  expect(decideMoneyGate(5, coins).action).toBeUndefined()
  expect(decideMoneyGate(5, { ...coins, marketType: undefined }).action).toBe('change_balance')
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
