import { defineState, type World } from '@quorvex/service/world'
import type { Feedback } from './feedback'
import type { Guidance } from './guidance'
import type { Alert } from './notifications/alerts'
import type { Inbox } from './notifications/inbox'
import type { SecretHash } from './signIn/passwords'

export type Player = {
  player_id: string
  first_name: string
  last_name: string
  /** Empty until the player has chosen one. */
  username: string
  email: string
  phone: string
  /** A calendar date, "YYYY-MM-DD". */
  dob: string
  /** Whether the e-mail address is confirmed. */
  verified: boolean
  /** The result of the identity check, and the reason for it. */
  vouched_status: VouchedStatus
  vouched_reason: string | null
  /** The name of the holder of the linked bank account. */
  bank_holder: string | null
  /** Why the bank didn't confirm the player's identity. */
  bank_refusal: string | null
  /** The proof of identity that was checked last. */
  lastCheck: 'bank' | 'photo'
  role: string
  profile_pic: string | null
  create_datetime: string
  /** Null if the player has only ever signed in with phone codes. */
  password: SecretHash | null
  /** The player's own code, to give to friends. */
  referral_code: string
  codeRequest: CodeRequest | null
  /** The chosen options by setting id. A missing setting has its default. */
  settings: Map<string, string>
  addresses: Address[]
  guidance: Guidance
  notifications: Inbox
  /** The players whom this one follows, by id. The number increases with every new follow, so it sorts them. */
  follows: Map<string, number>
  /** The ids of the players whom this one has blocked. */
  blocked: Set<string>
  /** Groups whose members see the player's trades, whatever the settings say. */
  sharingGroups: Set<Members>
}

/** The current members of a group. */
type Members = { has(player_id: string): boolean }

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

/** What a new player gets for signing up with a code. */
export type Promo = {
  status: 'active'
  /** If the type ends in "sweepstakes", the reward is a random amount instead of `amount`. */
  type: string
  visible_description: string
  amount: number
  amount_type: 'PROMO'
}

/** The code that a player signed up with, and the reward for it. */
export type CodeRequest = {
  code_request_id: string
  referral_code: string
  /** As they were at sign-up, because the code can belong to another player later. */
  promo: Promo
  referrer: Player | null
  reward: { value: number; name: string } | null
  create_datetime: string
}

/** A player's session on one device. */
export type Session = {
  player_id: string
  device_id: string
  access_token: string
  expires_at: number
  refresh_token: string
  /** The previous refresh token, until the client has used the new tokens. */
  old_refresh_token?: string
}

type SessionsState = {
  byAccess: Map<string, Session>
  /** A session is also listed under its previous refresh token, as long as that is valid. */
  byRefresh: Map<string, Session>
}

/** A sign-in by phone that waits for its code. */
export type PhoneSignIn = {
  phone: string
  code: string
  /** Details for a new player. They are ignored if the number belongs to a player already. */
  signUp: { referral_code?: string; first_name?: string; last_name?: string }
}

export type PlayersState = {
  byId: Map<string, Player>
  sessions: SessionsState
  /** The latest code sent to each phone number and e-mail address. */
  sentCodes: Map<string, string>
  /** How many wrong codes or passwords were entered, by what they were for. */
  attempts: Map<string, { count: number }>
  phoneSignIns: Map<string, PhoneSignIn>
  /** New e-mail addresses and phone numbers that wait for their code, by player id and attribute. */
  confirmations: Map<string, { value: string; code: string }>
  /** Password resets by install id, because the request with the new password doesn't name an account. */
  resets: Map<string, { player_id: string; code: string }>
  /** Player ids by short token. Such a token signs the player in in another window. */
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

export const playersIn: (world: World) => PlayersState = defineState(() => ({
  byId: new Map(),
  sessions: { byAccess: new Map(), byRefresh: new Map() },
  sentCodes: new Map(),
  attempts: new Map(),
  phoneSignIns: new Map(),
  confirmations: new Map(),
  resets: new Map(),
  shortTokens: new Map(),
  visitors: new Map(),
  feedback: [],
  alerts: new Map(),
}))
