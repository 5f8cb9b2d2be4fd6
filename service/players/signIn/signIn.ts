import { randomUUID } from 'node:crypto'
import { Refusal, type World } from '@quorvex/service/world'
import { type Attribute, claimed, createPlayer, findPlayer, spelled } from '../accounts'
import { signUpWithCode } from '../referrals'
import { type PhoneSignIn, type Player, playersIn } from '../state'
import { CODE_LIFE_MS, sendCode } from './codes'
import { countGuess } from './guessing'
import { secretFits } from './passwords'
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
  const number = claimed(world, 'phone', phone, player)
  const verification_session_id = randomUUID()
  const { phoneSignIns } = playersIn(world)
  phoneSignIns.set(verification_session_id, {
    phone: number,
    code: sendCode(world, number),
    signUp,
  })
  world.clock.at(world.clock.now() + CODE_LIFE_MS, () => {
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
  const right = countGuess(world, signIn.phone)
  if (code !== signIn.code) {
    throw new Refusal(400, 'That isn’t the latest code, or it is too old.')
  }
  right()
  phoneSignIns.delete(verification_session_id)
  return openSession(world, playerOfPhone(world, signIn.phone, signIn.signUp), device_id)
}

export function playerOfPhone(world: World, phone: string, signUp: PhoneSignIn['signUp']): Player {
  const known = findPlayer(world, 'phone', phone)
  if (known) return known
  const { referral_code, ...names } = signUp
  const player = createPlayer(world, { phone: claimed(world, 'phone', phone), ...names })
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
  const target = player?.player_id ?? spelled(attribute, value).toLowerCase()
  const right = countGuess(world, `password ${target}`)
  const fits = await secretFits(password, player?.password ?? null)
  // The same response in both cases, so that it doesn't reveal who has an account or a password.
  if (!player || !fits) throw new Refusal(401, 'No player has that name and password.')
  right()
  return openSession(world, player, device_id)
}
