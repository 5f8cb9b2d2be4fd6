import { randomUUID } from 'node:crypto'
import { Refusal, type World } from '@quorvex/service/world'
import { findPlayer, playerById } from '../accounts'
import { type Player, playersIn } from '../state'
import { countAttempt } from './attempts'
import { CODE_LIFE_MS, sendCode } from './codes'
import { hashPassword, verifySecret } from './passwords'
import { openSession, revokeSessions, type TokenBundle } from './sessions'

const SHORT_TOKEN_LIFE_MS = 60_000

export type NewPassword = { password: string; repeated: string }

/** Changes the password. A player who already has one must prove it with `current`. */
export async function changePassword(
  world: World,
  player: Player,
  wanted: NewPassword,
  current: string | undefined,
  accessToken: string | undefined,
) {
  if (player.password) await checkCurrentPassword(world, player, current ?? '')
  await storePassword(world, player, wanted, accessToken)
}

async function checkCurrentPassword(world: World, player: Player, password: string) {
  const resetAttempts = countAttempt(world, `password ${player.player_id}`)
  if (!(await verifySecret(password, player.password))) {
    throw new Refusal(422, 'That is not your current password.')
  }
  resetAttempts()
}

/**
 * Sends a code if the account exists. If it doesn't, the response is the same, so that nobody
 * can find out who has an account.
 */
export function startReset(
  world: World,
  attribute: 'email' | 'phone',
  value: string,
  device_id: string,
) {
  const player = findPlayer(world, attribute, value)
  if (!player) return
  const { resets } = playersIn(world)
  const reset = { player_id: player.player_id, code: sendCode(world, player[attribute]) }
  resets.set(device_id, reset)
  world.clock.schedule(world.clock.now() + CODE_LIFE_MS, () => {
    if (resets.get(device_id) === reset) resets.delete(device_id)
  })
}

export async function finishReset(
  world: World,
  device_id: string,
  code: string,
  wanted: NewPassword,
  accessToken: string | undefined,
) {
  const reset = playersIn(world).resets.get(device_id)
  const resetAttempts = countAttempt(world, `reset ${reset?.player_id ?? device_id}`)
  if (reset?.code !== code) {
    throw new Refusal(400, 'That isn’t the latest code, or it is too old.')
  }
  resetAttempts()
  await storePassword(world, playerById(world, reset.player_id), wanted, accessToken)
  playersIn(world).resets.delete(device_id)
}

/** Creates a token that signs the same player in elsewhere. It works once, and only for a short time. */
export function newShortToken(world: World, player: Player) {
  const short_token = randomUUID()
  const until = world.clock.now() + SHORT_TOKEN_LIFE_MS
  playersIn(world).shortTokens.set(short_token, player.player_id)
  world.clock.schedule(until, () => playersIn(world).shortTokens.delete(short_token))
  return { short_token, expire_datetime: world.clock.iso(until) }
}

export function useShortToken(world: World, short_token: string, device_id: string): TokenBundle {
  const player_id = playersIn(world).shortTokens.get(short_token)
  if (!player_id) throw new Refusal(400, 'That link has expired. Ask for a new one.')
  playersIn(world).shortTokens.delete(short_token)
  return openSession(world, playerById(world, player_id), device_id)
}

/** Stores a new password. All other sessions end, because somebody else may have known the old one. */
async function storePassword(
  world: World,
  player: Player,
  { password, repeated }: NewPassword,
  accessToken: string | undefined,
) {
  if (password !== repeated) throw new Refusal(422, 'The two passwords differ.')
  player.password = await hashPassword(password)
  revokeSessions(world, player.player_id, ({ access_token }) => access_token !== accessToken)
  const { shortTokens } = playersIn(world)
  for (const [token, player_id] of shortTokens) {
    if (player_id === player.player_id) shortTokens.delete(token)
  }
}
