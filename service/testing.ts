import { createApp, type Log } from '@quorvex/service/app'
import { findStrays } from '@quorvex/service/http'
import { createPlayer, openSession, type Player } from '@quorvex/service/players'
import { createService, openBackEnds } from '@quorvex/service/service'
import { createWorld } from '@quorvex/service/world'

type Call = {
  method?: 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE'
  body?: object | string
  token?: string
  /** The install that calls. */
  device?: string
  headers?: Record<string, string>
}

/**
 * A service for one test, and calls to it as the app makes them. The test fails when an answer or a push had a
 * field that no other service would send.
 */
export async function openService(log?: Log, watch?: Parameters<typeof createService>[1]) {
  let strays = new Set<string>()
  const { world, app } = await createService(log, each => {
    if (watch) watch(each)
    else strays = findStrays(each)
  })

  /** Calls with a body are POSTs unless told otherwise. */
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

  /** A player with what the test needs, signed in. */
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

/** What a call declares to take. */
export type Piece = { properties?: Record<string, Piece>; items?: Piece }
export type Offered = { method: string; url: string; body: Piece; query: Piece }

/** The service without the controls, and all that it offers. */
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
