import cors from '@fastify/cors'
import websocket from '@fastify/websocket'
import { answerResent, type Routes, readDeclared } from '@quorvex/service/http'
import { Refusal, type World } from '@quorvex/service/world'
import Fastify, { type FastifyInstance, type FastifyRequest, LogController } from 'fastify'

const SHARED_HEADERS = ['x-api-key', 'distinctid', 'sessionid']

const LARGEST_BODY = 256 * 1024

/** What a browser may send from the app's own origin. */
const CROSS_ORIGIN = {
  methods: ['GET', 'POST', 'PUT', 'PATCH', 'DELETE'],
  allowedHeaders: [
    'authorization',
    'x-api-key',
    'distinctid',
    'sessionid',
    'content-type',
    'cache-control',
  ],
  // By which the app learns that a device's clock is wrong.
  exposedHeaders: ['date'],
  maxAge: 600,
}

/** These stand for other hosts, and the app keeps its headers from them. */
const WITHOUT_HEADERS = /^\/(images|control|providers|site)(\/|$)/

/** Where the log lines go; without it there are none. Every request has one, unless only warnings do. */
export type Log = { level?: 'info' | 'warn'; write: (line: string) => void }

/** The HTTP side: what holds for every call. Each domain brings its own routes. */
export async function createApp(world: World, log?: Log): Promise<Routes> {
  const app: Routes = Fastify({
    // Written below, without headers, queries and bodies: those hold tokens, codes and PINs.
    logController: new LogController({ disableRequestLogging: true }),
    logger: log !== undefined && { level: log.level ?? 'info', stream: log },
    bodyLimit: LARGEST_BODY,
    // Browsers hold connections ready that they never use: closing would wait for each of them.
    forceCloseConnections: true,
    routerOptions: { ignoreTrailingSlash: true, maxParamLength: 500 },
  })
  app.setValidatorCompiler(readDeclared)
  const parseJson = app.getDefaultJsonParser('error', 'error')
  app.addContentTypeParser<string>(
    'application/json',
    { parseAs: 'string' },
    (request, body, done) => {
      // Many clients announce JSON with every call, also with those that send nothing.
      if (body === '') done(null, undefined)
      else void parseJson(request, body, done)
    },
  )
  await app.register(cors, CROSS_ORIGIN)
  await app.register(websocket, {
    options: { maxPayload: LARGEST_BODY },
    preClose(done) {
      // A phone that has gone away would never answer a goodbye.
      for (const client of app.websocketServer.clients) client.terminate()
      app.websocketServer.close(() => done())
    },
  })

  app.addHook('onRequest', async request => {
    if (request.ws || WITHOUT_HEADERS.test(request.url)) return
    const missing = SHARED_HEADERS.filter(name => !request.headers[name])
    if (missing.length > 0) throw new Refusal(400, `Missing headers: ${missing.join(', ')}`)
  })

  answerResent(app as FastifyInstance)

  app.addHook('onSend', async (_request, reply) => {
    reply.header('date', new Date(world.clock.now()).toUTCString())
    // The work is done. Not `onResponse`: that never comes when the caller has hung up.
    if (reply.raw.destroyed) world.outbox.flush()
    else reply.raw.once('close', () => world.outbox.flush())
  })

  app.addHook('onResponse', async (request, reply) => {
    request.log.info({
      method: request.method,
      path: pathOf(request),
      status: reply.statusCode,
      ms: Math.round(reply.elapsedTime),
    })
  })

  app.setNotFoundHandler(request => {
    throw new Refusal(404, `There is no ${request.method} ${pathOf(request)}`)
  })

  app.setErrorHandler((error: Error & { statusCode?: number }, request, reply) => {
    if (error instanceof Refusal) {
      return reply.code(error.status).send({ message: error.message, ...error.extra })
    }
    const status = error.statusCode ?? 500
    if (status < 500) return reply.code(status).send({ message: error.message })
    request.log.error({ path: pathOf(request), error: error.message, stack: error.stack })
    return reply.code(500).send({ message: 'The service failed at that.' })
  })

  return app
}

function pathOf(request: FastifyRequest): string {
  return request.url.split('?', 1)[0] ?? ''
}
