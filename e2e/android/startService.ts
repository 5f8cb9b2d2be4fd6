import { runService } from '../runService'
import { PORT } from './service'

export default async function startService() {
  // A signal ends Node without the "exit" event, on which `runService` stops the service. It would keep the
  // port.
  for (const signal of ['SIGINT', 'SIGTERM']) process.on(signal, () => process.exit(1))
  await runService(PORT)
}
