/*
 * Checks, for each kind of contest in `CASES`, that a player whose entry is accepted can also use
 * it. The test sets up a world and a contest per seed, then repeatedly lets time pass, sometimes
 * disturbs the contest, and sends in a new player. `enter` may be refused, but `play` runs outside
 * `isAccepted`, so a refusal or a failed expectation there fails the test. The choices made in the
 * cases come from the seeded `random`, so a failing seed can be tried again.
 */
import { openGame, placeOrder, updateGame } from '@quorvex/service/exchange'
import { createPlayer } from '@quorvex/service/players'
import { type Contest, contestById, LEAGUES, scheduleContest } from '@quorvex/service/sports'
import { createWorld, purseOf, Refusal, seededInteger, type World } from '@quorvex/service/world'
import { enterBracket, savePicks } from './bracket/brackets'
import { bracketContestOf } from './bracket/play'
import { auctionOf, bid, start } from './calcutta/auction'
import { competitionOf } from './competition/competition'
import { makePick } from './competition/picks'
import type { ContestFields } from './core/contestFields'
import type { Engagement } from './core/engagement'
import { join } from './core/entries'
import { createContest } from './core/staging'
import { marketOf, resolve, stakeOn } from './flash/market'
import { parseKind } from './kinds'
import { campaignOf, recordAnswer } from './poll/campaign'
import { type Random, randomItem } from './randomPlay'
import { buy } from './squares/auction'
import { boardOf } from './squares/board'

type Move = (world: World, engagement: Engagement, random: Random) => void

type Case = {
  type: string
  given: (world: World, random: Random) => ContestFields
  /** Pays for an entry. May be refused. */
  enter: (world: World, engagement: Engagement, player: string) => void
  /** Plays everything that the entry gives a right to. Throws if that isn't possible. */
  play: (world: World, engagement: Engagement, player: string) => void
  /** Changes something about the contest, besides the passing of time. */
  disturb: Move
}

const MINUTE = 60_000

/**
 * The start is drawn independently of the games' own starts, so a contest may be due before or
 * after they begin. Adding 1 keeps it at least a minute ahead.
 */
const randomStart = (world: World, random: Random) =>
  world.clock.iso(world.clock.now() + (1 + random(600)) * MINUTE)

const games = (world: World, random: Random) =>
  Array.from({ length: 1 + random(6) }, () => {
    const starts_in_minutes = 5 + random(60) * 10
    return openGame(world, { starts_in_minutes }).contest_id
  })

/** Starts, ends or postpones a random game, regardless of its schedule. */
const changeRandomGame = (world: World, contests: Contest[], random: Random) => {
  // Finished and postponed games are left alone, so a game doesn't come back once it has left
  // these two states.
  const open = contests.filter(({ status }) => status === 'scheduled' || status === 'live')
  if (open.length === 0) return
  const { contest_id } = randomItem(open, random)
  // 'live' is listed twice to make it as likely as the other two together.
  updateGame(world, contest_id, {
    status: randomItem(['live', 'live', 'final', 'postponed'], random),
  })
}

const moveSelection: Move = (world, engagement, random) =>
  changeRandomGame(
    world,
    competitionOf(engagement).selections.map(({ outcome }) => outcome.pair.contest),
    random,
  )

/** Creates a tournament with four players and its first two matches. */
function tournament(world: World, random: Random): string {
  const league = LEAGUES.find(({ sport }) => sport.name === 'tennis')
  if (!league) throw new Error('No league plays tennis')
  const competitors = league.competitors.slice(0, 4)
  const starts_at = world.clock.now() + (5 + random(600)) * MINUTE
  const details = { league, starts_at }
  const parent = scheduleContest(world, { ...details, contest_type: 'tournament', competitors })
  // The slices pair the first competitor with the second, and the third with the fourth. No
  // contest is created for the final.
  for (const index of [0, 2]) {
    const pair = competitors.slice(index, index + 2)
    scheduleContest(world, { ...details, contest_type: 'match', competitors: pair, parent })
  }
  return parent.contest_id
}

const moveMatch =
  (tournament_id: string): Move =>
  (world, _engagement, random) => {
    // This relies on contest IDs being consecutive numbers, and on `tournament` scheduling both
    // matches right after their parent. For a tournament 40, the result is 41 or 42. Creating
    // another contest in between would make this pick the wrong one.
    const next = String(Number(tournament_id) + 1 + random(2))
    changeRandomGame(world, [contestById(world, tournament_id), contestById(world, next)], random)
  }

/**
 * Checks the status as well as the time, because `changeRandomGame` can make a tournament live
 * before its scheduled start.
 */
function expectNotBegun(world: World, tournament_id: string) {
  const { status, starts_at } = contestById(world, tournament_id)
  expect([status, starts_at > world.clock.now()]).toEqual(['scheduled', true])
}

const CASES: Record<string, Case> = {
  'pick’em': {
    type: 'competition',
    given: (world, random) => ({
      contest_ids: games(world, random),
      required_picks: random(6),
      buy_in: 20,
      scheduled_datetime: randomStart(world, random),
    }),
    enter: (world, engagement, player) => join(world, engagement, player, {}),
    play: (world, engagement, player) => {
      // The entry has to allow as many picks as are required, and at least one if none is. With 3
      // required and 4 markets, one of which has started, the loop makes its 3 picks and returns.
      const { selections, requiredPicks } = competitionOf(engagement)
      let picks = 0
      // The list has both sides of each market, and only one of them can be picked.
      for (const { outcome } of selections.filter((_side, index) => index % 2 === 0)) {
        if (picks === Math.max(1, requiredPicks)) return
        // Errors are swallowed because a started game does no harm as long as enough others
        // remain. The count after the loop decides.
        try {
          makePick(world, engagement, player, { order_context_hash: outcome.key })
          picks++
        } catch {
          // This game has started already.
        }
      }
      expect(picks).toBeGreaterThanOrEqual(Math.max(1, requiredPicks))
    },
    disturb: moveSelection,
  },
  wager: {
    type: 'competition',
    given: (world, random) => ({
      contest_ids: games(world, random),
      scoring_mode: 'net',
      starting_balance: 100,
      buy_in: 20,
      scheduled_datetime: randomStart(world, random),
    }),
    enter: (world, engagement, player) => join(world, engagement, player, {}),
    play: (world, engagement, player) => {
      const { selections } = competitionOf(engagement)
      const open = selections.find(({ outcome }) =>
        ['scheduled', 'live'].includes(outcome.pair.contest.status),
      )
      const { pair, key = '' } = open?.outcome ?? {}
      // This is the other side of the same market. A second player orders it first, so that an
      // opposing order has been placed by the time the entrant picks.
      const order_context_hash = pair?.outcomes.find(other => other.key !== key)?.key ?? ''
      placeOrder(world, newPlayer(world), { order_context_hash, price: 0.5, amount: 20 })
      makePick(world, engagement, player, { order_context_hash: key, stake: 10_00 })
    },
    disturb: moveSelection,
  },
  squares: {
    type: 'squares',
    given: (world, random) => ({
      event_id: games(world, random)[0],
      square_price: 1,
      auction_closes_at: randomStart(world, random),
    }),
    enter: (world, engagement, player) => {
      const free = boardOf(engagement).squares.find(({ holding }) => !holding)
      const wanted = [{ square_v2_id: free?.square_id ?? '', amount: 1_00 }]
      buy(world, engagement, player, { wanted })
    },
    play: (world, engagement) => {
      // A square needs no further action once it is bought, so this only checks that the game
      // wasn't over or long under way. Before the start the difference is negative and passes. 9
      // minutes after the start still passes, but 10 doesn't.
      const { status, starts_at } = boardOf(engagement).contest
      expect(['scheduled', 'live']).toContain(status)
      // Squares can still be bought shortly after the game has started.
      expect(world.clock.now() - starts_at).toBeLessThan(10 * MINUTE)
    },
    disturb: (world, engagement, random) =>
      changeRandomGame(world, [boardOf(engagement).contest], random),
  },
  bracket: {
    type: 'bracket',
    given: (world, random) => ({
      bracket_id: tournament(world, random),
      buy_in: 20,
      scheduled_datetime: randomStart(world, random),
    }),
    enter: (world, engagement, player) => enterBracket(world, engagement, player),
    play: (world, engagement, player) => {
      const { brackets, tree } = bracketContestOf(engagement)
      expectNotBegun(world, tree.tournament.contest_id)
      const own = brackets.find(({ player_id }) => player_id === player)
      // The picks have to agree with each other: the champion wins matches 0 and 2, and the other
      // player wins match 1 and loses the last one.
      const [champion] = tree.matches[0]?.sides ?? []
      const [, other] = tree.matches[1]?.sides ?? []
      const picked = [champion, other, champion].map((side, index) => ({
        round_event_id: tree.matches[index]?.match_id ?? '',
        pick_side_id: side?.id ?? '',
      }))
      if (own) savePicks(engagement, own, picked)
      expect(own?.picks.size).toBe(tree.matches.length)
    },
    disturb: (world, engagement, random) =>
      moveMatch(bracketContestOf(engagement).tree.tournament.contest_id)(world, engagement, random),
  },
  calcutta: {
    type: 'calcutta',
    given: (world, random) => ({
      calcutta_template_id: tournament(world, random),
      entry_fee: 5,
      scheduled_datetime: randomStart(world, random),
    }),
    enter: (world, engagement, player) => join(world, engagement, player, { escrow_amount: 20_00 }),
    play: (world, engagement, player) => {
      const auction = auctionOf(engagement)
      expectNotBegun(world, auction.tree.tournament.contest_id)
      // The first entrant to get here starts the auction, and later ones find it started.
      if (auction.state === 'waiting') start(engagement, auction)
      const bidOn = ({ highest }: (typeof auction.items)[number]) => highest?.cents ?? 0
      // The list is copied because `sort` would reorder the auction's own items. Taking the
      // cheapest keeps bids low: even if all twelve entrants raised the same item by 1_00 each,
      // the last would bid 12_00, within the escrow of 20_00.
      const [cheapest] = [...auction.items].sort((one, other) => bidOn(one) - bidOn(other))
      if (!cheapest) throw new Error('There is nothing to bid on')
      bid(world, player, { item_id: cheapest.item_id, cents: bidOn(cheapest) + 1_00 })
    },
    disturb: (world, engagement, random) =>
      moveMatch(auctionOf(engagement).tree.tournament.contest_id)(world, engagement, random),
  },
  trivia: {
    type: 'poll',
    given: (world, random) => ({
      buy_in: 5,
      questions: Array.from({ length: 1 + random(3) }, (_, index) => ({
        prompt: `Question ${index}`,
        input_type: 'number',
        answer: '7',
        status: randomItem(['open', 'draft'], random),
      })),
      scheduled_datetime: randomStart(world, random),
    }),
    enter: (world, engagement, player) => join(world, engagement, player, {}),
    play: (world, engagement, player) => {
      const { questions } = campaignOf(engagement)
      // A draft counts as playable because it can still be opened, which the next line does
      // directly.
      const next = questions.find(({ status }) => status !== 'closed')
      if (next?.status === 'draft') next.status = 'open'
      expect(next).toBeDefined()
      if (next) recordAnswer(world, engagement, next, { player_id: player, value: '7' })
    },
    disturb: (world, engagement, random) => {
      const { prompt } = randomItem(campaignOf(engagement).questions, random)
      const name = randomItem(['close_question', 'resolve_question', 'open_question'], random)
      const question = campaignOf(engagement).questions.find(each => each.prompt === prompt)
      // Closed questions stay closed, even when 'open_question' is drawn.
      if (question?.status !== 'closed') {
        engagement.kind.moves?.[name]?.(world, engagement, { prompt })
      }
    },
  },
  flash: {
    type: 'flash',
    given: (world, random) => ({ scheduled_datetime: randomStart(world, random) }),
    enter: (world, engagement, player) => {
      const [{ outcome_id } = { outcome_id: '' }] = marketOf(engagement).outcomes
      stakeOn(world, engagement, player, { outcome_id, cents: 5_00 })
    },
    // The stake made on entering is all there is to play, so it's enough that the market has no
    // winner yet.
    play: (_world, engagement) => expect(marketOf(engagement).winner).toBeUndefined(),
    disturb: (world, engagement, random) => {
      // This ends the market, so later entries to it have to be refused. A second attempt is
      // refused by `resolve` itself, which `isAccepted` tolerates.
      resolve(world, engagement, randomItem(marketOf(engagement).outcomes, random).outcome_id)
    },
  },
}

function newPlayer(world: World): string {
  const { player_id } = createPlayer(world, { dob: '1990-05-17', vouched_status: 'verified' })
  // Both purses are filled, whichever one a contest charges. 100_00 is well above what calcutta
  // takes, a fee of 5 and an escrow of 20_00.
  for (const purse of ['cash', 'practice'] as const) {
    world.ledger.move('outside', purseOf(player_id, purse), 100_00, 'Deposit')
  }
  return player_id
}

/** Returns whether the action succeeded, or false if the service refused it. */
function isAccepted(action: () => unknown): boolean {
  try {
    action()
    return true
  } catch (error) {
    // Failed expectations and unexpected errors are passed on, so that they don't count as
    // refusals.
    if (error instanceof Refusal) return false
    throw error
  }
}

test.each(Object.keys(CASES))('a player who can enter a %s contest can play all of it', name => {
  const { type, given, enter, play, disturb } = CASES[name] as Case
  let entered = 0
  let refused = 0
  for (let seed = 1; seed <= 60; seed++) {
    const random = seededInteger(seed)
    const world = createWorld()
    const options = { organiser: newPlayer(world), given: given(world, random) }
    let engagement: Engagement | undefined
    isAccepted(() => {
      engagement = createContest(world, parseKind(type), options)
    })
    // If the service refuses the contest itself, `engagement` stays undefined and the seed adds to
    // neither count. With 60 seeds of 12 steps, there are at most 720 attempts to enter.
    for (let step = 0; engagement && step < 12; step++) {
      const contest = engagement
      world.clock.advance(random(90) * MINUTE)
      if (random(3) === 0) isAccepted(() => disturb(world, contest, random))
      const player = newPlayer(world)
      if (isAccepted(() => enter(world, contest, player))) {
        play(world, contest, player)
        entered++
      } else refused++
    }
    // The ledger has to balance after refused actions too, not just after successful ones.
    expect(world.ledger.audit().balanced).toBe(true)
    world.clock.stop()
  }
  // Both have to happen often, or the test proves nothing.
  expect([entered > 30, refused > 30]).toEqual([true, true])
})
