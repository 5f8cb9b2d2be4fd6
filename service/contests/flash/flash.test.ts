/*
 * Tests flash markets through the HTTP service: staking within the limits, quoting, resolving, and
 * the ways to end in a refund. Every test gets a newly opened service, and `newMarket` extends a
 * contest with the IDs of its two outcomes and a `stake` helper. Requests and responses hold
 * amounts in coins, such as 1.5, while the market itself counts in cents.
 */
import { openService, type TestService } from '@quorvex/service/testing'
import { contestTesting, type TestPlayer } from '../testing'

let service: TestService
beforeEach(async () => {
  service = await openService()
})
afterEach(() => service.close())

/**
 * The service is passed as a function because `beforeEach` replaces it for every test.
 */
const { newPlayer, newContest } = contestTesting(() => service)

const call = ({ token }: TestPlayer, path: string, body?: object) =>
  service.call(`/markets/v2/flash${path}`, { token, body })

async function newMarket(given: object = {}) {
  const market = await newContest('flash', { outcomes: ['Yes', 'No'], ...given })
  const { detail } = await market.read()
  const [yes, no] = detail.outcomes.map(
    (outcome: { flash_market_outcome_id: string }) => outcome.flash_market_outcome_id,
  )
  const stake = async (player: TestPlayer, flash_market_outcome_id: string, amount: number) => {
    const { engagement_id: flash_market_id } = market
    const sent = { flash_market_id, flash_market_outcome_id, stake: amount }
    const { status, body } = await call(player, '/stake', sent)
    // A refusal becomes its message, so a test can compare either result with a string.
    return status === 200 ? 'taken' : body.message
  }
  return { ...market, yes, no, stake }
}

test('a flash market pays its pool to those who backed the winner, as quoted', async () => {
  const [organiser, ann, ben] = [await newPlayer(), await newPlayer(), await newPlayer()]
  const market = await newMarket({ player_id: organiser.player_id, min_stake: 2, max_stake: 50 })
  const { engagement_id, yes, no, read, stake } = market
  expect(await stake(ann, yes, 1.5)).toBe('Stake at least Z2.')
  expect(await stake(ann, yes, 51)).toBe('Stake at most Z50.')
  expect(await stake(ann, yes, 30)).toBe('taken')
  // Ben's 10 would make the pool 40, with a rake of 5%, or 2. On Yes, everyone would back the same
  // outcome, so he would get just his 10 back, without a fee. On No, he would be the only backer
  // and get 40 - 2 = 38. `market_odds` is missing there, as nobody backs No yet.
  const { body } = await call(ben, `/quote/all?flash_market_id=${engagement_id}&stake=10`)
  expect(body).toMatchObject({ pool_total_after: 40, rake: 2, rake_pct: 0.05 })
  expect(body.quotes).toEqual([
    {
      flash_market_outcome_id: yes,
      estimated_payout: 10,
      estimated_odds: 1,
      market_odds: 1,
    },
    { flash_market_outcome_id: no, estimated_payout: 38, estimated_odds: 3.8 },
  ])
  expect(await stake(ben, no, 10)).toBe('taken')
  const { my_row } = (await ben.send(`/engagements/leaderboard/${market.path}`)).body
  // Only the profit, without the stake.
  expect(my_row).toMatchObject({ entry_detail: { open_stake: 10, open_potential: 28 } })

  const result = { flash_market_id: engagement_id, winning_outcome_id: no }
  // Ben has a stake but isn't the organiser, so his call is refused and leaves the market for the
  // organiser to resolve.
  expect((await call(ben, '/market/resolve', result)).status).toBe(409)
  expect((await call(organiser, '/market/resolve', result)).status).toBe(200)
  const { engagement, detail } = await read(ben.token)
  expect(engagement).toMatchObject({ status: 'settled', prize_pool: 38 })
  expect(detail).toMatchObject({
    winning_outcome_id: no,
    pool_total: 40,
    my_entries: [{ stake: 10, payout: 38 }],
  })
  expect(await stake(ann, yes, 5)).toBe('Entries are closed.')
})

test('a player can place the same stake twice in quick succession', async () => {
  const ann = await newPlayer()
  const { yes, read, stake } = await newMarket()
  // The two requests are identical, and each has to add its own stake of 5.
  expect([await stake(ann, yes, 5), await stake(ann, yes, 5)]).toEqual(['taken', 'taken'])
  expect((await read()).detail.pool_total).toBe(10)
})

test.each([
  ['its pool stays below the minimum', { minimum_pool: 100 }, 'lock', {}],
  ['nobody backed the winning outcome', {}, 'resolve', { outcome: 'No' }],
  ['it is voided', {}, 'void', { reason: 'rain' }],
  ['its organiser cancels it', {}, 'cancel', {}],
])('a flash market refunds every stake when %s', async (_why, given, move, more) => {
  const ann = await newPlayer()
  const market = await newMarket(given)
  await market.stake(ann, market.yes, 30)
  await market.move(move, more)
  const { engagement, detail } = await market.read(ann.token)
  expect(engagement.status).toBe('cancelled')
  // Ann's 30 has to come back whole, without the rake.
  expect(detail).toMatchObject({ void_reason: expect.any(String), my_entries: [{ payout: 30 }] })
})
