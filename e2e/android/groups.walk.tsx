import { device, look, see, tap, type } from './phone'
import { signIn } from './steps'

test('a player makes a group, passes its invite on and finds themselves in it', async () => {
  await signIn('/groups')
  await tap('New group')
  await type('Name', 'Sunday Regulars')
  await tap('Create group')
  await see('Invite to Sunday Regulars')
  expect(look('group-invite')).toEqual([])
  await tap('Share invite link')
  expect(device.log.join()).toMatch(
    /shared Join Sunday Regulars on Quorvex\n.*\/join\/[A-Z2-9]{8}$/,
  )
  await tap('Close')
  await tap('Sunday Regulars')
  await see('Nothing settled yet')
  await see(/\(you\)$/)
  expect(look('group')).toEqual([])
  await tap('Settings')
  await see('Danger zone')
  expect(look('group-settings')).toEqual([])
})
