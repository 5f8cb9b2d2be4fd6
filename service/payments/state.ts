import type { Player, SecretHash } from '@quorvex/service/players'
import { stateIn, type World } from '@quorvex/service/world'

/** How money reaches the exchange or leaves it. */
export type Rail = 'ach' | 'card' | 'paypal' | 'crypto'

export const CHAINS = ['polygon', 'base', 'arbitrum', 'solana'] as const
export type Chain = (typeof CHAINS)[number]

/** All amounts are whole cents. */
export type Wallet = {
  player_id: string
  agreed_to_terms: boolean
  pin: SecretHash | null
  /** Until then the last check of the PIN holds. */
  unlockedUntil: number
  /** What the PIN was confirmed for, and until when: each confirmation serves once. */
  confirmed: Map<string, number>
  methods: Method[]
  /** Newest first. */
  transfers: Transfer[]
  /** How much of what still clears may be traded with. */
  instantLimit: number
  /** What was moved before does not count against the limits of a day or a week. */
  dayBegan: number
  weekBegan: number
  /** What the provider says to the next transfer, whatever it usually says. */
  nextVerdict: Verdict | null
}

/** "ask" sends the player to the provider's own page. */
export const VERDICTS = ['approve', 'decline', 'ask'] as const
export type Verdict = (typeof VERDICTS)[number]

/** A payment method; the app calls it an account. */
export type Method = {
  account_id: string
  account_type: Rail
  account_label: string
  status: 'pending' | 'active' | 'redirect' | 'inactive'
  default_account: boolean
  default_billing_address_id?: string
  /** Stands for the bank that the player has yet to link. */
  ibt_placeholder: boolean
  /** The provider's page on which the player goes on. */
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

type SpendingLimit = { account_limit_id: string; most: number; days: number; began: number }

/** An order for "deposit" or "instant_withdraw", with the transaction that carries it. */
export type Transfer = {
  item_order_id: string
  transaction_id: string
  /** The app's own name for it: the same one twice is the same transfer. */
  client_id: string
  kind: 'deposit' | 'withdrawal'
  player_id: string
  method: Method
  amount: number
  fee: number
  /** Credited at once; the rest of a deposit is held until it clears. */
  instant: number
  status: 'redirect' | 'pending' | 'settled' | 'failed' | 'cancelled'
  /** Why the provider refused. */
  reason?: string
  redirect_url?: string
  billing_address_id?: string
  location?: { latitude: number; longitude: number }
  created: number
  changed: number
  settles: number
}

type PaymentsState = {
  wallets: Map<string, Wallet>
  /** What waits on a provider's page, by the unguessable end of the page's address. */
  asked: Map<string, Asked>
}

export type Asked = { transfer: Transfer } | { placeholder: Method; player: Player }

export const paymentsIn = stateIn<PaymentsState>(() => ({ wallets: new Map(), asked: new Map() }))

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
    dayBegan: 0,
    weekBegan: 0,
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
