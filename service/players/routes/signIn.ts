import {
  asInput,
  choice,
  exactText,
  flag,
  type Input,
  id,
  list,
  mount,
  optionalText,
  text,
} from '@quorvex/service/http'
import { Refusal, type World } from '@quorvex/service/world'
import type { FastifyInstance } from 'fastify'
import { ATTRIBUTES, findPlayer } from '../accounts'
import { finishReset, newShortToken, startReset, useShortToken } from '../credentials'
import { accessTokenOf, deviceOf, refreshSession, signedIn } from '../sessions'
import {
  finishPhoneSignIn,
  PHONE_STRATEGY,
  playerOfPhone,
  signInWithPassword,
  startPhoneSignIn,
} from '../signIn'
import { newPassword } from './newPassword'

export function signInRoutes(app: FastifyInstance, world: World) {
  mount(app, '', scope => {
    // The app reads a refused sign-in as an answer: `result` says that it is one.
    scope.setErrorHandler(error => {
      if (!(error instanceof Refusal)) throw error
      throw new Refusal(error.status, error.message, { result: 'fail' })
    })
    codeRoutes(scope, world)
    passwordRoutes(scope, world)
    tokenRoutes(scope, world)
  })
}

function codeRoutes(app: FastifyInstance, world: World) {
  app.get('/v1/authenticate/strategy/id/:id', async request => {
    if (id(asInput(request.params), 'id') !== PHONE_STRATEGY.auth_strategy_id) {
      throw new Refusal(404, 'There is no such way to sign in.')
    }
    return { auth_strategy: PHONE_STRATEGY }
  })

  app.post('/v1/authenticate/strategy/try', async request => {
    const wanted = asInput(asInput(request.body).auth_execution_request)
    if (id(wanted, 'auth_strategy_id') !== PHONE_STRATEGY.auth_strategy_id) {
      throw new Refusal(404, 'There is no such way to sign in.')
    }
    const attributes = list(wanted, 'attributes', 20).map(asInput)
    const phone = attributes.find(({ attribute }) => attribute === 'phone')
    if (!phone) throw new Refusal(400, 'Phone number is required')
    const referral_code = optionalText(wanted, 'referral_code', 100)
    return {
      result: 'success',
      ...startPhoneSignIn(world, text(phone, 'value'), { referral_code }),
    }
  })

  app.post('/v1/authenticate/strategy/identifier/verify', async request => {
    const body = asInput(request.body)
    return checkCode(body, text(body, 'token', 20), deviceOf(request))
  })

  /** The older road: the phone alone, and `silent` makes the player without a text. */
  app.post('/v1/players/player/phone/authenticate', async request => {
    const body = asInput(request.body)
    const phone = text(body, 'phone', 50)
    const signUp = {
      referral_code: optionalText(body, 'referral_code', 100),
      first_name: optionalText(body, 'first_name', 100),
      last_name: optionalText(body, 'last_name', 100),
    }
    if (!flag(body, 'silent')) {
      return { result: 'success', ...startPhoneSignIn(world, phone, signUp) }
    }
    const { player_id } = playerOfPhone(world, phone, signUp)
    return { result: 'success', player_id }
  })

  app.post('/v1/players/player/phone/verify', async request => {
    const body = asInput(request.body)
    return checkCode(body, text(body, 'verify_code', 20), deviceOf(request))
  })

  function checkCode(body: Input, code: string, device_id: string) {
    const session = text(body, 'verification_session_id', 100)
    return { result: 'success', ...finishPhoneSignIn(world, session, code, device_id) }
  }
}

function passwordRoutes(app: FastifyInstance, world: World) {
  app.post('/v1/authenticate/check', async request => {
    const body = asInput(request.body)
    const attribute = choice(body, 'attribute', ATTRIBUTES)
    const known = findPlayer(world, attribute, text(body, 'attribute_value'))
    return { auth_response: { result: 'success', new_player: !known } }
  })

  app.post('/v1/authenticate/login', async request => {
    const attribute = choice(asInput(request.body), 'attribute', ATTRIBUTES)
    const { value, password } = basicCredentials(request.headers.authorization)
    const device_id = deviceOf(request)
    const bundle = await signInWithPassword(world, attribute, value, password, device_id)
    return { login_response: { result: 'success', ...bundle } }
  })

  app.post('/v1/players/player/authenticate', async request => {
    const body = asInput(request.body)
    const attribute = choice(body, 'attribute', ATTRIBUTES)
    const [value, password] = [text(body, 'attribute_value'), exactText(body, 'password')]
    const device_id = deviceOf(request)
    const bundle = await signInWithPassword(world, attribute, value, password, device_id)
    return { result: 'success', ...bundle }
  })

  app.post('/v1/authenticate/forgot', async request => {
    askForReset(asInput(request.body), deviceOf(request))
    return { auth_response: { result: 'success' } }
  })

  app.post('/v1/players/player/forgot/password', async request => {
    askForReset(asInput(request.body), deviceOf(request))
    return { result: 'success' }
  })

  app.post('/v1/players/player/reset/password', async request => {
    const body = asInput(request.body)
    const wanted = newPassword(body, 'repassword')
    const code = text(body, 'verify_code', 20)
    await finishReset(world, deviceOf(request), code, wanted, accessTokenOf(request))
    return { result: 'success' }
  })

  function askForReset(body: Input, device_id: string) {
    const attribute = choice(body, 'attribute', ['email', 'phone'])
    startReset(world, attribute, text(body, 'attribute_value'), device_id)
  }
}

function tokenRoutes(app: FastifyInstance, world: World) {
  app.post('/v1/players/tokens/token/refresh', async request =>
    refreshSession(world, text(asInput(request.body), 'refresh_token')),
  )

  app.get('/v1/players/tokens/short', async request => ({
    result: 'success',
    ...newShortToken(world, signedIn(world, request)),
  }))

  app.post('/v1/players/tokens/short/process', async request => ({
    result: 'success',
    ...useShortToken(world, text(asInput(request.body), 'short_token'), deviceOf(request)),
  }))
}

/** One byte per character, as browsers have always sent it. */
function basicCredentials(header = '') {
  const encoded = /^Basic (.+)$/i.exec(header)?.[1] ?? ''
  const [value = '', ...password] = Buffer.from(encoded, 'base64').toString('latin1').split(':')
  if (!value || password.length === 0) throw new Refusal(400, 'Username and password are required')
  return { value, password: password.join(':') }
}
