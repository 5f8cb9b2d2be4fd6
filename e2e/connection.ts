import type { Page, WebSocketRoute } from '@playwright/test'
import { SERVICE } from './service'

/** Leads the page's realtime connection through the test. */
export async function leadConnection(page: Page, take: (socket: WebSocketRoute) => void) {
  await page.routeWebSocket(`${SERVICE.replace('http', 'ws')}/**`, take)
}

/** Puts the page's realtime connection into the test's hands. */
export async function holdConnection(page: Page) {
  const open = new Set<WebSocketRoute>()
  let isCut = false
  await leadConnection(page, socket => {
    if (isCut) return void socket.close()
    open.add(socket)
    socket.connectToServer()
  })
  return {
    cut() {
      isCut = true
      for (const socket of open) void socket.close()
      open.clear()
    },
    mend() {
      isCut = false
    },
  }
}
