/*
 * Runs one auction from joining to payout through the service's endpoints, on a fresh service. Two
 * players bid against each other while the test follows their cash, their escrow and the pot.
 * After that the organiser closes the auction, the tournament is played, and the clock moves on
 * until grading has paid the pot out.
 */
import { openService, type TestService } from '@quorvex/service/testing'
import { contestTesting, type TestPlayer } from '../testing'

let service: TestService
beforeEach(async () => {
  service = await openService()
})
afterEach(() => service.close())

const { newPlayer, newContest } = contestTesting(() => service)

test('calcutta players bid from their escrow, and the owner of the winning side is paid', async () => {
  const [organiser, ann, ben] = [await newPlayer(), await newPlayer(), await newPlayer()]
  const contest = await newContest('calcutta', {
    player_id: organiser.player_id,
    players: [ann.player_id, ben.player_id],
    entry_fee: 5,
  })
  const { engagement_key, read, move } = contest
  // Joining took the fee of 5 and the default escrow of 50 out of 100.
  expect(ann.cash()).toBe(45)
  const [favourite, second] = (await read()).detail.items
  const bid = async (player: TestPlayer, item: typeof favourite, amount: number) => {
    const { calcutta_auction_item_id } = item
    const answer = await player.send('/engagements/calcutta/bid', {
      calcutta_auction_item_id,
      amount,
    })
    return answer.body.message ?? answer.status
  }
  const escrow = async ({ token }: TestPlayer) =>
    (await read(token)).engagement.my_entry.entry_detail.escrow_balance

  expect(await bid(ann, favourite, 10)).toBe('Nothing is up for auction right now.')
  const control = (action: string) =>
    organiser.send(`/engagements/calcutta/auction/${action}`, { engagement_key })
  expect((await ann.send('/engagements/calcutta/auction/start', { engagement_key })).status).toBe(
    409,
  )
  await control('start')

  expect(await bid(ann, favourite, 30)).toBe(200)
  expect(await bid(ben, favourite, 30.5)).toBe('Bid at least $31.00.')
  expect(await bid(ben, favourite, 40)).toBe(200)
  // Ben's 40 replaced Ann's 30, which went back to her escrow.
  expect([await escrow(ann), await escrow(ben)]).toEqual([50, 10])
  expect(await bid(ben, second, 11)).toBe('That’s more than you have in escrow.')
  expect(await bid(ann, second, 20)).toBe(200)
  expect((await ann.send('/engagements/leave', { engagement_key })).status).toBe(409)
  // The bids of 40 and 20 and two fees of 5 make 70, and the prize pool is 95% of that. Unspent
  // escrow isn't counted.
  expect((await read()).engagement.prize_pool).toBe(66.5)

  await control('close')
  // Ann gets back her unspent 30 and Ben his 10.
  expect([ann.cash(), ben.cash()]).toEqual([75, 55])
  for (const _round of [1, 2, 3]) await move('play_round')
  // Closing schedules the first grading for an hour later, so two hours are enough to reach it.
  service.world.clock.advance(2 * 3_600_000)
  const { engagement } = await read()
  expect(engagement.status).toBe('settled')
  expect(ann.cash() + ben.cash()).toBeCloseTo(75 + 55 + 66.5)
  expect(ben.cash()).toBeGreaterThan(100)
})
