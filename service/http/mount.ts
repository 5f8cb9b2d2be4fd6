import type { FastifyInstance } from 'fastify'

/** Routes in a scope of their own: under a prefix, with what the scope adds for them alone. */
export function mount(
  app: FastifyInstance,
  prefix: string,
  routes: (scope: FastifyInstance) => void,
) {
  void app.register(
    (scope, _options, done) => {
      routes(scope)
      done()
    },
    { prefix },
  )
}
