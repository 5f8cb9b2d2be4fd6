import type { FastifyInstance } from 'fastify'
import type { Routes } from './schemas'

/** Routes in a scope of their own: under a prefix, with what the scope adds for them alone. */
export function mount(
  app: FastifyInstance | Routes,
  prefix: string,
  routes: (scope: Routes) => void,
) {
  void (app as FastifyInstance).register(
    (scope, _options, done) => {
      routes(scope)
      done()
    },
    { prefix },
  )
}
