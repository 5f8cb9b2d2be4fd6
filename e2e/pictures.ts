import type { Locator } from '@playwright/test'

export const PIXEL =
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg=='

/** Presses the tile, and chooses a picture of one point. */
export async function choosePicture(tile: Locator) {
  const chooser = tile.page().waitForEvent('filechooser')
  await tile.click()
  const file = { name: 'ada.png', mimeType: 'image/png', buffer: Buffer.from(PIXEL, 'base64') }
  await (await chooser).setFiles(file)
}
