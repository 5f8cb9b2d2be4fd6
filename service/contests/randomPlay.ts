/*
 * Plays contests at random to check that the ledger stays balanced whatever players try. CASES
 * says for each sort of contest which fields to create it with, what players may attempt and how
 * its result comes about. openRandomContest creates a world, funds the players and opens the
 * contest; its play function then mixes joining and leaving with the case's own actions. Draws
 * come from one seeded generator passed to the actions, so an extra draw changes what follows. It
 * uses the global expect and therefore has to run inside a test.
 */
import { placeOrder, updateGame } from '@quorvex/service/exchange'
import { createPlayer } from '@quorvex/service/players'
import {
  createWorld,
  type Purse,
  purseOf,
  Refusal,
  seededInteger,
  type World,
} from '@quorvex/service/world'
import { bracketById, enterBracket, savePicks, withdrawBracket } from './bracket/brackets'
import { bracketContestOf } from './bracket/play'
import { auctionOf, bid, start } from './calcutta/auction'
import { competitionOf } from './competition/competition'
import { makePick, placeParlay, removePick } from './competition/picks'
import type { ContestFields } from './core/contestFields'
import type { Engagement } from './core/engagement'
import { join, leave } from './core/entries'
import { createContest } from './core/staging'
import { marketOf, resolve, stakeOn } from './flash/market'
import { parseKind } from './kinds'
import { campaignOf, recordAnswer, serve } from './poll/campaign'
import { bid as bidSealed, buy, withdrawBid } from './squares/auction'
import { boardOf } from './squares/board'
import { payPeriod } from './squares/periods'
import { playRound } from './tournament/winners'

export type Random = ReturnType<typeof seededInteger>
/**
 * An action needn't check whether it is allowed. It may throw a Refusal, which play accepts.
 */
type RandomAction = (world: World, engagement: Engagement, player: string, random: Random) => void

/**
 * The type is the string that parseKind looks up. Cases may share one and differ in their fields,
 * as the pick’em and the wager do.
 */
type Case = {
  type: string
  given?: ContestFields
  /** What players may try at any moment, whether it is allowed or not. */
  actions: RandomAction[]
  /** Ends the contest's games, or whatever else decides it. */
  finish: (world: World, engagement: Engagement, random: Random) => void
}

/** Returns a random item. The array must not be empty. */
export const randomItem = <Item>(items: Item[], random: Random) =>
  items[random(items.length)] as Item

const finishGames: Case['finish'] = (world, engagement, random) => {
  const games = competitionOf(engagement).selections.map(({ outcome }) => outcome.pair.contest)
  // Several selections can belong to the same game, and the set makes sure that each game is
  // finished once.
  for (const { contest_id } of new Set(games)) {
    // Scores run only from 0 to 2, so ties come up often.
    const [away_score, home_score] = [random(3), random(3)]
    updateGame(world, contest_id, { status: 'final', away_score, home_score, settle: true })
  }
}

const scorePeriods: Case['finish'] = (world, engagement, random) => {
  const { contest_id } = boardOf(engagement).contest
  // Does nothing unless the contest is locked. It pays periods until a payment or a postponement,
  // which has a chance of one in twenty each time round, takes the contest out of that status.
  while (engagement.status === 'locked') {
    if (random(20) === 0) updateGame(world, contest_id, { status: 'postponed' })
    else payPeriod(world, engagement, { home: random(50), away: random(50) })
  }
}

/** For each kind of contest, what random players do in it. A new kind adds its row here. */
export const CASES: Record<string, Case> = {
  'pick’em': {
    type: 'competition',
    given: { buy_in: 13.37, required_picks: 2, payout_mode: 'top_ten', max_players: 4 },
    actions: [
      (world, engagement, player, random) => {
        const { outcome } = randomItem(competitionOf(engagement).selections, random)
        makePick(world, engagement, player, { order_context_hash: outcome.key })
      },
      (world, engagement, player) => {
        const pick = competitionOf(engagement).picks.find(each => each.player_id === player)
        if (pick) removePick(world, engagement, player, pick)
      },
    ],
    finish: finishGames,
  },
  wager: {
    type: 'competition',
    given: { buy_in: 7.77, scoring_mode: 'net', starting_balance: 50, payout_mode: 'double_up' },
    actions: [
      (world, engagement, player, random) => {
        const { outcome } = randomItem(competitionOf(engagement).selections, random)
        // Stakes are in cents, from 0 to 29.99, so an empty stake is tried as well.
        const stake = random(30_00)
        makePick(world, engagement, player, { order_context_hash: outcome.key, stake })
      },
      (world, engagement, player, random) => {
        // Both draws may give the same key, so a parlay that repeats a selection is also
        // attempted.
        const keys = [0, 1].map(
          () => randomItem(competitionOf(engagement).selections, random).outcome.key,
        )
        placeParlay(world, engagement, player, { keys, stake: random(30_00) })
      },
      (world, engagement, _player, random) => {
        const { key } = randomItem(competitionOf(engagement).selections, random).outcome
        // The order comes from a newly created player with a deposit of 10.00. They aren't one of
        // the contest's players, so money() leaves them out.
        const maker = createPlayer(world).player_id
        world.ledger.move('outside', purseOf(maker, 'cash'), 10_00, 'Deposit')
        placeOrder(world, maker, { order_context_hash: key, price: 0.45, amount: 5 })
      },
    ],
    finish: finishGames,
  },
  'live squares board': {
    type: 'squares',
    given: { square_price: 1.11 },
    actions: [
      (world, engagement, player, random) => {
        // Asks for 1 to 12 squares, and the same square may come up twice. The offer starts from
        // the current holding, or from 1.00 if there is none: a square held at 2.50 gets an offer
        // from 2.50 to 5.49.
        const wanted = Array.from({ length: 1 + random(12) }, () => {
          const { square_id, holding } = randomItem(boardOf(engagement).squares, random)
          return { square_v2_id: square_id, amount: (holding?.cents ?? 1_00) + random(3_00) }
        })
        buy(world, engagement, player, { wanted, promo: random(2) === 0 })
      },
    ],
    finish: scorePeriods,
  },
  'sealed squares board': {
    type: 'squares',
    given: { square_price: 0.77, auction_type: 'silent' },
    actions: [
      (world, engagement, player, random) => {
        // Only the first 20 squares are used, which makes rival bids on the same square more
        // likely. Amounts run from 0.50 to 8.49, so some lie below the square price of 0.77.
        const wanted = Array.from({ length: 1 + random(4) }, () => ({
          square_v2_id: randomItem(boardOf(engagement).squares.slice(0, 20), random).square_id,
          amount: 50 + random(8_00),
        }))
        bidSealed(world, engagement, player, { wanted, promo: random(2) === 0 })
      },
      (world, engagement, player, random) => {
        const { bids } = boardOf(engagement)
        // The bid may belong to another player, so withdrawing somebody else's bid is tried too.
        if (bids.length > 0) withdrawBid(world, engagement, player, randomItem(bids, random).bid_id)
      },
    ],
    finish: scorePeriods,
  },
  bracket: {
    type: 'bracket',
    given: { buy_in: 21.01, max_brackets: 6, max_brackets_per_player: 2 },
    actions: [
      (world, engagement, player) => enterBracket(world, engagement, player),
      (world, engagement, player, random) => {
        const { brackets } = bracketContestOf(engagement)
        // randomItem needs at least one item, so the case without brackets is handled separately.
        // The chosen bracket may be another player's.
        const entry_id = brackets.length > 0 ? randomItem(brackets, random).entry_id : ''
        withdrawBracket(world, engagement, bracketById(world, entry_id, player).bracket)
      },
      (_world, engagement, _player, random) => {
        const { brackets, tree } = bracketContestOf(engagement)
        const picked = tree.matches.slice(0, 4).map(({ match_id, sides = [] }) => ({
          round_event_id: match_id,
          pick_side_id: randomItem([...sides], random).id,
        }))
        // Saves the same picks in all brackets, whoever owns them. They cover at most the first
        // four matches.
        for (const bracket of brackets) savePicks(engagement, bracket, picked)
      },
    ],
    finish: (_world, engagement) => {
      const { tree, winners } = bracketContestOf(engagement)
      // The loop variable only counts: playRound is called once for each round of the tree.
      for (const _round of tree.rounds) playRound(tree, winners)
    },
  },
  calcutta: {
    type: 'calcutta',
    given: { entry_fee: 3.33 },
    actions: [
      (_world, engagement) => start(engagement, auctionOf(engagement)),
      (world, engagement, player, random) => {
        const { item_id, highest } = randomItem(auctionOf(engagement).items, random)
        // The raise can be 0, so a bid that merely equals the highest one is tried as well.
        bid(world, player, { item_id, cents: (highest?.cents ?? 0) + random(20_00) })
      },
    ],
    finish: (_world, engagement) => {
      const { tree, winners } = auctionOf(engagement)
      for (const _round of tree.rounds) playRound(tree, winners)
    },
  },
  trivia: {
    type: 'poll',
    given: {
      buy_in: 9.99,
      speed_bonus_units: 1,
      questions: [
        {
          prompt: 'One?',
          seconds_allowed: 1,
          options: [{ label: 'Yes', correct: true }, { label: 'No' }],
        },
        { prompt: 'How many?', input_type: 'number', answer: '7' },
      ],
    },
    actions: [
      (world, engagement, player, random) => {
        const question = randomItem(campaignOf(engagement).questions, random)
        serve(world, engagement, question, player)
      },
      (world, engagement, player, random) => {
        const question = randomItem(campaignOf(engagement).questions, random)
        // The multiple-choice question has two options, so one of them is chosen. On the typed
        // question the lookup finds nothing, and a number from 0 to 14 is sent. With 7 in the
        // middle, answers such as 5 and 9 can tie for closest.
        const value = question.options[random(2)]?.option_id ?? String(random(15))
        recordAnswer(world, engagement, question, { player_id: player, value })
      },
    ],
    // Both questions are created with their answers, so nothing else has to happen before grading.
    finish: () => undefined,
  },
  flash: {
    type: 'flash',
    given: { max_stake: 20 },
    actions: [
      (world, engagement, player, random) => {
        const { outcome_id } = randomItem(marketOf(engagement).outcomes, random)
        stakeOn(world, engagement, player, { outcome_id, cents: random(25_00) })
      },
    ],
    finish: (world, engagement, random) => {
      // Picks the outcome of an existing stake, so that somebody has backed the winner. There must
      // be at least one stake by now.
      resolve(world, engagement, randomItem(marketOf(engagement).stakes, random).outcome_id)
    },
  },
}

type RandomContestOptions = {
  seed: number
  count: number
  given?: ContestFields
  hasJoined?: boolean
}

/** Opens a contest with players who have money. `play` then lets them act at random. */
export function openRandomContest(
  name: string,
  { seed, count, given, hasJoined = false }: RandomContestOptions,
) {
  // The name has to be a key of CASES, as the cast hides a missing one from the type checker.
  const { type, actions, finish, ...kind } = CASES[name] as Case
  const random = seededInteger(seed + 1)
  const world = createWorld()
  const players = Array.from({ length: count }, () => {
    const verified = { dob: '1990-05-17', vouched_status: 'verified' } as const
    const { player_id } = createPlayer(world, verified)
    // Amounts are in cents: each player starts with 120.00 in cash, 60.00 in promotional funds and
    // 90.00 in play money.
    world.ledger.move('outside', purseOf(player_id, 'cash'), 120_00, 'Deposit')
    world.ledger.move('outside', purseOf(player_id, 'promo'), 60_00, 'Gift')
    world.ledger.move('outside', purseOf(player_id, 'practice'), 90_00, 'Coins')
    return player_id
  })
  /** Returns each player's balances: cash, promotional funds and play money. */
  const money = () =>
    players.map(player =>
      (['cash', 'promo', 'practice'] as Purse[]).map(purse =>
        world.ledger.balance(purseOf(player, purse)),
      ),
    )
  // Taken before the contest is created, because players who join at once may already pay then.
  // Callers can compare it with a later call of money().
  const before = money()
  const [organiser = ''] = players
  // Unless hasJoined is set, the contest starts without players and they enter through play. Seeds
  // 2, 5, 8 and so on ask for play money, the others for real money. The caller's fields come last
  // and override both this and the case's own.
  const engagement = createContest(world, parseKind(type), {
    organiser,
    players: hasJoined ? players : [],
    given: { ...kind.given, market_type: seed % 3 === 2 ? 'FREE' : 'FOR_MONEY', ...given },
  })
  // Joining and leaving work the same way for all kinds, so they are kept apart from the actions
  // of each case.
  const frame: RandomAction[] = [
    (_world, _engagement, player) =>
      join(world, engagement, player, { promo_balance: random(2) === 0 }),
    (_world, _engagement, player) => leave(world, engagement, player),
  ]
  /** Lets random players take this many actions. They may be refused, but the ledger must always balance. */
  const play = (steps: number) => {
    for (let step = 0; step < steps; step++) {
      // Two steps in five, on average, join or leave; the rest use the case's own actions.
      const press = randomItem(random(5) < 2 ? frame : actions, random)
      try {
        press(world, engagement, randomItem(players, random), random)
      } catch (error) {
        // Only a Refusal is a normal answer to a move that isn't allowed. Another error means that
        // something broke, so it must fail the test.
        if (!(error instanceof Refusal)) throw error
        expect([400, 404, 409]).toContain(error.status)
      }
      // Checked after refused steps too, so an action that moved only part of the money before it
      // was refused is caught at that very step.
      expect(world.ledger.audit().balanced).toBe(true)
    }
  }
  return {
    world,
    engagement,
    players,
    random,
    money,
    before,
    play,
    // Only brings about the result. For squares the contest must be locked first, or no period is
    // scored.
    finish: () => finish(world, engagement, random),
  }
}
