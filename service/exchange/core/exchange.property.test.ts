/*
 * Lets four players take 300 random actions on two games and checks after each one that the
 * ledger, the money held for orders and the contracts still agree. Actions run through `publish`,
 * and a refusal counts as a normal outcome, while another error fails the test. At the end both
 * games are settled, after which no account for held money may have anything left in it.
 */
import { createPlayer } from '@quorvex/service/players'
import { createWorld, purseOf, Refusal, seededInteger, type World } from '@quorvex/service/world'
import { type Entry, exchangeIn, type MarketType } from '../state'
import { ordersAccount, stakesAccount } from './holdings'
import { openGame, updateGame } from './markets/games'
import { cancelParlay, createParlay, joinParlay, otherSide } from './parlays'
import { publish } from './publish'
import { accept, challenge, decline } from './trading/challenges'
import { buy, cancel, sell } from './trading/orders'
import { buyForPractice } from './trading/practice'

const HOUR = 3_600_000

// The seed determines the numbers behind all random choices, so a failing seed can be run again by
// itself.
test.each(Array.from({ length: 12 }, (_, seed) => seed))(
  'money and contracts add up, whatever players do on the exchange (seed %i)',
  seed => {
    const random = seededInteger(seed + 1)
    // Gives undefined for an empty list, for example when there are no open orders yet. That is
    // why the callers have fallbacks or an `&&` in front.
    const pick = <Item>(items: Item[]) => items[random(items.length)]
    const world = createWorld()
    const players = Array.from({ length: 4 }, () => {
      const { player_id } = createPlayer(world)
      world.ledger.move('outside', purseOf(player_id, 'cash'), 300_00, 'Deposit')
      world.ledger.move('outside', purseOf(player_id, 'promo'), 50_00, 'Gift')
      return player_id
    })
    const games = [openGame(world, {}), openGame(world, {})]
    // Few outcomes for four players make it likelier that their orders meet and fill.
    const keys = games.flatMap(({ outcomes }) => outcomes.slice(0, 6))
    const openOrders = () =>
      [...exchangeIn(world).orders.values()].filter(({ status }) => status === 'working')

    function act() {
      const player = pick(players) ?? ''
      // Prices run from 30¢ to 69¢ and stakes from 1¢ to $40, so opposite bids often add up to a
      // dollar or more. Orders expire after 1 to 20 hours, and the action that advances the clock
      // by an hour makes some of them expire during the run.
      const wanted = {
        key: pick(keys)?.order_context_hash ?? '',
        price: 30 + random(40),
        stake: 1 + random(40_00),
        market_type: 'FOR_MONEY' as MarketType,
        collar: random(4),
        promo: random(5) === 0,
        expires_at: world.clock.now() + HOUR * (1 + random(20)),
      }
      const order = pick(openOrders())
      const parlay = pick([...exchangeIn(world).parlays.values()])
      // The draws 12 to 14 have no case of their own and fall to the default, so three draws in
      // fifteen are plain buys.
      switch (random(15)) {
        case 0:
        case 1:
          return sell(world, player, { ...wanted, stake: 1 + random(10_00) })
        case 2: {
          // Sells everything the player holds in one entry, so that positions are also closed
          // completely. A random amount would rarely hit the exact stake.
          const entry = pick([...(exchangeIn(world).entries.get(player)?.values() ?? [])])
          const { key } = entry?.outcome ?? wanted
          return sell(world, player, { ...wanted, key, stake: entry?.holding.stake ?? 1 })
        }
        case 3:
          return order && cancel(world, order)
        case 4:
          return buyForPractice(world, player, { ...wanted, market_type: 'FREE', collar: 5 })
        case 5:
          return challenge(world, player, wanted, pick(players) ?? '')
        case 6:
          // Acts as the order's own opponent, because a randomly picked player would mostly be
          // refused.
          return order?.kind === 'buy' && accept(world, order.opponent ?? '', order.order_id)
        case 7:
          return order?.kind === 'buy' && decline(world, order.opponent ?? '', order.order_id)
        case 8:
          return world.clock.advance(HOUR)
        case 9:
          return createParlay(world, player, {
            legs: games.map(({ outcomes }) => ({
              key: pick(outcomes)?.order_context_hash ?? '',
              odds: 120 - 300 * random(2),
            })),
            offered: 1 + random(20_00),
            side: pick(['taker', 'maker'] as const) ?? 'taker',
            name: '',
            market_type: pick(['FOR_MONEY', 'FREE'] as const) ?? 'FREE',
          })
        case 10:
          return (
            parlay &&
            joinParlay(world, player, parlay.parlay_id, {
              side: otherSide(parlay.side),
              amount: 1 + random(20_00),
            })
          )
        case 11:
          // Goes ahead one time in four, which leaves more parlays for others to join.
          return random(4) === 0 && parlay && cancelParlay(world, parlay.owner, parlay.parlay_id)
        default:
          return buy(world, player, wanted)
      }
    }

    for (let step = 0; step < 300; step++) {
      try {
        publish(world, act)
      } catch (error) {
        if (!(error instanceof Refusal)) throw error
      }
      // Also runs after a refused action, which must not leave half of its changes behind.
      expect(problemsIn(world, players)).toEqual([])
    }

    for (const { contest_id } of games) {
      // Scores are 0, 7 or 14, so about a third of the games end in a draw and take the refund
      // path.
      const [away_score, home_score] = [random(3) * 7, random(3) * 7]
      updateGame(world, contest_id, { status: 'final', away_score, home_score, settle: true })
      expect(problemsIn(world, players)).toEqual([])
    }
    // Collects each account that ever received money, so accounts of orders, stakes and parlays
    // that are long finished are checked too.
    const held = new Set(world.ledger.movements.map(({ to }) => to))
    const leftOver = [...held].filter(
      account => account.startsWith('held:') && world.ledger.balance(account) !== 0,
    )
    expect(leftOver).toEqual([])
    world.clock.stop()
  },
)

/** Checks that all money and contracts add up. Returns a message for each difference. */
function problemsIn(world: World, players: string[]): string[] {
  const problems = world.ledger.audit().balanced ? [] : ['the ledger does not balance']
  for (const player of players) {
    // The open amounts of a player's working buy orders must equal the money held for them. Sales
    // are left out, as they offer contracts and hold no money.
    const waiting = [...exchangeIn(world).orders.values()]
      .filter(
        ({ owner, kind, status }) => owner === player && kind === 'buy' && status === 'working',
      )
      .reduce((total, order) => total + order.open, 0)
    if (world.ledger.balance(ordersAccount(player)) !== waiting)
      problems.push(`the money held for orders of ${player} is wrong`)
  }
  // The set makes sure that a pair is checked once, even if several keys lead to it.
  for (const pair of new Set(exchangeIn(world).pairs.values())) {
    for (const market_type of ['FOR_MONEY', 'FREE'] as const) {
      const entries = pair.entries.filter(entry => entry.market_type === market_type)
      const [units, opposite] = [sum(entries, 0, 'units'), sum(entries, 1, 'units')]
      if (units !== opposite)
        problems.push(`contracts without their opposite: ${units}, ${opposite}`)
      // Units are counted on one side, because a contract and its opposite share the same stakes.
      // If 1,000 units are bought at 40¢ and 60¢, 400 + 600 = 1,000 cents are held. If the first
      // buyer then sells at 55¢, 550 comes in and 400 goes out, so 1,150 is held: 1,000 units and
      // a gain of 150.
      const owed = units + sum(entries, 0, 'gain') + sum(entries, 1, 'gain')
      const balance = world.ledger.balance(stakesAccount(pair, market_type))
      if (balance !== owed) problems.push(`stakes of ${balance} for contracts worth ${owed}`)
    }
  }
  return problems
}

/**
 * Includes contracts from accepted challenges, which are kept apart from the entry's own holding.
 * Without them, both sides of a challenge would be missing from the stakes.
 */
function sum(entries: Entry[], index: number, of: 'units' | 'gain'): number {
  return entries
    .filter(({ outcome }) => outcome.index === index)
    .flatMap(({ holding, challengeHoldings }) => [
      holding,
      ...challengeHoldings.map(accepted => accepted.holding),
    ])
    .reduce((total, holding) => total + holding[of], 0)
}
