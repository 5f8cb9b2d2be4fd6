import type { Game } from '../games'
import { device, look, openApp, see, tap } from './phone'
import { control, newPlayer } from './service'
import { signIn } from './steps'

type Placed = { portfolio_entry: { resting_buy_orders: { order_id: string }[] } }

/** Somebody puts $10 on the home team at 40¢, for everybody or for one player. */
async function offer(h2h_id?: string) {
  const { outcomes } = await control<Game>('/games', {})
  const home = outcomes.find(({ market, side }) => market === 'Winner' && side === 'home')
  const { player_id, username } = await newPlayer({ cash: 100 })
  const placed = await control<Placed>('/orders', {
    player_id,
    order_context_hash: home?.order_context_hash,
    price: 0.4,
    amount: 10,
    h2h_id,
  })
  return { username, orderId: placed.portfolio_entry.resting_buy_orders[0]?.order_id }
}

test('a player takes a dare from the bar above the tabs, and follows it', async () => {
  device.location = 'granted'
  const { player_id } = await signIn('/markets')
  const { username } = await offer(player_id)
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
  const { orderId } = await offer()
  await openApp(`/s/order/${orderId}`)
  await see('40¢')
  expect(look('shared-order')).toEqual([])
  await tap('Share')
  const shared = device.log.find(deed => deed.startsWith('shared '))
  expect(shared).toMatch(/shared Buy at 40¢ — .*\n.*\/social\/order\/.*-o\d+$/)
})
