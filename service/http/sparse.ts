import type { FastifyInstance } from 'fastify'
import { PUSHES, RESPONSES, type Shape } from './wire'

/** Callbacks that see each response and push before it is sent, and return what is sent instead. */
type OutputEditor = {
  /** `shape` is undefined if the app doesn't read this endpoint's response. */
  response: (body: string, shape: Shape | undefined, call: string) => string
  /** `shape` is undefined if `wire.ts` has no such push. Returning undefined sends nothing. */
  push: (text: string, shape: Shape | undefined) => string | undefined
}

/** The fields of an error response, besides those of the endpoint's normal response. */
const ERROR_RESPONSE: Shape = { message: true, 'result?': true }

/**
 * The paths of the services. All other paths stand in for external hosts, and their responses aren't
 * changed.
 */
const BACK_ENDS = /^\/(players|markets|events|competitions|payments|social)\//

/**
 * Reduces every response and push to the least that the app has to cope with: no optional fields,
 * none that `wire.ts` doesn't list, no empty lists or objects, and numbers as strings. Responses that
 * the app doesn't read become empty.
 */
export function sendSparseResponses(app: FastifyInstance) {
  editOutput(app, {
    response: (body, shape) => (shape ? sparseJson(body, shape) : ''),
    push: (text, shape) => shape && sparseJson(text, shape),
  })
}

/**
 * Collects the names of all fields that the service sends although `wire.ts` doesn't list them. The real
 * services may not have them, so the app mustn't rely on them.
 */
export function findUndeclaredFields(app: FastifyInstance): Set<string> {
  const undeclared = new Set<string>()
  const collect = (text: string, shape: Shape | undefined, where: string) => {
    for (const field of shape ? undeclaredFieldsIn(JSON.parse(text), shape) : [])
      undeclared.add(where + field)
    return text
  }
  editOutput(app, {
    response: collect,
    push: (text, shape) => collect(text, shape, JSON.parse(text).type),
  })
  return undeclared
}

function editOutput(app: FastifyInstance, editor: OutputEditor) {
  app.addHook('onSend', async (request, reply, body) => {
    const { method, url = '' } = request.routeOptions
    if (!BACK_ENDS.test(url) || typeof body !== 'string' || body === '') return body
    const call = `${method} ${url}`
    const shape =
      reply.statusCode < 400 ? RESPONSES[call] : { ...RESPONSES[call], ...ERROR_RESPONSE }
    return editor.response(body, shape, call)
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

function sparseJson(text: string, shape: Shape): string {
  return JSON.stringify(sparseValue(JSON.parse(text), shape), (_name, value) =>
    typeof value === 'number' ? String(value) : value,
  )
}

function sparseValue(value: unknown, shape: true | Shape): unknown {
  if (shape === true || typeof value !== 'object' || value === null) return value
  if (Array.isArray(value)) return value.map(item => sparseValue(item, shape))
  const fields = Object.entries(value).flatMap(([name, fieldValue]) => {
    const fieldShape = shape[name] ?? shape['*']
    if (fieldShape === undefined) return []
    const sparse = sparseValue(fieldValue, fieldShape)
    // Where the keys are data, such as ids, keep a key even if its value is empty.
    return isEmpty(sparse) && !shape['*'] ? [] : [[name, sparse]]
  })
  return Object.fromEntries(fields)
}

function isEmpty(value: unknown): boolean {
  return value === null || (typeof value === 'object' && Object.keys(value).length === 0)
}

function undeclaredFieldsIn(value: unknown, shape: true | Shape): string[] {
  if (shape === true || typeof value !== 'object' || value === null) return []
  if (Array.isArray(value)) return value.flatMap(item => undeclaredFieldsIn(item, shape))
  return Object.entries(value).flatMap(([name, fieldValue]) => {
    const fieldShape = shape[name] ?? shape[`${name}?`] ?? shape['*']
    return fieldShape === undefined ? [` ${name}`] : undeclaredFieldsIn(fieldValue, fieldShape)
  })
}
