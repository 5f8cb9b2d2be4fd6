import { runService } from '../runService'
import { PORT } from './service'

export default async function startService() {
  // Whoever stops the tests half-way wants them to begin anew later.
  for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => process.exit(1))
  await runService(PORT)
}
