import { createApp, type Log } from '@quorvex/service/app'
import { findStrays } from '@quorvex/service/http'
import { createPlayer, openSession, type Player } from '@quorvex/service/players'
import { createService, openBackEnds } from '@quorvex/service/service'
import { createWorld } from '@quorvex/service/world'

type Call = {
  method?: 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE'
  body?: object | string
  token?: string
  /** The id of the app's installation. */
  device?: string
  headers?: Record<string, string>
}

/**
 * Starts a service for one test, and calls it as the app does. `close` fails the test if a response or push
 * contained a field that `http/wire.ts` doesn't list.
 */
export async function openService(log?: Log, watch?: Parameters<typeof createService>[1]) {
  let strays = new Set<string>()
  const { world, app } = await createService(log, each => {
    if (watch) watch(each)
    else strays = findStrays(each)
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
  function join(details?: Partial<Player>) {
    const player = createPlayer(world, details)
    return { player, token: openSession(world, player, 'test-install').access_token }
  }

  async function close() {
    world.clock.stop()
    await app.close()
    if (strays.size > 0) throw new Error(`Not in wire.ts: ${[...strays].join(', ')}`)
  }

  return { world, app, call, join, close }
}

export type TestService = Awaited<ReturnType<typeof openService>>

/** A JSON schema, or a part of one. */
export type Piece = { properties?: Record<string, Piece>; items?: Piece }
export type Offered = { method: string; url: string; body: Piece; query: Piece }

/** Creates the service without the test controls, and lists all its endpoints with their input schemas. */
export async function openBackEndsAlone() {
  const world = createWorld()
  const app = await createApp(world)
  const offered: Offered[] = []
  app.addHook('onRoute', ({ method, url, schema }) => {
    const { body = {}, querystring: query = {} } = (schema ?? {}) as Record<string, Piece>
    for (const one of [method].flat()) {
      if (one !== 'HEAD') offered.push({ method: one, url, body, query })
    }
  })
  await openBackEnds(app, world)
  return { world, app, offered }
}
