/*
 * Walks through attaching a picture to feedback when Android closes the app during the picking.
 * The second test hands the picture over through `device.photo` and expects the form to have it
 * after a new start.
 */
import { useOpenSheets } from '@quorvex/shell/bars/openSheets'
import { File, Paths } from 'expo-file-system'
import { device, openApp, see, tap } from './phone'

/** The image picker's copy of the photo. */
const COPY = new File(Paths.cache, 'ImagePicker', 'copy.png')

const PHOTO = {
  mimeType: 'image/png',
  base64:
    'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
}

test('Android closes the app while the player picks a picture', async () => {
  await openApp('/markets')
  await tap('Send feedback')
  await tap('Add an image')
})

test('a picture that was picked before the app was closed is restored, and the picker’s copy is deleted', async () => {
  // The copy has to exist before the app opens, or the last expectation would pass without any
  // deletion.
  COPY.create({ intermediates: true })
  device.photo = PHOTO
  // The app lost its state when Android closed it.
  useOpenSheets.setState({}, true)
  await openApp('/markets')
  await tap('Send feedback')
  await see('Replace image')
  expect(COPY.exists).toBe(false)
})
