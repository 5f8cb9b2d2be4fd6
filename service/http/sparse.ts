import type { FastifyInstance } from 'fastify'
import { ANSWERS, PUSHES, type Shape } from './wire'

/** Sees what the back ends are about to say, and gives what they say in its place. */
type Editor = {
  /** The shape is absent where nobody reads the answer. */
  answer: (body: string, shape: Shape | undefined, call: string) => string
  /** The shape is absent where no such push exists; undefined sends none. */
  push: (text: string, shape: Shape | undefined) => string | undefined
}

/** Beside what the call answers otherwise. */
const REFUSAL: Shape = { message: true, 'result?': true }

/** What else runs here plays other hosts. */
const BACK_ENDS = /^\/(players|markets|events|competitions|payments|social)\//

/**
 * Makes the service say as little as any service may: nothing that isn't in `wire.ts`, nor what may be
 * left out there, and no empty lists or records. An answer that nobody reads is empty. And it writes all
 * numbers as text, as any service may, too.
 */
export function saySparsely(app: FastifyInstance) {
  edit(app, {
    answer: (body, shape) => (shape ? kept(body, shape) : ''),
    push: (text, shape) => shape && kept(text, shape),
  })
}

/** Lists what the service says beyond `wire.ts`: the app would read it from this service alone. */
export function findStrays(app: FastifyInstance): Set<string> {
  const strays = new Set<string>()
  const look = (text: string, shape: Shape | undefined, where: string) => {
    for (const field of shape ? straysIn(JSON.parse(text), shape) : []) strays.add(where + field)
    return text
  }
  edit(app, { answer: look, push: (text, shape) => look(text, shape, JSON.parse(text).type) })
  return strays
}

function edit(app: FastifyInstance, editor: Editor) {
  app.addHook('onSend', async (request, reply, body) => {
    const { method, url = '' } = request.routeOptions
    if (!BACK_ENDS.test(url) || typeof body !== 'string' || body === '') return body
    const call = `${method} ${url}`
    const shape = reply.statusCode < 400 ? ANSWERS[call] : { ...ANSWERS[call], ...REFUSAL }
    return editor.answer(body, shape, call)
  })

  app.websocketServer.on('connection', socket => {
    const send = socket.send.bind(socket)
    socket.send = (data: unknown) => {
      const text = String(data)
      const shape = PUSHES[JSON.parse(text).type]
      const edited = editor.push(text, shape && { ...shape, type: true })
      if (edited !== undefined) send(edited)
    }
  })
}

function kept(text: string, shape: Shape): string {
  return JSON.stringify(keptOf(JSON.parse(text), shape), (_name, value) =>
    typeof value === 'number' ? String(value) : value,
  )
}

function keptOf(value: unknown, shape: true | Shape): unknown {
  if (shape === true || typeof value !== 'object' || value === null) return value
  if (Array.isArray(value)) return value.map(item => keptOf(item, shape))
  const fields = Object.entries(value).flatMap(([name, held]) => {
    const inner = shape[name] ?? shape['*']
    if (inner === undefined) return []
    const said = keptOf(held, inner)
    // A key that is data says something even with null.
    return isEmpty(said) && !shape['*'] ? [] : [[name, said]]
  })
  return Object.fromEntries(fields)
}

function isEmpty(value: unknown): boolean {
  return value === null || (typeof value === 'object' && Object.keys(value).length === 0)
}

function straysIn(value: unknown, shape: true | Shape): string[] {
  if (shape === true || typeof value !== 'object' || value === null) return []
  if (Array.isArray(value)) return value.flatMap(item => straysIn(item, shape))
  return Object.entries(value).flatMap(([name, held]) => {
    const inner = shape[name] ?? shape[`${name}?`] ?? shape['*']
    return inner === undefined ? [` ${name}`] : straysIn(held, inner)
  })
}
