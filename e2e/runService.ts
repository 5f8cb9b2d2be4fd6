import { type ChildProcess, spawn } from 'node:child_process'

/** Long enough for a machine whose cores are all busy. */
export const MAX_START_MS = 120_000

/**
 * Starts a local service for tests, and waits until it responds. It ends with the tests. Its prices don't
 * change by themselves, unless `traders` says how many should change per second.
 */
export async function runService(port: number, traders = 0): Promise<ChildProcess> {
  if (await respondsAt(port)) throw new Error(`Port ${port} is in use: stop what runs there.`)
  const service = spawn(process.execPath, ['--import', 'tsx', 'service/main.ts'], {
    env: { ...process.env, PORT: String(port), TRADERS: String(traders) },
    stdio: 'ignore',
  })
  // Lets this process exit while the service is still running.
  service.unref()
  const end = () => service.kill()
  process.once('exit', end)
  service.once('exit', () => process.off('exit', end))

  const latest = Date.now() + MAX_START_MS
  while (Date.now() < latest && service.exitCode === null) {
    if (await respondsAt(port)) return service
    await new Promise(resolve => setTimeout(resolve, 100))
  }
  end()
  throw new Error('The local service did not start')
}

const respondsAt = (port: number) =>
  fetch(`http://localhost:${port}/control/audit`).then(
    ({ ok }) => ok,
    () => false,
  )
