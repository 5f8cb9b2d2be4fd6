import type { Player, SecretHash } from '@quorvex/service/players'
import { defineState, type World } from '@quorvex/service/world'

/** The types of payment methods. */
export type Rail = 'ach' | 'card' | 'paypal' | 'crypto'

export const CHAINS = ['polygon', 'base', 'arbitrum', 'solana'] as const
export type Chain = (typeof CHAINS)[number]

/** Amounts are in whole cents. */
export type Wallet = {
  player_id: string
  agreed_to_terms: boolean
  pin: SecretHash | null
  /** The wallet is unlocked until then, after the player has entered the PIN. */
  unlockedUntil: number
  /** For each action, until when the player's PIN confirmation is valid. Each confirmation can be used once. */
  confirmed: Map<string, number>
  methods: Method[]
  /** Newest first. */
  transfers: Transfer[]
  /** How much of the deposits that are still clearing is credited at once. */
  instantLimit: number
  /** Transfers before these times don't count towards the limits of the day and the week. */
  dayLimitsFrom: number
  weekLimitsFrom: number
  /** The provider's answer to the next transfer, if tests or seed data have set it. */
  nextVerdict: Verdict | null
}

/** How a provider can answer a transfer. "ask" sends the player to the provider's own page. */
export const VERDICTS = ['approve', 'decline', 'ask'] as const
export type Verdict = (typeof VERDICTS)[number]

/** A payment method. The API calls it an account. */
export type Method = {
  account_id: string
  account_type: Rail
  account_label: string
  status: 'pending' | 'active' | 'redirect' | 'inactive'
  default_account: boolean
  default_billing_address_id?: string
  /** True for the entry that lets the player link a bank account. */
  ibt_placeholder: boolean
  /** The provider's page on which the player has to continue. */
  redirect_url?: string
  created: number
  changed: number
  card?: Card
  bank?: Bank
  crypto?: Crypto
  limit: SpendingLimit | null
  pausedDays: number
  pausedUntil: number
}

export type Card = {
  first_name: string
  last_name: string
  expiration_date: string
  card_brand: string
  lastFour: string
}

export type Bank = { bank_name: string; lastFour: string }

export type Crypto = { chain: Chain; deposit_address: string }

type SpendingLimit = { account_limit_id: string; maxCents: number; days: number; beganAt: number }

/** A deposit or withdrawal: an order and the transaction that belongs to it. */
export type Transfer = {
  item_order_id: string
  transaction_id: string
  /** Created by the app. A second request with the same id is a retry, not another transfer. */
  client_id: string
  kind: 'deposit' | 'withdrawal'
  player_id: string
  method: Method
  amount: number
  fee: number
  /** How much of a deposit was credited at once. The rest is held until the deposit clears. */
  instant: number
  status: 'redirect' | 'pending' | 'settled' | 'failed' | 'cancelled'
  /** Why the transfer failed. */
  reason?: string
  redirect_url?: string
  billing_address_id?: string
  location?: { latitude: number; longitude: number }
  created: number
  changed: number
  settlesAt: number
}

type PaymentsState = {
  wallets: Map<string, Wallet>
  /** What players are being asked on providers' pages, by the secret key in the page's URL. */
  pageQuestions: Map<string, PageQuestion>
}

export type PageQuestion = { transfer: Transfer } | { placeholder: Method; player: Player }

export const paymentsIn = defineState<PaymentsState>(() => ({
  wallets: new Map(),
  pageQuestions: new Map(),
}))

const INSTANT_LIMIT = 250_00

export function walletOf(world: World, player_id: string): Wallet {
  const { wallets } = paymentsIn(world)
  const found = wallets.get(player_id)
  if (found) return found
  const wallet: Wallet = {
    player_id,
    agreed_to_terms: false,
    pin: null,
    unlockedUntil: 0,
    confirmed: new Map(),
    methods: [newPlaceholder(world)],
    transfers: [],
    instantLimit: INSTANT_LIMIT,
    dayLimitsFrom: 0,
    weekLimitsFrom: 0,
    nextVerdict: null,
  }
  wallets.set(player_id, wallet)
  return wallet
}

export function newPlaceholder(world: World): Method {
  return newMethod(world, {
    account_type: 'ach',
    account_label: 'Instant Bank Transfer',
    status: 'pending',
    ibt_placeholder: true,
  })
}

export function newMethod(
  world: World,
  details: Pick<Method, 'account_type' | 'account_label'> & Partial<Method>,
): Method {
  const now = world.clock.now()
  return {
    account_id: world.newId(),
    status: 'active',
    default_account: false,
    ibt_placeholder: false,
    created: now,
    changed: now,
    limit: null,
    pausedDays: 0,
    pausedUntil: 0,
    ...details,
  }
}
