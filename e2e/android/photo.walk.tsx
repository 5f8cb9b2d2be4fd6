import { useOpened } from '@quorvex/shell/bars/opened'
import { device, openApp, see, tap } from './phone'

const PHOTO = {
  mimeType: 'image/png',
  base64:
    'iVBORw0KGgoAAAANSUhEUgAAAAEAAAABCAYAAAAfFcSJAAAADUlEQVR42mNk+M9QDwADhgGAWjR9awAAAABJRU5ErkJggg==',
}

test('Android closes the app while the player looks for a picture', async () => {
  await openApp('/markets')
  await tap('Send feedback')
  await tap('Add an image')
})

test('the picture is there when the player comes back to where it was for', async () => {
  device.photo = PHOTO
  // The app's memory went with it.
  useOpened.setState({}, true)
  await openApp('/markets')
  await tap('Send feedback')
  await see('Replace image')
})
