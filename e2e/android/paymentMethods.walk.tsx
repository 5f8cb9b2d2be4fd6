import { look, see, tap, type } from './phone'
import { control, newPlayer } from './service'
import { openAppAs } from './steps'

test('a card is added, limited and looked at', async () => {
  const player = await newPlayer({ cash: 10 })
  await control('/payments', { player_id: player.player_id, pin: '2468', methods: ['crypto'] })
  await openAppAs(player, '/wallet')
  await tap('Add')
  expect(look('kinds of account')).toEqual([])
  await tap(/^Credit \/ Debit Card/)
  await type('Card number', '4111-1111-1111-1234')
  await type('Expires', '04/39')
  await type('CVC', '123')
  expect(look('card')).toEqual([])
  await tap('Add card')

  await tap(/^VISA/)
  await see('Spending control')
  expect(look('account')).toEqual([])
  await tap(/^Set Limit/)
  await tap('$100')
  await tap('Weekly')
  await tap(/^I understand/)
  expect(look('limit')).toEqual([])
  await tap('Set Limit')
  await tap(/^VISA/)
  await see('$0.00 / $100.00 Weekly')
  await tap(/^Billing Address/)
  await tap('New Address')
  expect(look('address')).toEqual([])
})
