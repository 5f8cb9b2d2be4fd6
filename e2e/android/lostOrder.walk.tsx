/*
 * Cuts off the answer to an order and counts in the service's request log how often the player
 * sent it.
 */
import { device, see, swipe, tap } from './phone'
import { control } from './service'
import { fillTicket, signIn } from './steps'

type Request = { path: string; player_id?: string }

test('an order whose answer is lost is found, and not sent again', async () => {
  const { player_id } = await signIn('/markets')
  await tap(/ to win .* at \d+ cents/)
  await fillTicket()
  // Just the answer breaks off; the service has the order already.
  device.breaksOff = /orders\/order\/place/
  await swipe('ticket-confirm')
  await tap('View this order')
  await see('Order placed')

  const requests = await control<Request[]>('/requests?since=0')
  const orders = requests.filter(
    ({ path, player_id: sender }) => sender === player_id && path.endsWith('/order/place'),
  )
  expect(orders).toHaveLength(1)
})
