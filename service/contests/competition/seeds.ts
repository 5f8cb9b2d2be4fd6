/*
 * Fills a world with example contests that already have players and picks, and supplies the
 * default fields and selections of a new contest. completeDraft and hasPrices both get a game's
 * outcomes from winnersOf, which gives at most two per game. makePicks counts on that: it treats
 * the selections as consecutive pairs, one pair per market. Picks depend on a player's position in
 * the list and not on chance, so the order of the players decides who picks what.
 */
import { openGame, outcomesOn, quotesOf } from '@quorvex/service/exchange'
import { contestById } from '@quorvex/service/sports'
import type { World } from '@quorvex/service/world'
import type { ContestFields } from '../core/contestFields'
import type { Engagement, SeedOptions } from '../core/engagement'
import { invite } from '../core/invitations'
import { upcomingGames } from '../core/staging'
import { competitionOf } from './competition'
import { makePick } from './picks'
import { addSelections, type NewSelection } from './selections'

export function exampleFields(_world: World, given: ContestFields): ContestFields {
  return { buy_in: 10, starting_balance: given.scoring_mode === 'net' ? 100 : 0 }
}

/** Lets players pick the winner of the games in `contest_ids`, or of three new games. */
export function completeDraft(
  world: World,
  engagement: Engagement,
  { contest_ids }: ContestFields,
) {
  // An empty array still counts as a choice and adds nothing. New games are opened only if the
  // field isn't an array.
  const games = Array.isArray(contest_ids)
    ? contest_ids.map(String)
    : Array.from({ length: 3 }, () => openGame(world, {}).contest_id)
  const offered = games.flatMap(contest_id => winnersOf(world, contest_id))
  addSelections(world, engagement, offered)
}

function winnersOf(world: World, contest_id: string): NewSelection[] {
  const contest = contestById(world, contest_id)
  return outcomesOn(contest)
    .slice(0, 2)
    .map(({ order_context_hash, title }) => ({
      order_context_hash,
      title,
      subtitle: contest.title,
    }))
}

export function seed(world: World, { player_id, others, createContest }: SeedOptions) {
  // The slices below share this list, so contests overlap in their games. With few priced games a
  // slice gets shorter or empty, without an error.
  const games = upcomingGames(world)
    .map(({ contest_id }) => contest_id)
    .filter(contest_id => hasPrices(world, contest_id))
  // The organiser is taken out of the friends, so contests with the default organiser don't list
  // that player among the players. If there are no others, the current player organises.
  const [organiser = player_id, ...friends] = others
  const contest = (given: ContestFields, players: string[], run_by = organiser) => {
    const engagement = createContest({ organiser: run_by, players, given })
    players.forEach((player, index) => {
      makePicks(world, engagement, player, index)
    })
    return engagement
  }

  contest(
    {
      title: 'Tonight’s five',
      description: 'Call five winners. The best card takes it all.',
      contest_ids: games.slice(0, 8),
      required_picks: 5,
      buy_in: 10,
      max_players: 20,
    },
    friends.slice(0, 9),
  )
  contest(
    {
      title: 'Weekend bankroll',
      description: 'A hundred to stake as you like. Whoever makes the most of it wins.',
      contest_ids: games.slice(2, 10),
      scoring_mode: 'net',
      payout_mode: 'podium',
      buy_in: 25,
      starting_balance: 100,
    },
    [player_id, ...friends.slice(4, 12)],
  )
  contest(
    {
      title: 'Warm-up pick’em',
      description: 'For coins and for pride.',
      contest_ids: games.slice(0, 4),
      required_picks: 3,
      buy_in: 50,
      market_type: 'FREE',
      payout_mode: 'double_up',
    },
    friends.slice(0, 5),
  )
  const office = {
    title: 'Office pool',
    contest_ids: games.slice(4, 9),
    required_picks: 3,
    buy_in: 5,
    invite_only: true,
  }
  contest(office, [player_id, ...friends.slice(0, 3)], player_id)
  // Created without the helper above, so that nobody makes picks in the draft.
  const draft = { title: 'Sunday with the family', contest_ids: games.slice(3, 6), buy_in: 0 }
  createContest({ organiser: player_id, status: 'draft', given: draft })

  const dinner = { ...office, title: 'The losers buy dinner', buy_in: 20 }
  const message = 'You owe me a rematch.'
  // The current player isn't among this contest's players, which leaves the invitation open to be
  // answered.
  invite(world, contest(dinner, friends.slice(0, 4)), [player_id], message)
}

/** Creates a contest on yesterday's games, which is settled by the time that the service starts. */
export function seedPlayed(world: World, { player_id, others, createContest }: SeedOptions) {
  // Unlike in seed, games without prices aren't left out here.
  const games = upcomingGames(world).slice(0, 4)
  const players = [player_id, ...others.slice(0, 7)]
  const engagement = createContest({
    organiser: others[0] ?? player_id,
    players,
    given: {
      title: 'Early kickoffs',
      contest_ids: games.map(({ contest_id }) => contest_id),
      buy_in: 10,
      required_picks: 3,
      payout_mode: 'podium',
    },
  })
  players.forEach((player, index) => {
    makePicks(world, engagement, player, index)
  })
}

/** Makes picks for a player. They differ from player to player. */
function makePicks(world: World, engagement: Engagement, player_id: string, playerIndex: number) {
  const { selections, scoring, requiredPicks } = competitionOf(engagement)
  const markets = selections.length / 2
  // Zero required picks means three. The cap at the number of markets keeps the modulo below from
  // giving a player the same market twice.
  for (let pick = 0; pick < Math.min(requiredPicks || 3, markets); pick++) {
    // Each player starts one market later and wraps around: with 8 markets, the player at index 6
    // gets 6, 7, 0, 1 and 2 for five picks.
    const market = (pick + playerIndex) % markets
    // The remainder chooses the side of the pair. For index 1 it is 2, 0 and 3 for the first three
    // picks, which gives the first, first and second outcome.
    const { outcome } =
      selections[market * 2 + ((playerIndex * 7 + pick * 3) % 5 > 2 ? 1 : 0)] ?? {}
    if (!outcome) continue
    // Stakes run through 10, 15, 20 and 25, times 100. Three picks take at most 60 of the 100 that
    // the bankroll contest starts with.
    const stake = scoring === 'net' ? (10 + ((playerIndex + pick) % 4) * 5) * 100 : undefined
    makePick(world, engagement, player_id, { order_context_hash: outcome.key, stake })
  }
}

function hasPrices(world: World, contest_id: string): boolean {
  const winners = winnersOf(world, contest_id)
  const keys = winners.map(({ order_context_hash }) => order_context_hash)
  // The length check is needed because every() is true for an empty list. A price of 0 counts as
  // missing.
  return winners.length > 0 && quotesOf(world, keys).every(({ best_price }) => best_price)
}
