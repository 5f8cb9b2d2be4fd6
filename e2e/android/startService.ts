import { spawn } from 'node:child_process'
import { ORIGIN, PORT } from './service'

export default async function startService() {
  if (await answers()) throw new Error(`Port ${PORT} is in use: stop what runs there.`)
  const service = spawn(process.execPath, ['--import', 'tsx', 'service/main.ts'], {
    env: { ...process.env, PORT: String(PORT), TRADERS: '0' },
    stdio: 'ignore',
  })
  process.env.ANDROID_SERVICE_PID = String(service.pid)
  // Whoever stops the tests half-way wants them to begin anew later.
  for (const signal of ['SIGINT', 'SIGTERM'] as const) {
    process.once(signal, () => {
      service.kill()
      process.exit(1)
    })
  }
  for (const end = Date.now() + 60_000; Date.now() < end; ) {
    if (await answers()) return
    await new Promise(resolve => setTimeout(resolve, 250))
  }
  service.kill()
  throw new Error('The local service did not start')
}

const answers = () =>
  fetch(`${ORIGIN}/control/audit`).then(
    ({ ok }) => ok,
    () => false,
  )
