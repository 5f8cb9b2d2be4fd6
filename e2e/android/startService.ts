import { spawn } from 'node:child_process'
import { ORIGIN, PORT } from './service'

export default async function startService() {
  const service = spawn(process.execPath, ['--import', 'tsx', 'service/main.ts'], {
    env: { ...process.env, PORT: String(PORT), TRADERS: '0' },
    stdio: 'ignore',
  })
  process.env.ANDROID_SERVICE_PID = String(service.pid)
  for (const end = Date.now() + 60_000; Date.now() < end; ) {
    const answered = await fetch(`${ORIGIN}/control/audit`).then(
      ({ ok }) => ok,
      () => false,
    )
    if (answered) return
    await new Promise(resolve => setTimeout(resolve, 250))
  }
  service.kill()
  throw new Error('The local service did not start')
}
