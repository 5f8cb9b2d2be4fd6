import { device, look, openApp, see, tap } from './phone'
import { newPlayer } from './service'
import { offerFrom, signIn } from './steps'

test('a player takes a dare from the bar above the tabs, and follows it', async () => {
  device.location = 'granted'
  const { player_id } = await signIn('/markets')
  const { player_id: rival, username } = await newPlayer({ cash: 100 })
  await offerFrom(rival, { h2h_id: player_id })
  await tap(`@${username} challenged you. Respond.`)
  expect(look('dare')).toEqual([])
  await tap('Accept')
  await tap('Confirm · 15.00')
  await see('Cash, $85.00 available. Open your wallet')
  await tap('Portfolio')
  await tap(`@${username} challenged you`)
  await see('1 still running')
  expect(look('versus')).toEqual([])
})

test('a shared offer opens without an account, and goes on by the system’s own sheet', async () => {
  const { player_id } = await newPlayer({ cash: 100 })
  const orderId = await offerFrom(player_id)
  await openApp(`/s/order/${orderId}`)
  await see('40¢')
  expect(look('shared-order')).toEqual([])
  await tap('Share')
  const shared = device.log.find(deed => deed.startsWith('shared '))
  expect(shared).toMatch(/shared Buy at 40¢ — .*\n.*\/social\/order\/.*-o\d+$/)
})
