import type { MarketType } from '@quorvex/api'
import { type LocationState, locationHelp } from '@quorvex/exchange/location'
import { toCents } from '@quorvex/exchange/money'
import { BALANCES, type BalanceKind, whatPays } from '@quorvex/frame/player'
import { FINISH_PROFILE, MIN_AGE } from '@quorvex/frame/profileRules'
import { formatMoney } from '@quorvex/ui'
import type { Pass } from './pass'

/** What a player is about to spend money on. */
export type Spend = {
  /** Fixed by a contest; an order's follows the balance. */
  marketType?: MarketType
  /** What is left of a contest's budget for this player. */
  purse?: number
  /** The service isn't told which balance pays: it takes cash, and for practice coins. */
  isUnnamed?: boolean
  /** A held position is sold, which spends nothing. */
  exit?: boolean
  /** A challenge is taken on: cash pays for it, whichever balance is chosen. */
  isAcceptance?: boolean
  /** Its game, match or tournament is over, or off. */
  isClosed?: boolean
}

export type MoneyGateContext = Spend & {
  authenticated: boolean
  /** The player's identity is verified. */
  vouched: boolean
  profileReady: boolean
  underAge: boolean
  /** The chosen balance: unknown until the player's settings have been read. */
  balanceKind: BalanceKind | undefined
  /** What is in the balance that would pay. */
  balanceAmount: number
  location: Pick<LocationState, 'status' | 'reason' | 'stateName' | 'problem'>
}

export type MoneyGateKind =
  | 'ok'
  | 'cash_pays'
  | 'closed'
  | 'signed_out'
  | 'balance_unknown'
  | 'wrong_unit'
  | 'insufficient_purse'
  | 'no_zelto'
  | 'insufficient_zelto'
  | 'no_promo'
  | 'insufficient_promo'
  | 'insufficient_cash'
  | 'under_age'
  | 'profile_incomplete'
  | 'unverified'
  | 'location_unknown'
  | 'location_checking'
  | 'location_blocked'
  | 'location_unavailable'

/** Whether a spend may go ahead; if not, why, and what the player can do about it. */
export type MoneyGateDecision = Told &
  ({ canSpend: true; pass: Pass } | { canSpend: false; pass?: undefined })

type Told = {
  kind: MoneyGateKind
  title?: string
  detail?: string
  actionLabel?: string
  /** Something to do on this screen … */
  action?: 'read_settings' | 'change_balance' | 'check_location' | 'location_help'
  /** … or a screen that leads on. */
  route?: '/quick-deposit' | '/(onboarding)/profile' | '/wallet'
  /** Dollars that are missing. */
  shortfall?: number
}

function passes(paidFrom: BalanceKind): MoneyGateDecision {
  return { kind: 'ok', canSpend: true, pass: { paidFrom } as Pass }
}

/** Cash in place of practice coins would be spent for good. */
const BALANCE_UNKNOWN: MoneyGateDecision = {
  kind: 'balance_unknown',
  canSpend: false,
  title: 'Checking your balance',
  detail: 'We can’t tell yet whether you trade with cash or Zelto Coins.',
  actionLabel: 'Try again',
  action: 'read_settings',
}

const CLOSED: MoneyGateDecision = {
  kind: 'closed',
  canSpend: false,
  title: 'This market is closed',
  detail: 'The contest is over or was called off, so it takes no more orders.',
}

const CHANGE_BALANCE = { actionLabel: 'Change balance', action: 'change_balance' } as const

export function decideMoneyGate(amount: number, context: MoneyGateContext): MoneyGateDecision {
  const { authenticated, exit, isAcceptance, isUnnamed, marketType, purse } = context
  const { balanceKind, location, isClosed } = context
  if (isClosed) return CLOSED
  if (!authenticated) return { kind: 'signed_out', canSpend: false }
  const isPractice = marketType === 'FREE'
  const usual = whatPays(marketType)
  if (exit) return (isPractice ? undefined : refuseLocation(location)) ?? passes(usual)
  if (isAcceptance) return isPractice ? passes(usual) : decideAcceptance(amount, context)

  if (isPractice && purse !== undefined) {
    return amount > purse ? overPurse(purse, true) : passes(usual)
  }
  if (isPractice && isUnnamed) return SPENDING.zelto(amount, context) ?? passes('zelto')
  if (!balanceKind) return BALANCE_UNKNOWN
  if (isUnnamed && balanceKind !== 'cash') {
    const wrongPlace = location.status === 'blocked' ? refuseLocation(location) : undefined
    return wrongPlace ?? notCash(balanceKind)
  }
  const { marketType: payable } = BALANCES[balanceKind]
  if (marketType && marketType !== payable) return wrongUnit(isPractice)
  if (payable === 'FREE') return SPENDING[balanceKind](amount, context) ?? passes(balanceKind)

  if (purse !== undefined && amount > purse) return overPurse(purse, false)
  // A contest's purse has been paid for.
  const refuse = purse === undefined ? SPENDING[balanceKind] : refuseIdentity
  return refusePlaceFirst(location, refuse(amount, context)) ?? passes(balanceKind)
}

/** Cash pays. Whoever plays with another balance hears so before anything is paid. */
function decideAcceptance(amount: number, context: MoneyGateContext): MoneyGateDecision {
  const { balanceKind, location } = context
  // Where nothing is known of the place yet, it is looked up as the acceptance leaves.
  const isAwaited = location.status === 'unknown' || location.status === 'checking'
  const place = isAwaited ? ({ status: 'allowed' } as const) : location
  const refusal = refusePlaceFirst(place, SPENDING.cash(amount, context))
  if (refusal) return refusal
  if (balanceKind === 'cash') return passes('cash')
  return {
    ...passes('cash'),
    kind: 'cash_pays',
    title: 'Your cash pays for this',
    detail: `This challenge is for real money: accepting it takes ${formatMoney(amount)} of your cash.`,
  }
}

type Refuse = (amount: number, context: MoneyGateContext) => MoneyGateDecision | undefined

/** What each balance asks of the player before it pays. */
const SPENDING: Record<BalanceKind, Refuse> = {
  cash: (amount, context) => refuseIdentity(amount, context) ?? refuseCash(amount, context),
  promo: refusePromo,
  zelto: refuseZelto,
}

function wrongUnit(isPractice: boolean): MoneyGateDecision {
  return {
    kind: 'wrong_unit',
    canSpend: false,
    title: isPractice ? 'Switch to Zelto Coins to play' : 'Switch to cash to play',
    detail: isPractice
      ? 'This contest is played in Zelto Coins. Switch your balance to Zelto Coins to join.'
      : 'This contest is played for real money, and you’re set to Zelto Coins. Switch your balance to join.',
    ...CHANGE_BALANCE,
  }
}

/** Where the service can't be told to take the chosen balance. */
function notCash(chosen: 'promo' | 'zelto'): MoneyGateDecision {
  const name = chosen === 'promo' ? 'promo bucks' : 'Zelto Coins'
  return {
    kind: 'wrong_unit',
    canSpend: false,
    title: 'Switch to cash to play',
    detail: `This is paid in cash, and you’re set to ${name}. Switch your balance to go on.`,
    ...CHANGE_BALANCE,
  }
}

function overPurse(purse: number, isPractice: boolean): MoneyGateDecision {
  const left = purse.toFixed(2)
  return {
    kind: 'insufficient_purse',
    canSpend: false,
    title: 'Not enough left',
    detail: isPractice
      ? `You have ${left} left to play with. Lower the amount.`
      : `You have ${left} left in this contest. Lower the amount.`,
  }
}

function refuseZelto(
  amount: number,
  { marketType, balanceKind, balanceAmount }: MoneyGateContext,
): MoneyGateDecision | undefined {
  const isContest = marketType === 'FREE'
  if (amount <= 0) return undefined
  if (balanceAmount <= 0) {
    const none = {
      kind: 'no_zelto',
      canSpend: false,
      title: 'No Zelto Coins',
      detail: 'You don’t have any Zelto Coins right now.',
    } as const
    // Coins pay here whatever is chosen: a switch helps only those who had chosen them.
    if (balanceKind !== 'zelto') return none
    const detail = `${none.detail} Switch to cash to ${isContest ? 'play for' : 'trade with'} real money.`
    return { ...none, detail, ...CHANGE_BALANCE }
  }
  if (amount <= balanceAmount) return undefined
  return {
    kind: 'insufficient_zelto',
    canSpend: false,
    title: 'Not enough Zelto Coins',
    detail: `You have ${balanceAmount.toFixed(2)} Zelto Coins. Lower the amount to keep ${isContest ? 'playing' : 'trading'}.`,
  }
}

/** Promotional funds need no verified identity. */
function refusePromo(
  amount: number,
  { balanceAmount }: MoneyGateContext,
): MoneyGateDecision | undefined {
  if (balanceAmount <= 0) {
    return {
      kind: 'no_promo',
      canSpend: false,
      title: 'No promo bucks',
      detail: 'You don’t have any promo bucks. Switch to cash to trade with your balance.',
      ...CHANGE_BALANCE,
    }
  }
  if (amount <= balanceAmount) return undefined
  return {
    kind: 'insufficient_promo',
    canSpend: false,
    title: 'Not enough promo bucks',
    detail: `You have $${balanceAmount.toFixed(2)} in promo bucks. Lower the amount, or switch to cash.`,
    ...CHANGE_BALANCE,
  }
}

function refuseIdentity(_amount: number, context: MoneyGateContext): MoneyGateDecision | undefined {
  const { underAge, profileReady, vouched, purse } = context
  if (underAge) {
    return {
      kind: 'under_age',
      canSpend: false,
      title: `You need to be ${MIN_AGE} to trade with real money`,
      detail:
        'Your account still works — promo bucks need nothing — but deposits, withdrawals and cash trades open up when you are old enough.',
    }
  }
  if (!profileReady) {
    return {
      kind: 'profile_incomplete',
      canSpend: false,
      ...FINISH_PROFILE,
    }
  }
  if (vouched) return undefined
  const isContest = purse !== undefined
  return {
    kind: 'unverified',
    canSpend: false,
    title: isContest
      ? 'Set up your wallet to play for real money'
      : 'Set up your wallet to trade with real money',
    detail: isContest
      ? 'Real-money contests need a verified account. Link a bank account and you’re done — promo contests need nothing.'
      : 'Deposits, withdrawals and cash trades need a verified account. Link a bank account and you’re done — promo bucks need nothing.',
    actionLabel: 'Set up my wallet',
    route: '/wallet',
  }
}

function refuseCash(
  amount: number,
  { balanceAmount }: MoneyGateContext,
): MoneyGateDecision | undefined {
  if (amount <= balanceAmount) return undefined
  return {
    kind: 'insufficient_cash',
    canSpend: false,
    title: 'Not enough funds',
    detail: `You have $${balanceAmount.toFixed(2)}. Add funds to place this order.`,
    actionLabel: 'Add funds',
    route: '/quick-deposit',
    shortfall: toCents(amount - balanceAmount),
  }
}

/** Nothing else matters where trading isn't lawful: no deposit or switch of balance would help. */
function refusePlaceFirst(
  location: MoneyGateContext['location'],
  refusal: MoneyGateDecision | undefined,
): MoneyGateDecision | undefined {
  const wrongPlace = refuseLocation(location)
  return location.status === 'blocked' ? wrongPlace : (refusal ?? wrongPlace)
}

function refuseLocation({
  status,
  reason,
  stateName,
  problem,
}: MoneyGateContext['location']): MoneyGateDecision | undefined {
  switch (status) {
    case 'allowed':
      return undefined
    case 'blocked':
      return {
        kind: 'location_blocked',
        canSpend: false,
        title: `Not available in ${stateName || 'your state'}`,
        detail: reason || 'Real-money trading isn’t available in your location.',
        actionLabel: 'Location details',
        action: 'location_help',
      }
    case 'checking':
      return {
        kind: 'location_checking',
        canSpend: false,
        title: 'Checking your location',
        detail: 'One moment — we confirm this before every real-money order.',
      }
    case 'unavailable': {
      const { title, summary, steps, canPrompt, retryLabel } = locationHelp(problem)
      return {
        kind: 'location_unavailable',
        canSpend: false,
        title,
        detail: summary,
        actionLabel: canPrompt && steps.length === 0 ? retryLabel : 'How to fix this',
        action: 'location_help',
      }
    }
    case 'unknown':
      return {
        kind: 'location_unknown',
        canSpend: false,
        title: 'Confirm your location',
        detail:
          'Real-money trading is only available in some states, so we check before you order.',
        actionLabel: 'Use my location',
        action: 'check_location',
      }
  }
}
