import { countGuess, hashSecret, secretFits } from '@quorvex/service/players'
import { Refusal, type World } from '@quorvex/service/world'
import type { Wallet } from './state'

/** What a PIN may be confirmed for. */
export const GUARDED_ACTIONS = ['withdraw'] as const
type GuardedAction = (typeof GUARDED_ACTIONS)[number]

const UNLOCKED_MS = 15 * 60_000
const CONFIRMED_MS = 5 * 60_000

export function settingsRecord(world: World, wallet: Wallet) {
  return {
    agreed_to_terms: wallet.agreed_to_terms,
    // Only a mark: nothing of the PIN ever leaves.
    pin: wallet.pin ? 'set' : '',
    auth_end_datetime: wallet.unlockedUntil ? world.clock.iso(wallet.unlockedUntil) : '',
    allow_cards: true,
    allow_crypto: true,
    allow_manual_ach: false,
    allow_paypal: true,
    status: 'active',
  }
}

export async function setPin(world: World, wallet: Wallet, pin: string) {
  if (wallet.pin) {
    // The answer may have been lost: the same PIN again is no change.
    await provePin(world, wallet, pin, 'Your wallet has a PIN already. Enter that one.')
    return
  }
  checkPin(pin)
  wallet.pin = await hashSecret(pin)
}

export async function changePin(world: World, wallet: Wallet, pin: string, wanted: string) {
  await provePin(world, wallet, pin)
  checkPin(wanted)
  wallet.pin = await hashSecret(wanted)
}

export async function unlock(world: World, wallet: Wallet, pin: string) {
  await provePin(world, wallet, pin)
  wallet.unlockedUntil = world.clock.now() + UNLOCKED_MS
}

export async function confirmPin(world: World, wallet: Wallet, pin: string, action: GuardedAction) {
  await provePin(world, wallet, pin)
  wallet.confirmed.set(action, world.clock.now() + CONFIRMED_MS)
}

/** Uses the confirmation up, also when what it was given for is refused afterwards. */
export function takeConfirmation(world: World, wallet: Wallet, action: GuardedAction) {
  const until = wallet.confirmed.get(action) ?? 0
  wallet.confirmed.delete(action)
  // The first wallet asks for the PIN as it opens, and not again.
  if (Math.max(until, wallet.unlockedUntil) <= world.clock.now())
    throw new Refusal(409, 'Confirm your wallet PIN, then try again.')
}

/** Never 401 or 403: a wrong PIN does not end the session. */
async function provePin(
  world: World,
  wallet: Wallet,
  pin: string,
  otherwise = 'That is not your PIN.',
) {
  const right = countGuess(world, `wallet PIN ${wallet.player_id}`)
  if (!(await secretFits(pin, wallet.pin))) throw new Refusal(422, otherwise)
  right()
}

/** The wallet's first generation takes short PINs of any characters; the live one asks for more. */
function checkPin(pin: string) {
  if (pin.length < 3) throw new Refusal(422, 'A PIN has at least 3 characters.')
}
