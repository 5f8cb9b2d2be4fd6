/*
 * Signs players in with a texted code or with a password, and ends both ways by opening a session
 * for the device. The phone way has two steps: the first stores a waiting sign-in under a random
 * id, and the second looks it up, compares the code and creates the player if nobody has the
 * number yet. Both ways count an attempt before they check the secret, and reset the count on
 * success.
 */
import { randomUUID } from 'node:crypto'
import { Refusal, type World } from '@quorvex/service/world'
import { type Attribute, createPlayer, findPlayer, normalise, validateClaim } from '../accounts'
import { signUpWithCode } from '../referrals'
import { type PhoneSignIn, type Player, playersIn } from '../state'
import { countAttempt } from './attempts'
import { CODE_LIFE_MS, sendCode } from './codes'
import { verifySecret } from './passwords'
import { openSession, type TokenBundle } from './sessions'

const PHONE_IDENTIFIER_ID = '31'

/** The only sign-in strategy: a code that is sent to a phone number. */
export const PHONE_STRATEGY = {
  auth_strategy_id: '3',
  name: 'Phone code',
  auth_strategy_identifiers: [
    {
      auth_strategy_identifier_id: PHONE_IDENTIFIER_ID,
      auth_identifier: { attribute: 'phone' },
      label: 'Phone number',
      optional: false,
    },
  ],
}

export function startPhoneSignIn(world: World, phone: string, signUp: PhoneSignIn['signUp'] = {}) {
  const player = findPlayer(world, 'phone', phone)
  const number = validateClaim(world, 'phone', phone, player)
  const verification_session_id = randomUUID()
  const { phoneSignIns } = playersIn(world)
  phoneSignIns.set(verification_session_id, {
    phone: number,
    code: sendCode(world, number),
    signUp,
  })
  // Drops an unfinished sign-in when its code's life ends. After a finished one the entry is gone
  // already, and this does nothing.
  world.clock.schedule(world.clock.now() + CODE_LIFE_MS, () => {
    phoneSignIns.delete(verification_session_id)
  })
  return {
    verification_session_id,
    auth_strategy_identifier_id: PHONE_IDENTIFIER_ID,
    new_player: player === undefined,
  }
}

/** Signs in the player with this phone number. If there is none yet, creates one. */
export function finishPhoneSignIn(
  world: World,
  verification_session_id: string,
  code: string,
  device_id: string,
): TokenBundle {
  const { phoneSignIns } = playersIn(world)
  const signIn = phoneSignIns.get(verification_session_id)
  if (!signIn) throw new Refusal(400, 'That code has expired. Ask for a new one.')
  // Must come before the comparison: once the limit is reached, even the right code is refused.
  const resetAttempts = countAttempt(world, signIn.phone)
  if (code !== signIn.code) {
    throw new Refusal(400, 'That isn’t the latest code, or it is too old.')
  }
  resetAttempts()
  phoneSignIns.delete(verification_session_id)
  // Looks the number up again, because two sign-ins can be started for one new number: the first
  // to finish creates the player, and the second must find that player.
  return openSession(world, findOrCreatePlayer(world, signIn.phone, signIn.signUp), device_id)
}

export function findOrCreatePlayer(
  world: World,
  phone: string,
  signUp: PhoneSignIn['signUp'],
): Player {
  const known = findPlayer(world, 'phone', phone)
  if (known) return known
  const { referral_code, ...names } = signUp
  const player = createPlayer(world, { phone: validateClaim(world, 'phone', phone), ...names })
  if (referral_code) signUpWithCode(world, player, referral_code)
  return player
}

export async function signInWithPassword(
  world: World,
  attribute: Attribute,
  value: string,
  password: string,
  device_id: string,
): Promise<TokenBundle> {
  const player = findPlayer(world, attribute, value)
  // With the player id, tries by username, phone and e-mail address share one count. An unknown
  // name is counted under its normalised, lower-case form.
  const target = player?.player_id ?? normalise(attribute, value).toLowerCase()
  const resetAttempts = countAttempt(world, `password ${target}`)
  const fits = await verifySecret(password, player?.password ?? null)
  // The same response in both cases, so that it doesn't reveal who has an account or a password.
  if (!player || !fits) throw new Refusal(401, 'No player has that name and password.')
  resetAttempts()
  return openSession(world, player, device_id)
}
