import type { Page, WebSocketRoute } from '@playwright/test'
import { SERVICE } from './service'

/** Passes the page's realtime socket to the test instead of connecting it to the service. */
export async function interceptSocket(page: Page, take: (socket: WebSocketRoute) => void) {
  await page.routeWebSocket(`${SERVICE.replace('http', 'ws')}/**`, take)
}

/** Lets the test cut the page's realtime connection, and allow new ones again. */
export async function controlConnection(page: Page) {
  const open = new Set<WebSocketRoute>()
  let isCut = false
  await interceptSocket(page, socket => {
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
    restore() {
      isCut = false
    },
  }
}
