import type { Locator } from '@playwright/test'

const PIXEL =
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg=='

/** What cameras write into a photo's file. */
export const TAKEN_AT = 'Taken at 39.7392, -104.9903'

/** One point, which one can see through. */
const SMALL = Buffer.concat([Buffer.from(PIXEL, 'base64'), Buffer.from(TAKEN_AT)])

/** Presses the tile, and chooses a picture. */
export async function choosePicture(tile: Locator, buffer = SMALL) {
  const chooser = tile.page().waitForEvent('filechooser')
  await tile.click()
  await (await chooser).setFiles({ name: 'ada.png', mimeType: 'image/png', buffer })
}
