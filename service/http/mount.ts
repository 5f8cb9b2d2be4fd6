import type { FastifyInstance, FastifyPluginCallback } from 'fastify'
import type { Routes } from './schemas'

/** Registers routes in a scope of their own, so that hooks added there don't apply to other routes. */
export function mount(
  app: FastifyInstance | Routes,
  prefix: string,
  routes: (scope: Routes) => void,
) {
  const plugin = namedPlugin(
    prefix || 'scope',
    (scope: Routes, _options: object, done: () => void) => {
      routes(scope)
      done()
    },
  )
  void (app as FastifyInstance).register(plugin as FastifyPluginCallback, { prefix })
}

/** Names a Fastify plugin. Without a name, Fastify searches all loaded modules for one, which is slow. */
export function namedPlugin<Plugin extends object>(name: string, plugin: Plugin): Plugin {
  return Object.assign(plugin, { [Symbol.for('fastify.display-name')]: name })
}
