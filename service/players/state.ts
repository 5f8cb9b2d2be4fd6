import { stateIn, type World } from '@quorvex/service/world'
import type { Feedback } from './feedback'
import type { Guidance } from './guidance'
import type { Alert } from './notifications/alerts'
import type { Inbox } from './notifications/inbox'
import type { SecretHash } from './signIn/passwords'

export type Player = {
  player_id: string
  first_name: string
  last_name: string
  /** Empty until the player has picked one. */
  username: string
  email: string
  phone: string
  /** A calendar date, "YYYY-MM-DD". */
  dob: string
  /** The e-mail address is confirmed. */
  verified: boolean
  /** What the check of the player's identity came to, and why. */
  vouched_status: VouchedStatus
  vouched_reason: string | null
  /** Who holds the bank account that the player has linked. */
  bank_holder: string | null
  /** Why the bank would not vouch for the player. */
  bank_refusal: string | null
  /** What was looked at last to tell who the player is. */
  checked: 'bank' | 'photo'
  role: string
  profile_pic: string | null
  create_datetime: string
  /** Salted and hashed; none for an account made by phone code. */
  password: SecretHash | null
  /** The code that the player hands out, and the one that the player came with. */
  referral_code: string
  codeRequest: CodeRequest | null
  /** Choices by setting id; what is missing is at its default. */
  settings: Map<string, string>
  addresses: Address[]
  guidance: Guidance
  notifications: Inbox
  /** Players whom this one follows, each with the place of the follow: a later one has a higher place. */
  follows: Map<string, number>
  /** Players whom this one has blocked. */
  blocked: Set<string>
  /** Those who see the player's trades, whatever the settings say. */
  circles: Set<Circle>
}

/** Players among themselves, as the members of a group. Whoever leaves is in it no more. */
type Circle = { has(player_id: string): boolean }

export type VouchedStatus = 'unverified' | 'verified' | 'review' | 'failed'

export type Address = {
  player_address_id: string
  player_id: string
  name: string
  street: string
  city: string
  /** Two capital letters. */
  state: string
  zip: string
  country: string
  /** "billing" for the address of a payment method. */
  type: string
  status: 'active'
  default_address: boolean
  create_datetime: string
  last_update_datetime: string
}

/** What a code is worth to whoever signs up with it. */
export type Promo = {
  status: 'active'
  /** A type ending in "sweepstakes" wins a chance amount instead of `amount`. */
  type: string
  visible_description: string
  amount: number
  amount_type: 'PROMO'
}

/** The code that a player signed up with, and what became of it. */
export type CodeRequest = {
  code_request_id: string
  referral_code: string
  /** As they were at sign-up: the code may change hands later. */
  promo: Promo
  referrer: Player | null
  reward: { value: number; name: string } | null
  create_datetime: string
}

/** One device on which a player is signed in. */
export type Session = {
  player_id: string
  device_id: string
  access_token: string
  expires_at: number
  refresh_token: string
  /** The one before, until the player has used what took its place. */
  old_refresh_token?: string
}

type SessionsState = {
  byAccess: Map<string, Session>
  /** Also under the refresh token before the current one, as long as that is good. */
  byRefresh: Map<string, Session>
}

/** A code on its way to a phone. */
export type PhoneSignIn = {
  phone: string
  code: string
  /** What the new player is made with; a known player keeps what they have. */
  signUp: { referral_code?: string; first_name?: string; last_name?: string }
}

export type PlayersState = {
  byId: Map<string, Player>
  sessions: SessionsState
  /** The latest code sent to each phone number and e-mail address. */
  sentCodes: Map<string, string>
  /** Wrong guesses at codes and passwords, by what was guessed at. */
  guesses: Map<string, { made: number }>
  phoneSignIns: Map<string, PhoneSignIn>
  /** New e-mail addresses and phone numbers that wait for their code, by player and attribute. */
  confirmations: Map<string, { value: string; code: string }>
  /** By the install that asked: the new password comes without the name of an account. */
  resets: Map<string, { player_id: string; code: string }>
  /** Tokens that carry a session to another window, with the player they sign in. */
  shortTokens: Map<string, string>
  /** Installs that have no account yet. */
  visitors: Map<string, Visitor>
  feedback: Feedback[]
  alerts: Map<string, Alert>
}

type Visitor = {
  distinct_id: string
  session_id: string
  referral_code: string | null
  href: string | null
  create_datetime: string
}

export const playersIn: (world: World) => PlayersState = stateIn(() => ({
  byId: new Map(),
  sessions: { byAccess: new Map(), byRefresh: new Map() },
  sentCodes: new Map(),
  guesses: new Map(),
  phoneSignIns: new Map(),
  confirmations: new Map(),
  resets: new Map(),
  shortTokens: new Map(),
  visitors: new Map(),
  feedback: [],
  alerts: new Map(),
}))
