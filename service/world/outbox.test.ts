/*
 * Checks that a push queued by a request handler still reaches `deliver` after the caller has
 * gone.
 */
import { once } from 'node:events'
import { createApp } from '@quorvex/service/app'
import { createWorld } from './world'

test('pushes are sent when the request has been processed, even if the client has disconnected', async () => {
  const world = createWorld()
  const app = await createApp(world)
  const push = { player: '1', frame: { type: 'NEWS' } }
  const caller = new AbortController()
  app.get('/images/slow', async (_request, reply) => {
    caller.abort()
    // Waiting for the close ensures that the push is queued only after the disconnection.
    await once(reply.raw, 'close')
    world.outbox.send(push)
    return {}
  })
  // Set before the request, because the default `deliver` drops pushes.
  const delivered = new Promise(resolve => {
    world.outbox.deliver = resolve
  })
  const origin = await app.listen({ port: 0, host: '127.0.0.1' })
  await expect(fetch(`${origin}/images/slow`, { signal: caller.signal })).rejects.toThrow()
  expect(await delivered).toBe(push)
  await app.close()
  world.clock.stop()
})
