import { createService } from './service'

const port = Number(process.env.PORT ?? 4000)

async function main() {
  const { world, app } = await createService({ log: true })
  world.clock.onFailure = error => app.log.error(error)

  for (const signal of ['SIGINT', 'SIGTERM'] as const) {
    process.once(signal, () => {
      world.clock.stop()
      void app.close()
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
