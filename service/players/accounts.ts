import { purseOf, Refusal, type World } from '@quorvex/service/world'
import { newGuidance } from './guidance'
import { newInbox } from './notifications/inbox'
import { newReferralCode } from './referrals'
import { type Player, playersIn } from './state'

/** The attributes that identify a player. No two players can share a value. */
export const ATTRIBUTES = ['username', 'email', 'phone'] as const
export type Attribute = (typeof ATTRIBUTES)[number]

const PRACTICE_COINS_CENTS = 1_000_00

const USERNAME = /^[A-Za-z0-9_-]{3,20}$/
const EMAIL = /^[^\s@]+@[^\s@]+\.[^\s@]+$/
/** Ten digits. An area code never begins with 0 or 1. */
const PHONE = /^[2-9]\d{9}$/

const RULES: Record<Attribute, { format: RegExp; malformed: string; taken: string }> = {
  username: {
    format: USERNAME,
    malformed: 'A username has 3 to 20 letters, digits, "_" or "-".',
    taken: 'Somebody else has that username. Pick another one.',
  },
  email: {
    format: EMAIL,
    malformed: 'That is no email address.',
    taken: 'Another account uses that email address.',
  },
  phone: {
    format: PHONE,
    malformed: 'A phone number has 10 digits.',
    taken: 'Another account uses that phone number.',
  },
}

/** Creates a player. The caller must have validated the details. */
export function createPlayer(world: World, details: Partial<Player> = {}): Player {
  const player: Player = {
    player_id: world.newId(),
    first_name: '',
    last_name: '',
    username: '',
    email: '',
    phone: '',
    dob: '',
    verified: false,
    vouched_status: 'unverified',
    vouched_reason: null,
    bank_holder: null,
    bank_refusal: null,
    lastCheck: 'bank',
    role: 'player',
    profile_pic: null,
    create_datetime: world.clock.iso(),
    password: null,
    referral_code: newReferralCode(world),
    codeRequest: null,
    settings: new Map(),
    addresses: [],
    guidance: newGuidance(),
    notifications: newInbox(),
    follows: new Map(),
    blocked: new Set(),
    sharingGroups: new Set(),
    ...details,
  }
  playersIn(world).byId.set(player.player_id, player)
  const practice = purseOf(player.player_id, 'practice')
  world.ledger.move('outside', practice, PRACTICE_COINS_CENTS, 'Practice coins to begin with')
  return player
}

/** Normalises a value, so that different spellings of it are equal. */
export function normalise(attribute: Attribute, value: string): string {
  if (attribute === 'phone') return value.replace(/\D/g, '').replace(/^1(?=\d{10}$)/, '')
  return attribute === 'email' ? value.trim().toLowerCase() : value.trim()
}

/**
 * Finds the player with this username, phone number or e-mail address. An e-mail address only counts once its
 * owner has confirmed it, because anybody can type it in.
 */
export function findPlayer(world: World, attribute: Attribute, value: string): Player | undefined {
  const wanted = normalise(attribute, value).toLowerCase()
  if (!wanted) return undefined
  for (const player of playersIn(world).byId.values()) {
    const named = attribute !== 'email' || player.verified
    if (named && player[attribute].toLowerCase() === wanted) return player
  }
  return undefined
}

/** Whether the value is free, or belongs to `player` already. */
export function isFree(world: World, attribute: Attribute, value: string, player?: Player) {
  const owner = findPlayer(world, attribute, value)
  return owner === undefined || owner === player
}

/**
 * Validates a value that `player` wants to have, and returns it normalised.
 * Throws if it is malformed or taken.
 */
export function validateClaim(
  world: World,
  attribute: Attribute,
  value: string,
  player?: Player,
): string {
  const { format, malformed, taken } = RULES[attribute]
  const wanted = normalise(attribute, value)
  if (!format.test(wanted)) throw new Refusal(422, malformed)
  if (!isFree(world, attribute, wanted, player)) throw new Refusal(409, taken)
  return wanted
}

export function playerById(world: World, player_id: string): Player {
  const player = playersIn(world).byId.get(player_id)
  if (!player) throw new Refusal(404, 'There is no such player.')
  return player
}
