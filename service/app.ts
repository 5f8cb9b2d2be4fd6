import compress from '@fastify/compress'
import cors from '@fastify/cors'
import websocket from '@fastify/websocket'
import { compileValidator, type Routes, repeatResponses } from '@quorvex/service/http'
import { Refusal, type World } from '@quorvex/service/world'
import Fastify, { type FastifyInstance, type FastifyRequest, LogController } from 'fastify'

const SHARED_HEADERS = ['x-api-key', 'distinctid', 'sessionid']

const MAX_BODY_BYTES = 256 * 1024

/** CORS settings, because the app in a browser runs on another origin than this service. */
const CORS_OPTIONS = {
  methods: ['GET', 'POST', 'PUT', 'PATCH', 'DELETE'],
  allowedHeaders: [
    'authorization',
    'x-api-key',
    'distinctid',
    'sessionid',
    'content-type',
    'cache-control',
  ],
  // The app compares this time with the device's clock, which may be wrong.
  exposedHeaders: ['date'],
  maxAge: 600,
}

/** At this level, a board of 270 KB shrinks to 32 KB in less than a millisecond. */
const COMPRESSION_OPTIONS = {
  encodings: ['gzip' as const],
  zlibOptions: { level: 2 },
  threshold: 2_048,
  // Compressing a whole response at once takes less CPU time than streaming it.
  syncThreshold: Number.POSITIVE_INFINITY,
  globalDecompression: false,
}

/** These paths play other hosts, to which the app doesn't send the shared headers. */
const PATHS_WITHOUT_HEADERS = /^\/(images|control|providers|site)(\/|$)/

/** Receives the log lines. At the default level, "info", every request is logged. */
export type Log = { level?: 'info' | 'warn'; write: (line: string) => void }

/** Creates the HTTP server with what all endpoints share. Each domain module adds its own routes. */
export async function createApp(world: World, log?: Log): Promise<Routes> {
  const app: Routes = Fastify({
    // The `onResponse` hook below logs requests instead, without headers, queries and bodies: those
    // contain tokens, codes and PINs.
    logController: new LogController({ disableRequestLogging: true }),
    logger: log !== undefined && { level: log.level ?? 'info', stream: log },
    bodyLimit: MAX_BODY_BYTES,
    // Browsers keep unused connections open, and closing the server would wait for each of them.
    forceCloseConnections: true,
    routerOptions: { ignoreTrailingSlash: true, maxParamLength: 500 },
  })
  app.setValidatorCompiler(compileValidator)
  const parseJson = app.getDefaultJsonParser('error', 'error')
  app.addContentTypeParser<string>(
    'application/json',
    { parseAs: 'string' },
    (request, body, done) => {
      // Many clients send this content type with every request, even without a body.
      if (body === '') done(null, undefined)
      else void parseJson(request, body, done)
    },
  )
  await app.register(cors, CORS_OPTIONS)
  await app.register(compress, COMPRESSION_OPTIONS)
  await app.register(websocket, {
    options: { maxPayload: MAX_BODY_BYTES },
    preClose(done) {
      // Don't wait for a closing handshake: a phone that went offline never answers it.
      for (const client of app.websocketServer.clients) client.terminate()
      app.websocketServer.close(() => done())
    },
  })

  app.addHook('onRequest', async request => {
    if (request.ws || PATHS_WITHOUT_HEADERS.test(request.url)) return
    const missing = SHARED_HEADERS.filter(name => !request.headers[name])
    if (missing.length > 0) throw new Refusal(400, `Missing headers: ${missing.join(', ')}`)
  })

  repeatResponses(app as FastifyInstance)

  app.addHook('onSend', async (_request, reply) => {
    reply.header('date', new Date(world.clock.now()).toUTCString())
    // Send the pushes that this request caused once its response is out. `onResponse` is the wrong hook for
    // that: it doesn't run if the client has disconnected.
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
