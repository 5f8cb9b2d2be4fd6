/*
 * Runs the whole seeding once in a fresh world, with one player and one rival who both have cash,
 * and then reads that world from several sides. The checks cover the clock, the ledger, the paged
 * history, the league boards and the contests. All of them share the one seeded world, so the
 * seeding has to finish first.
 */
import { createPlayer } from '@quorvex/service/players'
import { LEAGUES, ofType, sportsIn } from '@quorvex/service/sports'
import { createWorld, purseOf } from '@quorvex/service/world'
import { historyPage } from '../../records/history'
import { leagueBoard } from '../../records/listings'
import { seedExchange } from './seedExchange'

/** A timeout that is long enough for a busy machine. */
const TIMEOUT_MS = 30_000

test(
  'the seed data fills every league and a month of history, and its money adds up',
  () => {
    const world = createWorld()
    const { player_id } = createPlayer(world)
    const { player_id: rival } = createPlayer(world)
    for (const each of [player_id, rival]) {
      // The ledger counts cents, so 2_500_00 is $2,500 for each of the two.
      world.ledger.move('outside', purseOf(each, 'cash'), 2_500_00, 'Deposit')
    }
    seedExchange(world, player_id, [rival])
    // Seeding turns the clock back by weeks, so a clock that wasn't restored would miss this by
    // far.
    expect(Math.abs(world.clock.now() - Date.now())).toBeLessThan(1_000)
    expect(world.ledger.audit().balanced).toBe(true)

    const now = new Date()
    // An offset that leaves the year still works: in January, `month(-1)` is 1 December of the
    // year before.
    const month = (offset: number) =>
      new Date(now.getFullYear(), now.getMonth() + offset, 1).getTime()
    const span = {
      market_type: 'FOR_MONEY' as const,
      from: month(-1),
      to: month(0) - 1,
      limit: 100,
    }
    const sizes: number[] = []
    let cursor: string | undefined
    do {
      const page = historyPage(world, player_id, { ...span, cursor })
      sizes.push(page.entries.length)
      cursor = page.pagination.next_cursor ?? undefined
    } while (cursor)
    // 250 entries in pages of 100: two full pages, then the remaining 50 without a further cursor.
    expect(sizes).toEqual([100, 100, 50])

    for (const league of LEAGUES) {
      const { contests } = leagueBoard(world, league, { cursor: 0, limit: 100 })
      expect(contests.some(({ liquidity, volume }) => liquidity > 0 && volume > 0)).toBe(true)
    }
    const statuses = [...sportsIn(world).contests.values()].map(({ status }) => status)
    expect(statuses).toEqual(expect.arrayContaining(['scheduled', 'live', 'closed', 'postponed']))
    const matches = ofType(world, 'match').map(({ status }) => status)
    expect(matches).toEqual(expect.arrayContaining(['live', 'scheduled']))
    const places = ofType(world, 'team').flatMap(({ competitors, starts_at }) =>
      competitors.map(({ id }) => `${id} at ${starts_at}`),
    )
    // A set drops repeats, so a team listed twice for the same starting time would make it smaller
    // than the list.
    expect(new Set(places).size).toBe(places.length)
    world.clock.stop()
  },
  TIMEOUT_MS,
)
