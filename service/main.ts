import { createApp } from './app'
import { createWorld } from './world'

const port = Number(process.env.PORT ?? 4000)

async function main() {
  const world = createWorld()
  const app = await createApp(world, { log: true })

  for (const signal of ['SIGINT', 'SIGTERM'] as const) {
    process.once(signal, async () => {
      world.clock.stop()
      await app.close()
    })
  }
  await app.listen({ port, host: '0.0.0.0' })
}

main().catch((error: NodeJS.ErrnoException) => {
  console.error(
    error.code === 'EADDRINUSE'
      ? `Port ${port} is in use. Stop what runs there, or set PORT to another one.`
      : `The local service could not start: ${error.message}`,
  )
  process.exit(1)
})
