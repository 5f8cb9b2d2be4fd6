import { Refusal, type World } from '@quorvex/service/world'
import { validateClaim } from './accounts'
import { validateBirthDate } from './identity/ages'
import { countAttempt } from './signIn/attempts'
import { CODE_LIFE_MS, sendCode } from './signIn/codes'
import { type Player, playersIn } from './state'

/**
 * Returns what players see of themselves. The fields are listed one by one, so that a new private
 * field isn't included by accident.
 */
export function ownProfile(player: Player) {
  return {
    player_id: player.player_id,
    first_name: player.first_name,
    last_name: player.last_name,
    username: player.username,
    email: player.email,
    verified: player.verified,
    phone: player.phone,
    dob: player.dob,
    no_password: player.password === null,
    profile_pic: player.profile_pic,
    vouched_status: player.vouched_status,
    role: player.role,
    create_datetime: player.create_datetime,
  }
}

/**
 * Returns what other players see. The real name is private, so it isn't included even
 * if the player has no username yet.
 */
export function publicProfile({ player_id, username, profile_pic }: Player) {
  return {
    player_id,
    username,
    show_name: username,
    profile_pic,
    image: profile_pic ? { url: profile_pic } : undefined,
  }
}

/** Changes the first name, the last name or both. */
export function changeName(player: Player, typed: { first_name?: string; last_name?: string }) {
  if (player.vouched_status === 'verified') throw lockedError('Your name')
  if (!typed.first_name && !typed.last_name) throw new Refusal(400, 'A player needs a name.')
  player.first_name = typed.first_name || player.first_name
  player.last_name = typed.last_name || player.last_name
}

export function changeDob(world: World, player: Player, dob: string) {
  if (player.vouched_status === 'verified') throw lockedError('Your date of birth')
  player.dob = validateBirthDate(dob, world.clock.now())
}

export function changeUsername(world: World, player: Player, username: string) {
  player.username = validateClaim(world, 'username', username, player)
}

/**
 * Changes the e-mail address at once. It counts as confirmed only when the player
 * has entered the code sent to it.
 */
export function changeEmail(world: World, player: Player, email: string) {
  // The address is also locked during the identity check and after it has failed, because
  // messages about the check go there.
  if (player.vouched_status !== 'unverified') throw lockedError('Your email address')
  const address = validateClaim(world, 'email', email, player)
  player.verified = player.verified && player.email === address
  player.email = address
  sendConfirmationCode(world, player, 'email', address)
}

/**
 * Sends a code to the new number. The old number stays until the code is confirmed,
 * because the player signs in with it.
 */
export function changePhone(world: World, player: Player, phone: string) {
  sendConfirmationCode(world, player, 'phone', validateClaim(world, 'phone', phone, player))
}

/** Confirms a new e-mail address or phone number with the code that was sent to it. */
export function confirm(world: World, player: Player, attribute: 'email' | 'phone', code: string) {
  const key = `${player.player_id} ${attribute}`
  const asked = playersIn(world).confirmations.get(key)
  if (!asked) throw new Refusal(400, 'That code has expired. Ask for a new one.')
  const right = countAttempt(world, key)
  if (asked.code !== code) {
    throw new Refusal(400, 'That isn’t the latest code, or it is too old.')
  }
  right()
  // Another player may have confirmed the same value in the meantime.
  player[attribute] = validateClaim(world, attribute, asked.value, player)
  if (attribute === 'email') player.verified = true
  playersIn(world).confirmations.delete(key)
}

function sendConfirmationCode(
  world: World,
  player: Player,
  attribute: 'email' | 'phone',
  value: string,
) {
  const { confirmations } = playersIn(world)
  const key = `${player.player_id} ${attribute}`
  const asked = { value, code: sendCode(world, value) }
  confirmations.set(key, asked)
  world.clock.schedule(world.clock.now() + CODE_LIFE_MS, () => {
    if (confirmations.get(key) === asked) confirmations.delete(key)
  })
}

function lockedError(what: string) {
  return new Refusal(422, `${what} stays as the proof of identity has it.`)
}
