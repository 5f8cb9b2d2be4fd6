import { cutWords, device, look, lookAway, see, tap } from './phone'
import { control, newPlayer } from './service'
import { openAppAs } from './steps'

test('a deposit approved on PayPal’s page is there when the player comes back', async () => {
  device.location = 'granted'
  const player = await newPlayer({ cash: 10 })
  await control('/payments', { player_id: player.player_id, pin: '2468', methods: ['bank'] })
  await openAppAs(player, '/wallet')
  await see('Available to trade')
  expect(cutWords().filter(text => /\d/.test(text))).toEqual([])
  await tap('Deposit')
  await tap(/^Pay with/)
  await tap(/^PayPal/)
  await tap(/authorised user/)
  expect(look('deposit')).toEqual([])
  await tap('Deposit $25.00')

  await see('Finish at your bank')
  const page = device.log.find(deed => deed.startsWith('opened '))?.slice('opened '.length) ?? ''
  const headers = { 'content-type': 'application/x-www-form-urlencoded' }
  await fetch(page, { method: 'POST', headers, body: 'answer=yes' })
  await lookAway()
  await see('$25.00 is ready to trade.')
  await tap('Done')
  await see('$35.00')
})
