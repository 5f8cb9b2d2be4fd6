import type { Locator } from '@playwright/test'

const PIXEL =
  'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg=='

/** Stands for the data that cameras add to a photo's file, such as where it was taken. */
export const TAKEN_AT = 'Taken at 39.7392, -104.9903'

/** A picture of a single transparent pixel. */
const SMALL = Buffer.concat([Buffer.from(PIXEL, 'base64'), Buffer.from(TAKEN_AT)])

/** Presses the tile and selects a picture in the file dialog. */
export async function choosePicture(tile: Locator, buffer = SMALL) {
  const chooser = tile.page().waitForEvent('filechooser')
  await tile.click()
  await (await chooser).setFiles({ name: 'ada.png', mimeType: 'image/png', buffer })
}
