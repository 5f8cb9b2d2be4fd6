import { device, look, see, tap, type } from './phone'
import { control, newPlayer } from './service'
import { openAppAs } from './steps'

test('cash goes to the bank once the PIN is right', async () => {
  device.location = 'granted'
  const player = await newPlayer({ cash: 80 })
  await control('/payments', { player_id: player.player_id, pin: '2468', methods: ['bank'] })
  await openAppAs(player, '/wallet')
  await tap('Withdraw')
  await tap('$50')
  expect(look('withdrawal')).toEqual([])
  await tap('Withdraw $50.00')
  await type('PIN', '1357')
  await tap('Confirm')
  await see('That is not your PIN.')
  expect(look('withdrawal PIN')).toEqual([])
  await type('PIN', '2468')
  await tap('Confirm')
  await see('On its way')
  await tap('Done')
  await see('$30.00')
})
