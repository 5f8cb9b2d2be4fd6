import { cutWords, device, look, openApp, see, tap } from './phone'

test('prices are whole on a small phone with large letters', async () => {
  device.screen = { width: 360, height: 640 }
  device.letters = 1.3
  await openApp('/markets')
  await tap('Pro Football')
  await see('View game')
  expect(look('large-letters')).toEqual([])
  expect(cutWords().filter(text => /\d/.test(text))).toEqual([])
})
