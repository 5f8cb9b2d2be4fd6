/*
 * Checks that a contest without real competition, such as one with a single entrant, no picks or a
 * postponed event, ends cancelled and gives every cent back. A table holds the situations, and one
 * shared test runs each in a fresh world: it funds the players, notes their balances, creates the
 * contest, lets the situation happen, grades and compares the balances. Grading is skipped when
 * the situation has already cancelled the contest. The two tests at the end cover contests that do
 * pay out, and who gets the prizes.
 */
import { updateGame } from '@quorvex/service/exchange'
import { createPlayer } from '@quorvex/service/players'
import { LEAGUES, type League, scheduleContest } from '@quorvex/service/sports'
import { createWorld, type Purse, purseOf, type World } from '@quorvex/service/world'
import { enterBracket, savePicks } from './bracket/brackets'
import { bracketContestOf } from './bracket/play'
import { auctionOf, bid, start } from './calcutta/auction'
import { competitionOf } from './competition/competition'
import { makePick } from './competition/picks'
import type { ContestFields } from './core/contestFields'
import type { Engagement } from './core/engagement'
import { grade, lock } from './core/stages'
import { createContest } from './core/staging'
import { marketOf, resolve, stakeOn } from './flash/market'
import { parseKind } from './kinds'
import { campaignOf, recordAnswer } from './poll/campaign'
import { buy } from './squares/auction'
import { boardOf } from './squares/board'
import type { Tree } from './tournament/tree'
import { playRound, type Winners } from './tournament/winners'

type Case = {
  type: string
  given?: (world: World) => ContestFields
  /** Default: 1. */
  players?: number
  /**
   * Must leave the contest either cancelled or ready for `grade`, which the shared test calls
   * next.
   */
  happens: (world: World, engagement: Engagement, players: string[]) => void
}

const finishGames = (world: World, engagement: Engagement, status: 'final' | 'postponed') => {
  const games = competitionOf(engagement).selections.map(
    ({ outcome }) => outcome.pair.contest.contest_id,
  )
  // Several selections can belong to one game, so the set makes sure that each game is updated
  // once.
  for (const game of new Set(games)) updateGame(world, game, { status, settle: true })
}

const playTournament = ({ tree, winners }: { tree: Tree; winners: Winners }) => {
  // Each call plays the round of the first undecided match, so as many calls as there are rounds
  // decide the whole tree: a field of 8 needs three. Without upsets the better seed wins each
  // match.
  for (const _round of tree.rounds) playRound(tree, winners)
}

/** Creates a tournament on the exchange, because only such a tournament can be postponed. */
const newTournament = (world: World) => {
  const league = LEAGUES.find(({ sport }) => sport.name === 'tennis') as League
  // `treeOf` refuses a field that isn't a power of two. Four sides give two semi-finals and a
  // final.
  const competitors = league.competitors.slice(0, 4)
  // An hour ahead on the world's own clock, so that the tournament hasn't started when the contest
  // is created.
  const starts_at = world.clock.now() + 3_600_000
  return scheduleContest(world, { contest_type: 'tournament', league, competitors, starts_at })
}

/**
 * Each key is the first half of a test title, which ends in "refunds everything".
 */
const CASES: Record<string, Case> = {
  'a pick’em with only one player': { type: 'competition', happens: lock },
  'a pick’em whose games were all postponed': {
    type: 'competition',
    players: 3,
    // Everybody makes the same valid pick, so the refund can't be explained by missing picks.
    happens: (world, engagement, players) => {
      const [first] = competitionOf(engagement).selections
      for (const player of players) {
        makePick(world, engagement, player, { order_context_hash: first?.outcome.key ?? '' })
      }
      finishGames(world, engagement, 'postponed')
    },
  },
  'a pick’em in which nobody picked': {
    type: 'competition',
    players: 3,
    happens: (world, engagement) => finishGames(world, engagement, 'final'),
  },
  'a bracket contest with the brackets of only one player': {
    type: 'bracket',
    given: () => ({ max_brackets_per_player: 2 }),
    // The player has joined already and enters a second bracket here, which the limit of 2 allows.
    // Two brackets of one player still aren't a competition.
    happens: (world, engagement, [player = '']) => {
      enterBracket(world, engagement, player)
      lock(world, engagement)
    },
  },
  'a bracket contest in which nobody picked': {
    type: 'bracket',
    players: 3,
    happens: (_world, engagement) => playTournament(bracketContestOf(engagement)),
  },
  'a bracket contest whose tournament was postponed': {
    type: 'bracket',
    players: 3,
    // The shared test calls `given` before it creates the contest, so the tournament exists by the
    // time its id is looked up.
    given: world => ({ bracket_id: newTournament(world).contest_id }),
    happens: (world, engagement) => {
      const { tree, brackets } = bracketContestOf(engagement)
      // The first match belongs to the first round, so its sides are known before anything is
      // played.
      const [match] = tree.matches
      const picked = {
        round_event_id: match?.match_id ?? '',
        pick_side_id: match?.sides?.[0].id ?? '',
      }
      for (const bracket of brackets) savePicks(engagement, bracket, [picked])
      // Only the tournament itself is postponed. `isPostponed` accepts that without looking at the
      // matches.
      updateGame(world, tree.tournament.contest_id, { status: 'postponed' })
    },
  },
  'a calcutta with only one bidder': {
    type: 'calcutta',
    given: () => ({ entry_fee: 0 }),
    players: 3,
    // All three players join but just one bids, so this covers a lack of bidders, not of players.
    happens: (world, engagement, [player = '']) => {
      const auction = auctionOf(engagement)
      start(engagement, auction)
      bid(world, player, { item_id: auction.items[0]?.item_id ?? '', cents: 50_00 })
      lock(world, engagement)
    },
  },
  'a calcutta in which all sold sides lost': {
    type: 'calcutta',
    players: 2,
    happens: (world, engagement, players) => {
      const auction = auctionOf(engagement)
      start(engagement, auction)
      // The favourites win all matches, and these sides play them in the first round.
      players.forEach((player, index) => {
        // Player 0 bids on item 1 and player 1 on item 3. This relies on the items being listed
        // match by match with the favourite first.
        const { item_id = '' } = auction.items[index * 2 + 1] ?? {}
        bid(world, player, { item_id, cents: 50_00 })
      })
      // Lock before any match is played: once there is a winner, `startTimeOf` returns 0.
      lock(world, engagement)
      playTournament(auction)
    },
  },
  'a trivia contest that nobody answered': { type: 'poll', players: 3, happens: lock },
  'a trivia contest without a correct answer': {
    type: 'poll',
    players: 3,
    happens: (world, engagement, players) => {
      const [question] = campaignOf(engagement).questions
      // Any option other than the solution will do. If there were none, the check below would skip
      // the answers.
      const wrong = question?.options.find(({ option_id }) => option_id !== question.solution)
      for (const player_id of players) {
        if (question && wrong) {
          recordAnswer(world, engagement, question, { player_id, value: wrong.option_id })
        }
      }
    },
  },
  'a squares board with only one holder': {
    type: 'squares',
    happens: (world, engagement, [player = '']) => {
      // Thirty squares at 2_00 come to 60_00, which the 200_00 in a single purse can cover.
      const wanted = boardOf(engagement)
        .squares.slice(0, 30)
        .map(({ square_id }) => ({ square_v2_id: square_id, amount: 2_00 }))
      buy(world, engagement, player, { wanted })
      lock(world, engagement)
    },
  },
  'a flash market with the stakes of only one player': {
    type: 'flash',
    happens: (world, engagement, [player = '']) => {
      const [one, other] = marketOf(engagement).outcomes.map(({ outcome_id }) => outcome_id)
      // Staking on both outcomes gives the market a winning and a losing side, but both belong to
      // the same player.
      for (const outcome_id of [one, other]) {
        stakeOn(world, engagement, player, { outcome_id: outcome_id ?? '', cents: 30_00 })
      }
      resolve(world, engagement, one ?? '')
    },
  },
  'a flash market with stakes on the winner only': {
    type: 'flash',
    players: 2,
    happens: (world, engagement, players) => {
      // Both players back the outcome that wins, so there are no losing stakes to pay a profit
      // from.
      const outcome_id = marketOf(engagement).outcomes[0]?.outcome_id ?? ''
      for (const player of players) stakeOn(world, engagement, player, { outcome_id, cents: 30_00 })
      resolve(world, engagement, outcome_id)
    },
  },
}

const PURSES: Purse[] = ['cash', 'promo', 'practice']

function newPlayers(world: World, count: number) {
  return Array.from({ length: count }, () => {
    const { player_id } = createPlayer(world, { dob: '1990-05-17', vouched_status: 'verified' })
    for (const purse of PURSES) {
      // Each purse gets the same amount, and the balances are later compared purse by purse, so a
      // refund to the wrong purse fails the test.
      world.ledger.move('outside', purseOf(player_id, purse), 200_00, 'Gift')
    }
    return player_id
  })
}

test.each(Object.entries(CASES))('%s refunds everything', (_name, testCase) => {
  const { type, given, players: count = 1, happens } = testCase
  const world = createWorld()
  const players = newPlayers(world, count)
  // A function, because the balances are read twice: before the contest is created and after it is
  // cancelled.
  const money = () =>
    players.map(player => PURSES.map(purse => world.ledger.balance(purseOf(player, purse))))
  const before = money()
  // The pot is large enough for a fee, and the entries aren't paid for with cash. The refund must return the
  // full price to the balance that paid.
  const wanted = { buy_in: 60, promo_balance: true, ...given?.(world) }
  const [organiser = ''] = players
  // Players enter these two types by buying squares or staking, so they aren't passed as entrants.
  const joining = type === 'squares' || type === 'flash' ? [] : players
  const engagement = createContest(world, parseKind(type), {
    organiser,
    players: joining,
    given: wanted,
  })

  happens(world, engagement, players)
  if (engagement.status !== 'cancelled') grade(world, engagement)
  expect(engagement.status).toBe('cancelled')
  expect(money()).toEqual(before)
  world.clock.stop()
})

test('a player who joined but never picked gets no prize', () => {
  const world = createWorld()
  const players = newPlayers(world, 3)
  const [organiser = '', idler] = players
  const given = { buy_in: 10, payout_mode: 'podium' }
  const engagement = createContest(world, parseKind('competition'), { organiser, players, given })
  const [first] = competitionOf(engagement).selections
  // The idler is the second player, so the organiser is among those who pick.
  for (const player of players.filter(each => each !== idler)) {
    makePick(world, engagement, player, { order_context_hash: first?.outcome.key ?? '' })
  }
  finishGames(world, engagement, 'final')
  grade(world, engagement)
  // Three buy-ins of 10 make a pot of 30_00, which the two equal picks split. The idler has no
  // entry at all, not even one of zero.
  expect([...engagement.winnings.values()]).toEqual([15_00, 15_00])
  world.clock.stop()
})

// Half of the players win, rounded down: 7 players give 3 winners.
test.each([
  [2, 1],
  [3, 1],
  [4, 2],
  [7, 3],
])('a double-up contest of %i players pays %i of them', (count, winners) => {
  const world = createWorld()
  const players = newPlayers(world, count)
  const given = { buy_in: 10, payout_mode: 'double_up' }
  const [organiser = ''] = players
  const engagement = createContest(world, parseKind('competition'), { organiser, players, given })
  const [right, wrong] = competitionOf(engagement).selections.map(({ outcome }) => outcome.key)
  players.forEach((player, index) => {
    // With 7 players and 3 winners, players 0 to 2 pick the right side and players 3 to 6 the
    // wrong one.
    const order_context_hash = (index < winners ? right : wrong) ?? ''
    makePick(world, engagement, player, { order_context_hash })
  })
  // Takes every other selection, which relies on the two sides of a game being neighbours. The
  // away side wins 21 to 14, so the first selection has to be the away side.
  for (const { outcome } of competitionOf(engagement).selections.filter(
    (_, index) => index % 2 === 0,
  )) {
    const { contest_id } = outcome.pair.contest
    updateGame(world, contest_id, { status: 'final', away_score: 21, home_score: 14, settle: true })
  }
  grade(world, engagement)
  const prizes = [...engagement.winnings.values()].filter(cents => cents > 0)
  expect(prizes).toHaveLength(winners)
  // Double the buy-in is 20_00. The bound lets a prize fall short of that by up to 1_00.
  expect(Math.min(...prizes)).toBeGreaterThanOrEqual(19_00)
  world.clock.stop()
})
