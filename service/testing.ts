import type { Log } from '@quorvex/service/app'
import { createPlayer, openSession, type Player } from '@quorvex/service/players'
import { createService } from '@quorvex/service/service'

type Call = {
  method?: 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE'
  body?: object | string
  token?: string
  /** The install that calls. */
  device?: string
  headers?: Record<string, string>
}

/** A service for one test, and calls to it as the app makes them. */
export async function openService(log?: Log) {
  const { world, app } = await createService(log)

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
  }

  return { world, app, call, join, close }
}

export type TestService = Awaited<ReturnType<typeof openService>>
