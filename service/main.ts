import { seedContests, seedPlayedContests } from '@quorvex/service/contests'
import { keepTrading, seedExchange } from '@quorvex/service/exchange'
import { sendSparseResponses } from '@quorvex/service/http'
import { seedPayments } from '@quorvex/service/payments'
import { seedPlayers } from '@quorvex/service/players'
import { readableLog } from '@quorvex/service/readableLog'
import { createService } from '@quorvex/service/service'
import { seedPeople, seedSocial } from '@quorvex/service/social'

const port = Number(process.env.PORT ?? 4000)

/** Roughly how many prices the scripted traders change per second. 0 turns them off. */
const priceChangesPerSecond = Number(process.env.TRADERS ?? 5)

/** Leaves all optional fields out of the responses and sends numbers as strings, to test that the app copes. */
const isSparse = process.env.SPARSE === '1'

/** Logs every request as JSON, not only warnings and errors. */
const logsAll = process.env.LOG === 'all'

async function main() {
  const log = logsAll
    ? { write: (line: string) => process.stdout.write(line) }
    : readableLog(console.error)
  const { world, app } = await createService(log, isSparse ? sendSparseResponses : undefined)
  world.clock.onFailure = error => app.log.error(error)
  const player = await seedPlayers(world)
  const people = seedPeople(world)
  const others = people.map(({ player_id }) => player_id)
  seedExchange(world, player.player_id, others, () =>
    seedPlayedContests(world, player.player_id, others),
  )
  seedContests(world, player.player_id, others)
  seedSocial(world, player, people)
  await seedPayments(world, player)
  keepTrading(world, priceChangesPerSecond)

  for (const signal of ['SIGINT', 'SIGTERM'] as const) {
    process.once(signal, () => {
      world.clock.stop()
      void app.close()
    })
  }
  await app.listen({ port, host: '0.0.0.0' })
  console.log(`The local service is on http://localhost:${port}`)
}

main().catch((error: NodeJS.ErrnoException) => {
  console.error(
    error.code === 'EADDRINUSE'
      ? `Port ${port} is in use. Stop what runs there, or set PORT to another one.`
      : `The local service could not start: ${error.message}`,
  )
  process.exit(1)
})
