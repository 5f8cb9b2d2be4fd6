import { countAttempt, hashSecret, verifySecret } from '@quorvex/service/players'
import { Refusal, type World } from '@quorvex/service/world'
import type { Wallet } from './state'

/** The actions for which players must confirm their PIN. */
export const GUARDED_ACTIONS = ['withdraw'] as const
type GuardedAction = (typeof GUARDED_ACTIONS)[number]

const UNLOCKED_MS = 15 * 60_000
const CONFIRMED_MS = 5 * 60_000

export function settingsRecord(world: World, wallet: Wallet) {
  return {
    agreed_to_terms: wallet.agreed_to_terms,
    // The app only learns whether there is a PIN.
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
    // The app may be retrying because it got no response. The same PIN again is fine.
    await checkCurrentPin(world, wallet, pin, 'Your wallet has a PIN already. Enter that one.')
    return
  }
  validateNewPin(pin)
  wallet.pin = await hashSecret(pin)
}

export async function changePin(world: World, wallet: Wallet, pin: string, wanted: string) {
  await checkCurrentPin(world, wallet, pin)
  validateNewPin(wanted)
  wallet.pin = await hashSecret(wanted)
}

export async function unlock(world: World, wallet: Wallet, pin: string) {
  await checkCurrentPin(world, wallet, pin)
  wallet.unlockedUntil = world.clock.now() + UNLOCKED_MS
}

export async function confirmPin(world: World, wallet: Wallet, pin: string, action: GuardedAction) {
  await checkCurrentPin(world, wallet, pin)
  wallet.confirmed.set(action, world.clock.now() + CONFIRMED_MS)
}

/**
 * Refuses the action if the player hasn't confirmed the PIN for it. A confirmation is used up even if
 * the action is refused afterwards.
 */
export function consumeConfirmation(world: World, wallet: Wallet, action: GuardedAction) {
  const until = wallet.confirmed.get(action) ?? 0
  wallet.confirmed.delete(action)
  // The app has two wallets. The newer one confirms each action with the PIN, which sets `until`. The older
  // one unlocks the whole wallet with the PIN, which sets `unlockedUntil`.
  if (Math.max(until, wallet.unlockedUntil) <= world.clock.now())
    throw new Refusal(409, 'Confirm your wallet PIN, then try again.')
}

/** Refuses a wrong PIN. Not with 401 or 403, which the app takes for problems with the session. */
async function checkCurrentPin(
  world: World,
  wallet: Wallet,
  pin: string,
  otherwise = 'That is not your PIN.',
) {
  const right = countAttempt(world, `wallet PIN ${wallet.player_id}`)
  if (!(await verifySecret(pin, wallet.pin))) throw new Refusal(422, otherwise)
  right()
}

/**
 * The older of the app's two wallets accepts short PINs with any characters. The newer
 * one checks its own, stricter rules.
 */
function validateNewPin(pin: string) {
  if (pin.length < 3) throw new Refusal(422, 'A PIN has at least 3 characters.')
}
