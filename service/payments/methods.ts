import { randomBytes } from 'node:crypto'
import { findAddress, type Player } from '@quorvex/service/players'
import { Refusal, type World } from '@quorvex/service/world'
import { type Chain, type Method, newMethod, type Wallet } from './state'

type NewCard = {
  card_number: string
  cvv: string
  expiration_date: string
  first_name: string
  last_name: string
}

const BRANDS: Record<string, string> = {
  3: 'AMEX',
  4: 'VISA',
  5: 'MASTERCARD',
  6: 'DISCOVER',
}

const PENDING_PAYMENTS =
  'Payments with this account are still under way. It can go once they have ended.'

export function findMethod({ methods }: Wallet, account_id: string): Method {
  const method = methods.find(other => other.account_id === account_id)
  if (!method || method.status === 'inactive') {
    throw new Refusal(404, 'That payment method is gone.')
  }
  return method
}

/**
 * Adds a card. Its number and CVV aren't stored, only the brand, the last four digits, the
 * holder's name and the expiry date.
 */
export function addCard(
  world: World,
  wallet: Wallet,
  { card_number, cvv, expiration_date, first_name, last_name }: NewCard,
  default_billing_address_id: string | undefined,
): Method {
  const card_brand = BRANDS[card_number.charAt(0)] ?? 'UNKNOWN'
  const isAmex = card_brand === 'AMEX'
  if (!/^\d+$/.test(card_number) || card_number.length !== (isAmex ? 15 : 16)) {
    throw new Refusal(422, `Card number must be ${isAmex ? 15 : 16} digits`)
  }
  checkCode(card_brand, cvv)
  checkExpiry(world, expiration_date)

  const lastFour = card_number.slice(-4)
  const card = { first_name, last_name, expiration_date, card_brand, lastFour }
  const existing = wallet.methods.find(
    other =>
      other.card?.lastFour === lastFour &&
      other.card.card_brand === card_brand &&
      other.card.expiration_date.slice(0, 7) === expiration_date.slice(0, 7),
  )
  // If a removed card is added again, it keeps its spending limit and its pause.
  const method =
    existing ??
    newMethod(world, { account_type: 'card', account_label: `${card_brand} ****${lastFour}` })
  Object.assign(method, { card, default_billing_address_id })
  return storeMethod(world, wallet, method)
}

export function checkExpiry(world: World, expiration_date: string) {
  const expires = new Date(expiration_date)
  const after = Date.UTC(expires.getUTCFullYear(), expires.getUTCMonth() + 1)
  // 12 hours more, because the month ends later in time zones west of UTC.
  const isValid = after + 12 * 60 * 60_000 > world.clock.now()
  if (!isValid) throw new Refusal(422, 'This card has run out.')
}

export function checkCode(card_brand: string, cvv: string) {
  const digits = card_brand === 'AMEX' ? 4 : 3
  if (!/^\d+$/.test(cvv) || cvv.length !== digits) {
    throw new Refusal(422, `CVV must be ${digits} digits`)
  }
}

/**
 * Creates a deposit address. Each network has only one, so that money sent to it arrives even if the player
 * has removed it and added it again.
 */
export function addCrypto(world: World, wallet: Wallet, chain: Chain): Method {
  const existing = wallet.methods.find(other => other.crypto?.chain === chain)
  if (existing) return storeMethod(world, wallet, existing)
  const deposit_address =
    chain === 'solana'
      ? randomBytes(33).toString('base64url').replace(/[-_]/g, 'x')
      : `0x${randomBytes(20).toString('hex')}`
  const name = chain.charAt(0).toUpperCase() + chain.slice(1)
  const account_label = `USDC on ${name} ${masked(deposit_address)}`
  return storeMethod(
    world,
    wallet,
    newMethod(world, {
      account_type: 'crypto',
      account_label,
      crypto: { chain, deposit_address },
    }),
  )
}

/** Adds a method to the wallet, or reactivates it. The first method becomes the default. */
export function storeMethod(world: World, wallet: Wallet, method: Method): Method {
  if (!wallet.methods.includes(method)) wallet.methods.push(method)
  Object.assign(method, { status: 'active', changed: world.clock.now() })
  method.default_account ||= !wallet.methods.some(other => other.default_account)
  // PayPal needs no setup, so it is added together with the player's first method.
  if (!wallet.methods.some(other => other.account_type === 'paypal')) {
    wallet.methods.push(newMethod(world, { account_type: 'paypal', account_label: 'PayPal' }))
  }
  return method
}

/** Validates the numbers of a bank account, and stores only the last four digits. */
export function setAccountNumber(method: Method, routing_number: string, account_number: string) {
  if (!method.bank) throw new Refusal(422, 'That isn’t a bank account.')
  if (!isRoutingNumber(routing_number)) throw new Refusal(422, 'That isn’t a routing number.')
  if (!/^\d{4,17}$/.test(account_number)) throw new Refusal(422, 'That isn’t an account number.')
  method.bank.lastFour = account_number.slice(-4)
  method.account_label = `${method.bank.bank_name} ****${method.bank.lastFour}`
}

/** Whether the text has nine digits, with a correct check digit at the end. */
function isRoutingNumber(text: string): boolean {
  if (!/^\d{9}$/.test(text)) return false
  const sum = [...text].reduce(
    (total, digit, index) => total + Number(digit) * ([3, 7, 1][index % 3] ?? 0),
    0,
  )
  return sum % 10 === 0
}

export function makeDefault(wallet: Wallet, method: Method) {
  if (method.status !== 'active') throw new Refusal(422, 'That payment method isn’t ready yet.')
  for (const other of wallet.methods) other.default_account = other === method
}

export function setBillingAddress(player: Player, method: Method, player_address_id: string) {
  method.default_billing_address_id = findAddress(player, player_address_id).player_address_id
}

export function removeMethod(world: World, wallet: Wallet, method: Method) {
  if (method.ibt_placeholder || method.account_type === 'paypal') {
    throw new Refusal(422, 'That payment method can’t be removed.')
  }
  const isBusy = wallet.transfers.some(
    one => one.method === method && (one.status === 'pending' || one.status === 'redirect'),
  )
  if (isBusy) throw new Refusal(409, PENDING_PAYMENTS)
  Object.assign(method, { status: 'inactive', changed: world.clock.now() })
  if (!method.default_account) return
  method.default_account = false
  const next = wallet.methods.find(other => other.status === 'active')
  if (next) next.default_account = true
}

export function masked(address: string): string {
  return `${address.slice(0, 6)}…${address.slice(-4)}`
}
