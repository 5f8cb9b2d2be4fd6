import type { FastifyInstance, FastifyPluginCallback } from 'fastify'
import type { Routes } from './schemas'

/** Routes in a scope of their own: under a prefix, with what the scope adds for them alone. */
export function mount(
  app: FastifyInstance | Routes,
  prefix: string,
  routes: (scope: Routes) => void,
) {
  const plugin = named(prefix || 'scope', (scope: Routes, _options: object, done: () => void) => {
    routes(scope)
    done()
  })
  void (app as FastifyInstance).register(plugin as FastifyPluginCallback, { prefix })
}

/** Without a name, Fastify looks for one through all modules that are loaded. */
export function named<Plugin extends object>(name: string, plugin: Plugin): Plugin {
  return Object.assign(plugin, { [Symbol.for('fastify.display-name')]: name })
}
