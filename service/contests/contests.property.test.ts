import { potAccount, totalPaid } from './core/money'
import { resultsOf } from './core/results'
import { cancel, grade, lock } from './core/stages'
import { CASES, openRandomContest } from './randomPlay'

/** Cash and promotional funds are real money. The third balance is play money. */
const realMoney = ([cash = 0, promo = 0]: number[] = []) => cash + promo

const FEW_PLAYERS = { count: 5, steps: 120 }
const MANY_PLAYERS = {
  count: 200,
  steps: 1_200,
  given: { max_players: 200, max_brackets: 400 },
  hasJoined: true,
}

const rows = Object.keys(CASES).flatMap(name => [
  ...Array.from({ length: 8 }, (_, seed) => [name, FEW_PLAYERS.count, seed] as const),
  [name, MANY_PLAYERS.count, 9] as const,
])

test.each(rows)('no cent is lost in a "%s" of %i players (seed %i)', (name, count, seed) => {
  const { steps, ...wanted } = count === MANY_PLAYERS.count ? MANY_PLAYERS : FEW_PLAYERS
  const contest = openRandomContest(name, { ...wanted, seed })
  const { world, engagement, players, money, before, play, finish } = contest
  play(steps * 0.75)
  lock(world, engagement)
  play(steps * 0.25)

  // Trivia may already have settled itself, if all questions were answered.
  if (seed % 4 === 0 && !engagement.settled) {
    cancel(world, engagement)
    expect(money()).toEqual(before)
  } else if (engagement.status !== 'cancelled') {
    const stakes = [...engagement.entries.values()].reduce(
      (sum, entry) => sum + totalPaid(entry),
      0,
    )
    finish()
    // The contest may already be over, for example if nobody could win.
    if (engagement.status === 'locked') grade(world, engagement)
    const { pot, fee, paid } = engagement.settled ?? { pot: stakes, fee: 0, paid: stakes }
    expect([pot, paid + fee]).toEqual([stakes, stakes])
    const results = resultsOf(world, engagement, engagement.organiser)
    const gained = money().map((purses, index) => realMoney(purses) - realMoney(before[index]))
    expect(
      players.map(player => results.find(({ player_id }) => player_id === player)?.cents ?? 0),
    ).toEqual(gained)
  }
  // Without a settlement, everybody must have been refunded.
  if (!engagement.settled) expect(money()).toEqual(before)
  expect(world.ledger.balance(potAccount(engagement))).toBe(0)
  expect(world.ledger.audit().balanced).toBe(true)
  world.clock.stop()
})
