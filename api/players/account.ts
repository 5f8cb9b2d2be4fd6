/*
 * Wraps the account endpoints of the auth service: profile, sign-up, contact data, passwords,
 * balance, player search and short tokens. Each function sends one request through the shared
 * `auth` client and returns its promise, with a `serverMessage` handler attached for rejections.
 * Email and phone each have an update call and a separate confirm call. Nothing is cached here, so
 * an update doesn't change a `CurrentPlayer` that a caller already holds.
 */
import { serverMessage } from '../transport/errorHandlers'
import { service } from '../transport/service'
import type { Id, JsonObject } from '../transport/wire'

const auth = service('AUTH_SVC_API')

/**
 * Everything but `player_id` is optional, so code that reads the profile has to cope with a player
 * who has no name, email or date of birth.
 */
export type CurrentPlayer = {
  player_id: Id
  first_name?: string
  last_name?: string
  /** Without the at sign. */
  username?: string
  email?: string
  /** The e-mail address is confirmed. */
  verified?: boolean
  phone?: string
  dob?: string
  zip?: string
  /** The player signed up with a phone code and has no password yet. */
  no_password?: boolean
  profile_pic?: string
  /**
   * Compare with "verified" instead of testing for truth: "unverified", "failed" and "review" are
   * truthy strings too.
   */
  vouched_status?: 'verified' | 'unverified' | 'failed' | 'review'
  /** "admin" for an administrator. */
  role?: string
  create_datetime?: string
}

/**
 * The type check in `api/numberFields.ts` walks through this type by way of `BalanceChange`. A new
 * numeric field whose name isn't in the number list yet, say `bonus?: number`, creates the
 * required key `add bonus` there, and the empty object stops compiling until the list has the
 * name.
 */
export type PlayerBalance = {
  /** Cash in dollars. */
  balance?: number
  promo_balance?: number
  /** Practice coins. */
  free_market_balance?: number
}

/**
 * A pushed change of the balance: new cash, new promotional funds, the whole balance, or any combination of
 * them.
 */
export type BalanceChange = { cash?: number; promo?: number; balance?: PlayerBalance }

/** Another player, as returned by searches and lookups. */
export type PlayerRecord = {
  player_id: Id
  first_name?: string
  last_name?: string
  username?: string
  show_name?: string
  /**
   * A picture can be here or in `image.url`. Both are optional, so a reader needs a substitute for
   * a player with neither.
   */
  profile_pic?: string
  image?: { url?: string }
}

/**
 * Shared by the lookup by ids and the search by value. The list itself is optional, so handle its
 * absence before iterating.
 */
type PlayersResponse = { players?: PlayerRecord[] }

/**
 * The verdict is the `valid` flag of the answer. A resolved promise alone doesn't mean that the
 * value is acceptable; the catch handler only deals with requests that fail.
 */
export function validatePlayerAttribute(request: { attribute: string; attribute_value: string }) {
  return auth
    .postAs<{ valid: boolean }>('/v1/players/player/attribute/valid', request)
    .catch(serverMessage('Provided attribute unable to be checked for validity'))
}

/**
 * Sends the same request as `getMe`; only the error text differs. A change to the path or the
 * response type belongs in both.
 */
export function getPlayerProfile() {
  return auth
    .getAs<{ player: CurrentPlayer }>('/v1/players/player/me')
    .catch(serverMessage('Failed to fetch player profile'))
}

export function getMe() {
  return auth
    .getAs<{ player: CurrentPlayer }>('/v1/players/player/me')
    .catch(serverMessage('Unable to get player profile'))
}

/**
 * Both parts are required: to change only the last name, pass the current first name along with
 * it.
 */
export function updatePlayerName(name: { first_name: string; last_name: string }) {
  return auth
    .post('/v1/players/player/name/update', name)
    .catch(serverMessage('Unable to update name'))
}

export function updatePlayerUsername(request: { username: string }) {
  return auth
    .post('/v1/players/player/username/update', request)
    .catch(serverMessage('Unable to update name'))
}

export function updatePlayerEmail(request: { email: string }) {
  return auth
    .post('/v1/players/player/email/update', request)
    .catch(serverMessage('Unable to update email'))
}

/** Confirms the e-mail address with the code that was sent to it. */
export function confirmPlayerEmail(request: { token: string }) {
  return auth
    .post('/v1/players/player/email/confirm', request)
    .catch(serverMessage('Unable to verify email'))
}

/**
 * The body is passed on as it is, and `JsonObject` names no fields, so the compiler won't catch a
 * misspelled key. The same goes for the other calls here that take a `JsonObject`.
 */
export function updatePlayerPhone(request: JsonObject) {
  return auth
    .post('/v1/players/player/phone/update', request)
    .catch(serverMessage('Unable to update phone'))
}

export function confirmPlayerPhone(request: JsonObject) {
  return auth
    .post('/v1/players/player/phone/confirm', request)
    .catch(serverMessage('Unable to verify phone number'))
}

/** `dob` is a date such as "1990-02-28". */
export function updatePlayerDOB(request: { dob: string }) {
  return auth
    .post('/v1/players/player/dob/update', request)
    .catch(serverMessage('Unable to update dob'))
}

export function updatePlayerPic(request: JsonObject) {
  return auth
    .post('/v1/players/player/pic/update', request)
    .catch(serverMessage('Unable to update player pic'))
}

/** Sets the first password, or changes it if `current_password` is given. */
export function createPlayerPassword(request: {
  password: string
  /**
   * Sent along with `password`; nothing here compares the two, so a form that wants to show a
   * mismatch at once has to do so itself.
   */
  re_password: string
  current_password?: string
}) {
  return auth
    .post('/v1/players/player/password/create', request)
    .catch(serverMessage('Unable to set Password'))
}

export function updatePlayerPassword(request: JsonObject) {
  return auth
    .post('/v1/players/player/password/update', request)
    .catch(serverMessage('Unable to update password'))
}

export function confirmPlayerPassword(request: JsonObject) {
  return auth
    .post('/v1/players/player/password/confirm', request)
    .catch(serverMessage('Unable to update password'))
}

/**
 * Starts a reset that `resetPasswordWithCode` completes. `attribute` says what `attribute_value`
 * holds: ('phone', '5550100') posts { attribute: 'phone', attribute_value: '5550100' }.
 */
export function sendPasswordResetCode(attribute: 'email' | 'phone', attribute_value: string) {
  return auth
    .post('/v1/players/player/forgot/password', { attribute, attribute_value })
    .catch(serverMessage('Unable to send a reset code'))
}

/**
 * Three strings in a row, so the compiler can't notice swapped arguments: the code comes first,
 * then the new password and its repetition.
 */
export function resetPasswordWithCode(verify_code: string, password: string, repassword: string) {
  return auth
    .post('/v1/players/player/reset/password', { password, repassword, verify_code })
    .catch(serverMessage('Unable to reset your password'))
}

/**
 * The amounts are one level down, in `player_balance`, and each of them is optional there.
 */
export function getPlayerBalance() {
  return auth
    .getAs<{ player_balance: PlayerBalance }>('/v1/players/player/balance/me')
    .catch(serverMessage('Unable to retrieve player balance'))
}

/**
 * The response type promises neither the order nor the number of the requested ids, so match the
 * results by `player_id`, not by position.
 */
export function getPlayersByIds(player_ids: Id[]) {
  return auth
    .postAs<PlayersResponse>('/v1/players/bulk/get', { player_ids })
    .catch(serverMessage('Failed to get players by IDs'))
}

/**
 * The caller does the paging: 0 starts at the beginning, and each further call has to pass a
 * higher `offset`.
 */
export function searchPlayersByValue(search_value: string, offset: number) {
  return auth
    .postAs<PlayersResponse>('/v1/players/player/search/value', { search_value, offset })
    .catch(serverMessage('Unable to search players'))
}

export function searchPlayerByUsername(username: string) {
  return auth
    .post('/v1/players/player/search/username', { username })
    .catch(serverMessage('Unable to search by username'))
}

export function getPlayerTokenShort() {
  return auth.get('/v1/players/tokens/short').catch(serverMessage('Unable to retrieve short token'))
}

export function processPlayerTokenShort(request: JsonObject) {
  return auth
    .post('/v1/players/tokens/short/process', request)
    .catch(serverMessage('Unable to process short token'))
}

/**
 * `silent` is true for every caller. The optional values are positional, so to give a name without
 * a referral code, pass undefined in its place.
 */
export function generatePlayerByPhone(
  phone: string,
  referral_code?: string,
  first_name?: string,
  last_name?: string,
) {
  return auth
    .post('/v1/players/player/phone/authenticate', {
      phone,
      silent: true,
      referral_code,
      first_name,
      last_name,
    })
    .catch(serverMessage('Unable to authenticate by phone'))
}

/** Creates a preliminary player for an install that has no account yet. */
export function createInitialPlayer(
  distinct_id: string,
  session_id: string,
  referral_code?: string,
  href?: string,
) {
  return auth
    .post('/v1/players/initial/create', { distinct_id, session_id, referral_code, href })
    .catch(serverMessage('Unable to create initial player'))
}

/**
 * Uses the same kind of id that `createInitialPlayer` sends as `distinct_id`.
 */
export function getInitialPlayer(distinct_id?: string) {
  return auth
    .get('/v1/players/initial', { distinct_id })
    .catch(serverMessage('Unable to get initial player'))
}
