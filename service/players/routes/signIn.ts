/*
 * Maps the sign-in routes onto the functions in `../signIn`, which keep their state in the world.
 * Handlers unpack the request, add the device from `deviceOf` where a session or reset needs it,
 * and wrap the result in the shape that route answers with. Phone sign-in takes two requests: one
 * starts it, the next brings the code with a `verification_session_id`. A password reset also
 * takes two, but they are linked by the device instead of an id in the body. Refusals from all
 * three route groups pass through the error handler in `signInRoutes`.
 */
import {
  Flag,
  fields,
  Id,
  List,
  mount,
  OneOf,
  Optional,
  Password,
  type Routes,
  Text,
} from '@quorvex/service/http'
import { Refusal, type World } from '@quorvex/service/world'
import { ATTRIBUTES, findPlayer } from '../accounts'
import { finishReset, newShortToken, startReset, useShortToken } from '../signIn/credentials'
import { accessTokenOf, deviceOf, refreshSession, requirePlayer } from '../signIn/sessions'
import {
  findOrCreatePlayer,
  finishPhoneSignIn,
  PHONE_STRATEGY,
  signInWithPassword,
  startPhoneSignIn,
} from '../signIn/signIn'

const ATTRIBUTE = fields({ attribute: OneOf(...ATTRIBUTES) })
const NAMED = fields({ attribute: OneOf(...ATTRIBUTES), attribute_value: Text() })
const STRATEGY = fields({ id: Id })
const ATTEMPT = fields({
  auth_execution_request: fields({
    auth_strategy_id: Id,
    attributes: List(fields({ attribute: Text(100), value: Optional(Text()) }), 20),
    referral_code: Optional(Text(100)),
  }),
})
/**
 * A plain object and not a `fields` schema, so that both verify routes can spread it into their
 * own body next to the code.
 */
const SESSION = { verification_session_id: Text(100) }
const PHONE = fields({
  phone: Text(50),
  referral_code: Optional(Text(100)),
  first_name: Optional(Text(100)),
  last_name: Optional(Text(100)),
  silent: Optional(Flag),
})
const CREDENTIALS = fields({
  attribute: OneOf(...ATTRIBUTES),
  attribute_value: Text(),
  password: Password,
})
/**
 * Limited to these two because `startReset` sends the code to the address or number stored under
 * this attribute.
 */
const FORGOTTEN = fields({ attribute: OneOf('email', 'phone'), attribute_value: Text() })
const RESET = fields({ password: Password, repassword: Password, verify_code: Text(20) })

export function signInRoutes(app: Routes, world: World) {
  mount(app, '', scope => {
    // The app recognises a refused sign-in by its `result`. After too many attempts (429) there is none,
    // because the code or password wasn't checked.
    scope.setErrorHandler(error => {
      // Errors other than refusals are thrown on unchanged. A refusal keeps its status and message
      // and only gains the `result`.
      if (!(error instanceof Refusal) || error.status === 429) throw error
      throw new Refusal(error.status, error.message, { result: 'fail' })
    })
    codeRoutes(scope, world)
    passwordRoutes(scope, world)
    tokenRoutes(scope, world)
  })
}

function codeRoutes(app: Routes, world: World) {
  app.get('/v1/authenticate/strategy/id/:id', { schema: { params: STRATEGY } }, async request => {
    if (request.params.id !== PHONE_STRATEGY.auth_strategy_id) {
      throw new Refusal(404, 'There is no such way to sign in.')
    }
    return { auth_strategy: PHONE_STRATEGY }
  })

  app.post('/v1/authenticate/strategy/try', { schema: { body: ATTEMPT } }, async request => {
    const { auth_strategy_id, attributes, referral_code } = request.body.auth_execution_request
    if (auth_strategy_id !== PHONE_STRATEGY.auth_strategy_id) {
      throw new Refusal(404, 'There is no such way to sign in.')
    }
    // Only the first entry named `phone` counts, and the other attributes are ignored. If that
    // entry has no value, the request is refused, even if a later `phone` entry has one.
    const phone = attributes.find(({ attribute }) => attribute === 'phone')?.value
    if (!phone) throw new Refusal(400, 'Name a phone number.')
    return { result: 'success', ...startPhoneSignIn(world, phone, { referral_code }) }
  })

  app.post(
    '/v1/authenticate/strategy/identifier/verify',
    { schema: { body: fields({ token: Text(20), ...SESSION }) } },
    async request => {
      const { token, verification_session_id } = request.body
      return checkCode(verification_session_id, token, deviceOf(request))
    },
  )

  // The older way to sign in by phone. With `silent`, it creates the player without sending a code.
  app.post('/v1/players/player/phone/authenticate', { schema: { body: PHONE } }, async request => {
    // `signUp` keeps what remains: the referral code and the names, which both branches pass on.
    const { phone, silent, ...signUp } = request.body
    if (!silent) {
      return { result: 'success', ...startPhoneSignIn(world, phone, signUp) }
    }
    // The response reveals who has this phone number, so the request needs a session.
    requirePlayer(world, request)
    const { player_id } = findOrCreatePlayer(world, phone, signUp)
    return { result: 'success', player_id }
  })

  app.post(
    '/v1/players/player/phone/verify',
    { schema: { body: fields({ verify_code: Text(20), ...SESSION }) } },
    async request => {
      const { verify_code, verification_session_id } = request.body
      return checkCode(verification_session_id, verify_code, deviceOf(request))
    },
  )

  // Both verify routes end here. They differ only in what the body calls the code: `token` or
  // `verify_code`.
  function checkCode(session: string, code: string, device_id: string) {
    return { result: 'success', ...finishPhoneSignIn(world, session, code, device_id) }
  }
}

function passwordRoutes(app: Routes, world: World) {
  app.post('/v1/authenticate/check', { schema: { body: NAMED } }, async request => {
    const { attribute, attribute_value } = request.body
    const known = findPlayer(world, attribute, attribute_value)
    return { auth_response: { result: 'success', new_player: !known } }
  })

  // The username and password come in the Authorization header, and the body only says which
  // attribute the username is. The next route takes all three from the body, and both end in
  // `signInWithPassword`.
  app.post('/v1/authenticate/login', { schema: { body: ATTRIBUTE } }, async request => {
    const { attribute } = request.body
    const { value, password } = basicCredentials(request.headers.authorization)
    const device_id = deviceOf(request)
    const bundle = await signInWithPassword(world, attribute, value, password, device_id)
    return { login_response: { result: 'success', ...bundle } }
  })

  app.post('/v1/players/player/authenticate', { schema: { body: CREDENTIALS } }, async request => {
    const { attribute, attribute_value: value, password } = request.body
    const device_id = deviceOf(request)
    const bundle = await signInWithPassword(world, attribute, value, password, device_id)
    return { result: 'success', ...bundle }
  })

  app.post('/v1/authenticate/forgot', { schema: { body: FORGOTTEN } }, async request => {
    const { attribute, attribute_value } = request.body
    // Nothing is returned from `startReset`, so an unknown account gets the same answer as a known
    // one. The reset is stored under the device, and a second request from that device replaces
    // the first.
    startReset(world, attribute, attribute_value, deviceOf(request))
    return { auth_response: { result: 'success' } }
  })

  app.post('/v1/players/player/forgot/password', { schema: { body: FORGOTTEN } }, async request => {
    const { attribute, attribute_value } = request.body
    startReset(world, attribute, attribute_value, deviceOf(request))
    return { result: 'success' }
  })

  app.post('/v1/players/player/reset/password', { schema: { body: RESET } }, async request => {
    const { password, repassword, verify_code } = request.body
    const wanted = { password, repeated: repassword }
    // The device must be the one that asked for the code. The access token spares the caller's own
    // session when the others are revoked; without one, all the player's sessions end. If the two
    // passwords differ, the refusal comes before the reset is deleted, so the same code can be
    // sent again until it expires.
    await finishReset(world, deviceOf(request), verify_code, wanted, accessTokenOf(request))
    return { result: 'success' }
  })
}

function tokenRoutes(app: Routes, world: World) {
  // Needs no access token, because the refresh token itself finds the session. The answer is the
  // bare token bundle, without a `result`.
  app.post(
    '/v1/players/tokens/token/refresh',
    { schema: { body: fields({ refresh_token: Text() }) } },
    async request => refreshSession(world, request.body.refresh_token),
  )

  app.get('/v1/players/tokens/short', async request => ({
    result: 'success',
    ...newShortToken(world, requirePlayer(world, request)),
  }))

  // Needs no session: the short token stands for the player who created it, and is exchanged for a
  // new session on the calling device. A used or expired token gets a 400.
  app.post(
    '/v1/players/tokens/short/process',
    { schema: { body: fields({ short_token: Text() }) } },
    async request => ({
      result: 'success',
      ...useShortToken(world, request.body.short_token, deviceOf(request)),
    }),
  )
}

/**
 * Decodes the username and password of an Authorization header. The app encodes them in
 * Latin-1, with one byte per character.
 */
function basicCredentials(header = '') {
  // A missing header or another scheme, such as Bearer, leaves nothing to decode and is refused
  // below.
  const encoded = /^Basic (.+)$/i.exec(header)?.[1] ?? ''
  // Only the first colon separates the two, so a password may contain colons: "rosa:a:b" gives the
  // username "rosa" and the password "a:b".
  const [value = '', ...password] = Buffer.from(encoded, 'base64').toString('latin1').split(':')
  // "rosa" has no colon and is refused, and so is ":secret". "rosa:" passes with an empty
  // password, which is left to the password check.
  if (!value || password.length === 0) throw new Refusal(400, 'Username and password are required')
  return { value, password: password.join(':') }
}
