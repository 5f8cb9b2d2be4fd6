import { createApp, type Log } from '@quorvex/service/app'
import { findUndeclaredFields } from '@quorvex/service/http'
import { createPlayer, openSession, type Player } from '@quorvex/service/players'
import { createService, registerBackEnds } from '@quorvex/service/service'
import { createWorld } from '@quorvex/service/world'

type Call = {
  method?: 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE'
  body?: object | string
  token?: string
  /** The id of the app's install. */
  device?: string
  headers?: Record<string, string>
}

/**
 * Starts a service for one test, and calls it as the app does. `close` fails the test if a response or push
 * contained a field that `http/wire.ts` doesn't list.
 */
export async function openService(log?: Log, watch?: Parameters<typeof createService>[1]) {
  let undeclaredFields = new Set<string>()
  const { world, app } = await createService(log, server => {
    if (watch) watch(server)
    else undeclaredFields = findUndeclaredFields(server)
  })

  async function call(url: string, { method, body, token, device, headers }: Call = {}) {
    const answer = await app.inject({
      url,
      method: method ?? (body === undefined ? 'GET' : 'POST'),
      headers: {
        'x-api-key': 'test',
        distinctid: device ?? 'test-install',
        sessionid: 'test-session',
        ...(token && { authorization: `Bearer ${token}` }),
        ...(typeof body === 'string' && { 'content-type': 'application/json' }),
        ...headers,
      },
      payload: body,
    })
    return { status: answer.statusCode, body: answer.body && answer.json() }
  }

  /** Creates a player with these details, and signs in. */
  function signUp(details?: Partial<Player>) {
    const player = createPlayer(world, details)
    return { player, token: openSession(world, player, 'test-install').access_token }
  }

  async function close() {
    world.clock.stop()
    await app.close()
    if (undeclaredFields.size > 0)
      throw new Error(`Not in wire.ts: ${[...undeclaredFields].join(', ')}`)
  }

  return { world, app, call, join: signUp, close }
}

export type TestService = Awaited<ReturnType<typeof openService>>

/** A JSON schema, or a part of one. */
export type SchemaNode = { properties?: Record<string, SchemaNode>; items?: SchemaNode }
export type Endpoint = { method: string; url: string; body: SchemaNode; query: SchemaNode }

/** Creates the service without the test controls, and lists all its endpoints with their input schemas. */
export async function openWithoutControls() {
  const world = createWorld()
  const app = await createApp(world)
  const endpoints: Endpoint[] = []
  app.addHook('onRoute', ({ method, url, schema }) => {
    const { body = {}, querystring: query = {} } = (schema ?? {}) as Record<string, SchemaNode>
    for (const one of [method].flat()) {
      if (one !== 'HEAD') endpoints.push({ method: one, url, body, query })
    }
  })
  await registerBackEnds(app, world)
  return { world, app, endpoints }
}
