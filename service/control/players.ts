/*
 * Gives a test control over players: it creates them with chosen balances, reads the latest code
 * sent to an address, expires or revokes their access, and reads or adds notifications. To create
 * a player, `newPlayer` first fills in what the body leaves out, then `setBalance` brings each
 * named purse to its amount, and finally a session is opened. The answer includes the password in
 * plain text, because the world keeps just its hash.
 */
import {
  Cents,
  ExactText,
  Flag,
  fields,
  Id,
  OneOf,
  Optional,
  RecordOf,
  type Routes,
  Text,
} from '@quorvex/service/http'
import {
  type Attribute,
  CATEGORIES,
  createPlayer,
  experiencedGuidance,
  expireAccess,
  hashPassword,
  IMPORTANCES,
  latestCode,
  newGuidance,
  notify,
  openSession,
  playerById,
  revokeSessions,
  signUpWithCode,
  validateClaim,
} from '@quorvex/service/players'
import { type Purse, purseOf, Refusal, type World } from '@quorvex/service/world'
import type { StaticDecode } from 'typebox'

/**
 * Optional, so that a missing field can be told from an empty one: `newPlayer` replaces the first
 * with a default and keeps the second empty.
 */
const NAME = Optional(ExactText(254))
const NEW_PLAYER = fields({
  username: NAME,
  phone: NAME,
  email: NAME,
  first_name: NAME,
  last_name: NAME,
  dob: NAME,
  role: NAME,
  password: NAME,
  verified: Optional(Flag),
  newcomer: Optional(Flag),
  referral_code: Optional(Text()),
  cash: Optional(Cents),
  promo: Optional(Cents),
  practice: Optional(Cents),
})
const TOKENS = fields({ player_id: Id, action: OneOf('expire', 'revoke') })
const NEW_NOTIFICATION = fields({
  player_id: Id,
  title: Text(),
  body: Optional(Text()),
  category: OneOf(...CATEGORIES),
  importance: Optional(OneOf(...IMPORTANCES)),
  link: Optional(fields({ pathname: Text(), params: Optional(RecordOf(Id)) })),
  about: Optional(Text()),
})

const PURSES = ['cash', 'promo', 'practice'] as const

export function playerRoutes(app: Routes, world: World) {
  app.post('/players', { schema: { body: NEW_PLAYER } }, async ({ body }) => {
    const { player, password } = await newPlayer(world, body)
    for (const purse of PURSES) {
      const amount = body[purse]
      // Compares with undefined so that an amount of 0 still counts and empties the purse. This
      // runs after `newPlayer`, so the amount replaces whatever balance the new player already
      // has.
      if (amount !== undefined) setBalance(world, player.player_id, purse, amount)
    }
    const { username, phone, email } = player
    return { username, phone, email, password, ...openSession(world, player, 'control') }
  })

  app.get('/codes', { schema: { querystring: fields({ to: Text() }) } }, async request => {
    const code = latestCode(world, request.query.to)
    if (!code) throw new Refusal(404, 'No code was sent there.')
    return { code }
  })

  app.post('/tokens', { schema: { body: TOKENS } }, async request => {
    const { player_id } = playerById(world, request.body.player_id)
    if (request.body.action === 'expire') expireAccess(world, player_id)
    else revokeSessions(world, player_id)
    return {}
  })

  app.get(
    '/device-pushes',
    { schema: { querystring: fields({ player_id: Id }) } },
    async request => {
      const player = playerById(world, request.query.player_id)
      return { pushes: player.notifications.pushes }
    },
  )

  /**
   * Adds a notification to the player's inbox, where the app finds it again when it refetches. A frame
   * sent with `/push` isn't stored.
   */
  app.post('/notifications', { schema: { body: NEW_NOTIFICATION } }, async request => {
    const { player_id, ...news } = request.body
    notify(world, playerById(world, player_id), news)
    return {}
  })
}

/**
 * Creates a player. By default the player's identity is verified and the guided tour is done; with
 * `newcomer` the tour is still to come. An empty string leaves a field of the profile empty.
 */
async function newPlayer(world: World, body: StaticDecode<typeof NEW_PLAYER>) {
  const player_id = world.newId()
  // Picks the body's value or the default and passes it through `validateClaim`. An empty string
  // ends the `&&` early and is returned as it is, without that check.
  const own = (attribute: Attribute, otherwise: string) => {
    const value = body[attribute] ?? otherwise
    return value && validateClaim(world, attribute, value)
  }
  // The default replaces just a missing password. An empty one stays empty, and the player is then
  // created with null instead of a hash.
  const { password = `Player-${player_id}` } = body
  // Hash the password before checking the names: while this function waits, another request could take them.
  const hashed = password ? await hashPassword(password) : null
  const email = own('email', `player${player_id}@quorvex.example`)
  // `verified` depends on the email alone: it is true unless the email is empty. The body's
  // `verified` decides `vouched_status` instead, where a missing value counts as verified. The
  // default phone number ends in the last seven characters of the id, padded with zeros: an id of
  // "42" would give 5550000042.
  const player = createPlayer(world, {
    player_id,
    username: own('username', `player${player_id}`),
    phone: own('phone', `555${player_id.slice(-7).padStart(7, '0')}`),
    email,
    verified: email !== '',
    first_name: body.first_name ?? 'Sam',
    last_name: body.last_name ?? 'Rivers',
    dob: body.dob ?? '1990-05-17',
    vouched_status: body.verified === false ? 'unverified' : 'verified',
    role: body.role ?? 'player',
    guidance: body.newcomer ? newGuidance() : experiencedGuidance(world.clock.iso()),
    password: hashed,
  })
  if (body.referral_code) signUpWithCode(world, player, body.referral_code)
  return { player, password }
}

/** Sets the balance to exactly this amount. */
function setBalance(world: World, player_id: string, purse: Purse, amount: number) {
  const account = purseOf(player_id, purse)
  // Positive if the player has too little. With a balance of 50_00 and an amount of 20_00 it is
  // -30_00, so 30_00 moves out. Going through the ledger keeps its movements and balances in
  // agreement.
  const missing = amount - world.ledger.balance(account)
  if (missing > 0) world.ledger.move('outside', account, missing, 'Given by a test')
  else world.ledger.move(account, 'outside', -missing, 'Taken by a test')
}
