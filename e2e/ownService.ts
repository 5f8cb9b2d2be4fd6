import { createServer } from 'node:net'
import { test as base, type Page } from '@playwright/test'
import WebSocket from 'ws'
import { leadConnection } from './connection'
import { controlsOf } from './controls'
import { LONGEST_START_MS, runService } from './runService'
import { SERVICE } from './service'

type Fixtures = {
  /**
   * A service for this test alone, which may fault everybody's calls there and move its clock. The
   * page knows nothing of it: what it asks the shared service is led here, as is what other pages ask
   * that the test leads there.
   */
  service: ReturnType<typeof controlsOf> & { lead: (page: Page) => Promise<void> }
}

export const test = base.extend<Fixtures>({
  service: [
    async ({ page }, use) => {
      const port = await freePort()
      const origin = `http://localhost:${port}`
      const running = await runService(port)
      try {
        const lead = (asking: Page) => leadTo(asking, origin)
        await lead(page)
        await use({ ...controlsOf(origin), lead })
      } finally {
        running.kill()
      }
    },
    // Not of the test's own time.
    { timeout: LONGEST_START_MS + 10_000 },
  ],
})

async function leadTo(page: Page, origin: string) {
  await page.route(`${SERVICE}/**`, route =>
    route.continue({ url: route.request().url().replace(SERVICE, origin) }),
  )
  await leadConnection(page, socket => {
    const service = new WebSocket(origin)
    const waiting: (string | Buffer)[] = []
    socket.onMessage(frame => {
      if (service.readyState === WebSocket.OPEN) service.send(frame)
      else waiting.push(frame)
    })
    service.on('open', () => {
      for (const frame of waiting) service.send(frame)
    })
    service.on('message', frame => socket.send(String(frame)))
    service.on('close', () => void socket.close())
    service.on('error', () => void socket.close())
    socket.onClose(() => service.close())
  })
}

/** Asks the system for one, and gives it back for the service to take. */
export function freePort(): Promise<number> {
  return new Promise((resolve, reject) => {
    const server = createServer()
    server.on('error', reject)
    server.listen(0, () => {
      const address = server.address()
      server.close(() => resolve(typeof address === 'object' && address ? address.port : 0))
    })
  })
}
