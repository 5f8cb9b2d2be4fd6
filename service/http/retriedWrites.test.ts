/*
 * Sends POST requests over real connections to a local server, because a retry is recognised by
 * the destroyed socket of the request before it. The route holds each request until `finish` is
 * called, so a test can cut a connection while its request is still being processed. A note's
 * number is the length of the list after adding it, so a repeated number means that the retry
 * stored nothing.
 */
import { Agent, request } from 'node:http'
import type { AddressInfo } from 'node:net'
import Fastify from 'fastify'
import { repeatResponses } from './retriedWrites'

type Note = { body: { text: string } }

/** Starts a server that stores notes. It answers each request with the note's number, once `finish` is called. */
async function startNotesServer() {
  const app = Fastify()
  repeatResponses(app)
  const notes: string[] = []
  const working: (() => void)[] = []
  app.post<{ Body: { text: string } }>('/notes', async ({ body }: Note) => {
    // The list is never emptied, so `received` counts from the start of the test, and `finish` may
    // call a resolver again without effect.
    await new Promise<void>(resolve => working.push(resolve))
    return { number: notes.push(body.text) }
  })
  await app.listen({ port: 0, host: '127.0.0.1' })
  const { port } = app.server.address() as AddressInfo
  const agent = new Agent({ keepAlive: true })

  function write(text: string) {
    const call = request({ port, agent, method: 'POST', path: '/notes' })
    call.setHeader('content-type', 'application/json')
    const answer = new Promise<string>((resolve, reject) => {
      call.on('error', reject)
      call.on('response', async response => {
        let body = ''
        for await (const part of response) body += part
        resolve(body)
      })
    })
    call.end(JSON.stringify({ text }))
    return { answer, cut: () => call.destroy() }
  }
  return { app, notes, working, write }
}

let notes: Awaited<ReturnType<typeof startNotesServer>>
beforeEach(async () => {
  notes = await startNotesServer()
})
afterEach(() => notes.app.close())

/** Waits until the route has received this many notes. */
const received = async (count: number) => {
  while (notes.working.length < count) await new Promise(resolve => setTimeout(resolve, 5))
}
const finish = () => {
  for (const done of notes.working) done()
}

test('a retry gets the response of the first request, which is still being processed', async () => {
  const first = notes.write('milk')
  await received(1)
  // Cut only once the route has the request, so that the server has recorded it.
  first.cut()
  await expect(first.answer).rejects.toThrow()
  const again = notes.write('milk')
  const other = notes.write('bread')
  // These two are the first milk and the bread: the retry waits in `preHandler` and doesn't reach
  // the route.
  await received(2)
  // The retry loses its connection too.
  again.cut()
  await expect(again.answer).rejects.toThrow()
  // This one matches the second request, since the first left the set when it was matched. The
  // second passes the response on, because `onSend` runs even though its connection is gone.
  const third = notes.write('milk')
  setTimeout(finish, 50)
  expect([await third.answer, await other.answer]).toEqual(['{"number":1}', '{"number":2}'])
  expect(notes.notes).toEqual(['milk', 'bread'])
})

test('a retry gets the response of the first request even if the server notices the lost connection later', async () => {
  notes.app.server.on('connection', socket => {
    const emit = socket.emit.bind(socket)
    // Holds back only "close", by 200 ms. The socket is already destroyed by then, and the retry
    // has to be matched by that alone.
    socket.emit = (event: string, ...args: unknown[]) =>
      event === 'close' ? Boolean(setTimeout(emit, 200, event, ...args)) : emit(event, ...args)
  })
  const first = notes.write('milk')
  await received(1)
  first.cut()
  await expect(first.answer).rejects.toThrow()
  const again = notes.write('milk')
  setTimeout(finish, 100)
  expect(await again.answer).toBe('{"number":1}')
})

test('identical requests are each processed if no connection was lost', async () => {
  const [one, other] = [notes.write('milk'), notes.write('milk')]
  await received(2)
  finish()
  await Promise.all([one.answer, other.answer])
  const later = notes.write('milk')
  await received(3)
  finish()
  expect(await later.answer).toBe('{"number":3}')
})
