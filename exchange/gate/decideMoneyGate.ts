import type { MarketType } from '@quorvex/api'
import { type LocationState, locationHelp } from '@quorvex/exchange/location'
import { roundToCents } from '@quorvex/exchange/money'
import { BALANCES, type BalanceKind, balanceForMarket } from '@quorvex/frame/player'
import { FINISH_PROFILE, MIN_AGE } from '@quorvex/frame/profileRules'
import { formatMoney } from '@quorvex/ui'
import type { PaymentApproval } from './paymentApproval'

/** What the player is about to pay for. */
export type SpendOptions = {
  /** Set by a contest. Absent for an order, which uses the balance that the player chose. */
  marketType?: MarketType
  /** What the player has left to spend in a contest, out of the amount paid for joining. */
  purse?: number
  /** The request can't name a balance. The service takes cash, or Zelto Coins for practice. */
  usesDefaultBalance?: boolean
  /** The player sells a position, which costs nothing. */
  isSale?: boolean
  /** The player accepts a challenge. If it is for real money, cash pays, whichever balance is chosen. */
  isAcceptingChallenge?: boolean
  /** The game, match or tournament is over or was called off. */
  isClosed?: boolean
}

export type MoneyGateContext = SpendOptions & {
  authenticated: boolean
  /** The player's identity is verified. */
  isVerified: boolean
  profileReady: boolean
  underAge: boolean
  /** The balance that the player chose. Undefined until the player's settings have loaded. */
  balanceKind: BalanceKind | undefined
  /** The amount in the balance that would pay. */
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

/** Whether the player may pay. If not, also the reason and what the player can do about it. */
export type MoneyGateDecision = DecisionDetails &
  ({ canSpend: true; approval: PaymentApproval } | { canSpend: false; approval?: undefined })

type DecisionDetails = {
  kind: MoneyGateKind
  title?: string
  detail?: string
  actionLabel?: string
  /** What the button does on this screen. A button has either an `action` or a `route`. */
  action?: 'read_settings' | 'change_balance' | 'check_location' | 'location_help'
  /** The screen that the button opens. */
  route?: '/quick-deposit' | '/(onboarding)/profile' | '/wallet'
  /** Dollars missing from the balance. */
  shortfall?: number
}

function approve(paidFrom: BalanceKind): MoneyGateDecision {
  return { kind: 'ok', canSpend: true, approval: { paidFrom } as PaymentApproval }
}

/** Refuses until the settings have loaded: guessing could spend cash instead of practice coins. */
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
  const { authenticated, isSale, isAcceptingChallenge, usesDefaultBalance, marketType, purse } =
    context
  const { balanceKind, location, isClosed } = context
  if (isClosed) return CLOSED
  if (!authenticated) return { kind: 'signed_out', canSpend: false }
  const isPractice = marketType === 'FREE'
  const defaultBalance = balanceForMarket(marketType)
  if (isSale) return (isPractice ? undefined : refuseLocation(location)) ?? approve(defaultBalance)
  if (isAcceptingChallenge)
    return isPractice ? approve(defaultBalance) : decideAcceptance(amount, context)

  if (isPractice && purse !== undefined) {
    return amount > purse ? refuseOverPurse(purse, true) : approve(defaultBalance)
  }
  if (isPractice && usesDefaultBalance)
    return BALANCE_CHECKS.zelto(amount, context) ?? approve('zelto')
  if (!balanceKind) return BALANCE_UNKNOWN
  if (usesDefaultBalance && balanceKind !== 'cash') {
    const locationRefusal = location.status === 'blocked' ? refuseLocation(location) : undefined
    return locationRefusal ?? refuseNonCash(balanceKind)
  }
  const { marketType: payable } = BALANCES[balanceKind]
  if (marketType && marketType !== payable) return refuseWrongBalance(isPractice)
  if (payable === 'FREE')
    return BALANCE_CHECKS[balanceKind](amount, context) ?? approve(balanceKind)

  if (purse !== undefined && amount > purse) return refuseOverPurse(purse, false)
  // The money in the purse was paid when the player joined the contest, so the balance isn't checked again.
  const refuse = purse === undefined ? BALANCE_CHECKS[balanceKind] : refuseIdentity
  return pickRefusal(location, refuse(amount, context)) ?? approve(balanceKind)
}

/**
 * Decides about accepting a real-money challenge. Cash always pays for it. If the player chose another
 * balance, the decision says so before they pay.
 */
function decideAcceptance(amount: number, context: MoneyGateContext): MoneyGateDecision {
  const { balanceKind, location } = context
  // An unknown location doesn't refuse here, because it is checked right before the request is sent.
  const isLocationPending = location.status === 'unknown' || location.status === 'checking'
  const place = isLocationPending ? ({ status: 'allowed' } as const) : location
  const refusal = pickRefusal(place, BALANCE_CHECKS.cash(amount, context))
  if (refusal) return refusal
  if (balanceKind === 'cash') return approve('cash')
  return {
    ...approve('cash'),
    kind: 'cash_pays',
    title: 'Your cash pays for this',
    detail: `This challenge is for real money: accepting it takes ${formatMoney(amount)} of your cash.`,
  }
}

type BalanceCheck = (amount: number, context: MoneyGateContext) => MoneyGateDecision | undefined

/** The checks that must pass before each balance pays. */
const BALANCE_CHECKS: Record<BalanceKind, BalanceCheck> = {
  cash: (amount, context) => refuseIdentity(amount, context) ?? refuseCash(amount, context),
  promo: refusePromo,
  zelto: refuseZelto,
}

function refuseWrongBalance(isPractice: boolean): MoneyGateDecision {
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

/** Refuses a payment for which the service would take cash instead of the chosen balance. */
function refuseNonCash(chosen: 'promo' | 'zelto'): MoneyGateDecision {
  const name = chosen === 'promo' ? 'promo bucks' : 'Zelto Coins'
  return {
    kind: 'wrong_unit',
    canSpend: false,
    title: 'Switch to cash to play',
    detail: `This is paid in cash, and you’re set to ${name}. Switch your balance to go on.`,
    ...CHANGE_BALANCE,
  }
}

function refuseOverPurse(purse: number, isPractice: boolean): MoneyGateDecision {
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
    // A practice contest takes coins, whichever balance is chosen. So don't suggest switching to cash.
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

/** Promo bucks need no verified identity. */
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
  const { underAge, profileReady, isVerified, purse } = context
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
  if (isVerified) return undefined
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
    shortfall: roundToCents(amount - balanceAmount),
  }
}

/**
 * Returns the refusal to show first. A blocked location comes before all others, because neither a deposit
 * nor another balance would help there. Other location problems come last.
 */
function pickRefusal(
  location: MoneyGateContext['location'],
  refusal: MoneyGateDecision | undefined,
): MoneyGateDecision | undefined {
  const locationRefusal = refuseLocation(location)
  return location.status === 'blocked' ? locationRefusal : (refusal ?? locationRefusal)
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
