import { asInput, cents, choice, type Input, id, optionalText, text } from '@quorvex/service/http'
import {
  type Attribute,
  CATEGORIES,
  claimed,
  createPlayer,
  experienced,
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
} from '@quorvex/service/players'
import { type Purse, purseOf, Refusal, type World } from '@quorvex/service/world'
import type { FastifyInstance } from 'fastify'

/** The purses that a new player may be given amounts for. */
const PURSES: Purse[] = ['cash', 'promo', 'practice']

export function playerRoutes(app: FastifyInstance, world: World) {
  app.post('/players', async request => {
    const body = asInput(request.body ?? {})
    const { player, password } = await newPlayer(world, body)
    for (const purse of PURSES) {
      if (body[purse] !== undefined) fill(world, player.player_id, purse, cents(body, purse))
    }
    const { username, phone, email } = player
    return { username, phone, email, password, ...openSession(world, player, 'control') }
  })

  app.get('/codes', async request => {
    const code = latestCode(world, text(asInput(request.query), 'to'))
    if (!code) throw new Refusal(404, 'No code was sent there.')
    return { code }
  })

  app.post('/tokens', async request => {
    const body = asInput(request.body)
    const { player_id } = playerById(world, id(body, 'player_id'))
    if (choice(body, 'action', ['expire', 'revoke']) === 'expire') expireAccess(world, player_id)
    else revokeSessions(world, player_id)
    return {}
  })

  app.get('/device-pushes', async request => {
    const player = playerById(world, id(asInput(request.query), 'player_id'))
    return { pushes: player.notifications.pushes }
  })

  /** Unlike a pushed frame, this one is still in the inbox when the app asks again. */
  app.post('/notifications', async request => {
    const body = asInput(request.body)
    const link = body.link === undefined ? undefined : asInput(body.link)
    notify(world, playerById(world, id(body, 'player_id')), {
      title: text(body, 'title'),
      body: optionalText(body, 'body'),
      category: choice(body, 'category', CATEGORIES),
      importance: choice({ importance: 'normal', ...body }, 'importance', IMPORTANCES),
      link: link && { pathname: text(link, 'pathname'), params: paramsIn(link) },
      about: optionalText(body, 'about'),
    })
    return {}
  })
}

function paramsIn(link: Input) {
  const params = Object.entries(asInput(link.params ?? {}))
  return Object.fromEntries(params.map(([name, value]) => [name, String(value)]))
}

/**
 * Whatever the caller leaves out is there: by default the player is verified, can do everything and
 * needs no tour; a `newcomer` does. An empty text leaves a part of the profile empty.
 */
async function newPlayer(world: World, body: Input) {
  const player_id = world.newId()
  const given = (key: string, otherwise: string) => optionalText(body, key, 254) ?? otherwise
  const own = (attribute: Attribute, otherwise: string) => {
    const value = given(attribute, otherwise)
    return value && claimed(world, attribute, value)
  }
  const password = given('password', `Player-${player_id}`)
  // First, because it takes time: from here on nobody else can take the names.
  const hashed = password ? await hashPassword(password) : null
  const email = own('email', `player${player_id}@quorvex.example`)
  const player = createPlayer(world, {
    player_id,
    username: own('username', `player${player_id}`),
    phone: own('phone', `555${player_id.slice(-7).padStart(7, '0')}`),
    email,
    verified: email !== '',
    first_name: given('first_name', 'Sam'),
    last_name: given('last_name', 'Rivers'),
    dob: given('dob', '1990-05-17'),
    vouched_status: body.verified === false ? 'unverified' : 'verified',
    role: given('role', 'player'),
    guidance: body.newcomer === true ? newGuidance() : experienced(world.clock.iso()),
    password: hashed,
  })
  if (body.referral_code !== undefined) signUpWithCode(world, player, text(body, 'referral_code'))
  return { player, password }
}

/** Leaves exactly that much in the purse. */
function fill(world: World, player_id: string, purse: Purse, amount: number) {
  const account = purseOf(player_id, purse)
  const missing = amount - world.ledger.balance(account)
  if (missing > 0) world.ledger.move('outside', account, missing, 'Given by a test')
  else world.ledger.move(account, 'outside', -missing, 'Taken by a test')
}
