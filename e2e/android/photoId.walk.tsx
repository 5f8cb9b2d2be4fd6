import { look, see } from './phone'
import { newPlayer } from './service'
import { openAppAs } from './steps'

test('the check of a photo ID opens in a page of its own', async () => {
  await openAppAs(await newPlayer({ verified: false }), '/verify-identity')
  await see('Loading verification…')
  expect(look('photo ID')).toEqual([])
})
