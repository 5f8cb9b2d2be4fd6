import { openService, type TestService } from '@quorvex/service/testing'
import { walletOf } from './state'
import { openWallet } from './testing'

let service: TestService

beforeEach(async () => {
  service = await openService()
})
afterEach(() => service.close())

const DAY = 24 * 3_600_000

test('a deposit is there at once up to the instant limit, and whole when it clears', async () => {
  const { player, pay, order, cash } = await openWallet(service)
  walletOf(service.world, player.player_id).instantLimit = 40_00
  const limits = async () => (await pay('/v1/limits/deposit/me')).body.deposit_limit

  const { transaction } = (await order('deposit', 100)).body
  expect(transaction).toMatchObject({ status: 'pending', amount: 104.5 })
  expect(cash()).toBe(40)
  expect(await limits()).toMatchObject({
    instant_deposits: 40,
    instant_available: 0,
    last_days_card_deposits: 100,
  })

  service.world.clock.advance(5 * DAY)
  expect(cash()).toBe(100)
  expect(await limits()).toMatchObject({ instant_deposits: 0, instant_available: 40 })
  const { item_orders, transactions } = (await pay('/v1/orders/me?offset=0')).body
  expect(item_orders).toMatchObject([{ status: 'settled', total_amount: 104.5 }])
  expect(transactions).toMatchObject([{ status: 'settled' }])
})

test('the same order sent twice moves money once', async () => {
  const { order, card, cash } = await openWallet(service)
  const twice = { qv_client_id: '0.77' }
  const [first, second] = await Promise.all([
    order('deposit', 50, card, twice),
    order('deposit', 50, card, twice),
  ])
  expect(second.body).toEqual(first.body)
  expect(cash()).toBe(50)
})
