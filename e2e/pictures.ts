import type { Locator } from '@playwright/test'

const PIXEL =
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg=='

/** What cameras write into a photo's file. */
export const TAKEN_AT = 'Taken at 39.7392, -104.9903'

/** Presses the tile, and chooses a picture of one point, which one can see through. */
export async function choosePicture(tile: Locator) {
  const chooser = tile.page().waitForEvent('filechooser')
  await tile.click()
  const buffer = Buffer.concat([Buffer.from(PIXEL, 'base64'), Buffer.from(TAKEN_AT)])
  await (await chooser).setFiles({ name: 'ada.png', mimeType: 'image/png', buffer })
}
