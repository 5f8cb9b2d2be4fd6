import { stateIn, type World } from '@quorvex/service/world'
import type { Address } from './addresses'
import type { Feedback } from './feedback'
import type { Guidance } from './guidance'
import type { VouchedStatus } from './identity/verification'
import type { Alert } from './notifications/alerts'
import type { Inbox } from './notifications/notifications'
import type { CodeRequest } from './referrals'
import type { SecretHash } from './signIn/passwords'
import type { SessionsState } from './signIn/sessions'
import type { PhoneSignIn } from './signIn/signIn'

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
  /** Players whom this one has blocked. */
  blocked: Set<string>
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
