import { createServer } from 'node:net'
import { test as base, type Page } from '@playwright/test'
import WebSocket from 'ws'
import { interceptSocket } from './connection'
import { controlsOf } from './controls'
import { MAX_START_MS, runService } from './runService'
import { SERVICE } from './service'

type Fixtures = {
  /**
   * A local service for this test alone, so that the test may move its clock and make everybody's requests
   * fail. The page still sends its requests to the URL of the shared service, and Playwright redirects them
   * to this one. `redirect` does the same for another page.
   */
  service: ReturnType<typeof controlsOf> & { redirect: (page: Page) => Promise<void> }
}

export const test = base.extend<Fixtures>({
  service: [
    async ({ page }, use) => {
      const port = await freePort()
      const origin = `http://localhost:${port}`
      const running = await runService(port)
      try {
        const redirect = (asking: Page) => redirectRequests(asking, origin)
        await redirect(page)
        await use({ ...controlsOf(origin), redirect })
      } finally {
        running.kill()
      }
    },
    // Starting the service doesn't count towards the test's own timeout.
    { timeout: MAX_START_MS + 10_000 },
  ],
})

async function redirectRequests(page: Page, origin: string) {
  await page.route(`${SERVICE}/**`, route =>
    route.continue({ url: route.request().url().replace(SERVICE, origin) }),
  )
  await interceptSocket(page, socket => {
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

/** Returns the number of a free port. The system chooses it, and it is released again for the service. */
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
