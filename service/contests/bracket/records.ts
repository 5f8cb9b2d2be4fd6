/*
 * Turns the state of a bracket contest into the records that clients receive. `detail` builds the
 * whole view for one viewer, and the smaller functions also serve the endpoints for a single
 * bracket. What others may see depends on the contest's status: picks that can still change aren't
 * given away. Amounts are kept in cents and divided by 100 on the way out.
 */
import { playerById } from '@quorvex/service/players'
import type { World } from '@quorvex/service/world'
import type { Engagement, VisibleStanding } from '../core/engagement'
import { feePreview } from '../core/money'
import { isHidden } from '../core/privacy'
import { visibleStandings } from '../core/standings'
import { treeRecord } from '../tournament/records'
import { losersOf } from '../tournament/winners'
import { ownBrackets } from './brackets'
import {
  type Bracket,
  type BracketContest,
  bracketContestOf,
  pointsOf,
  UPSET_MULTIPLIER,
} from './play'
import { pickDistribution, pickRecord, pointsFor } from './scores'

export function detail(world: World, engagement: Engagement, viewer?: string) {
  const play = bracketContestOf(engagement)
  const rows = visibleStandings(world, engagement)
  // Without a viewer there are no own brackets, so `my_entries` and `my_picks` are empty.
  const own = viewer === undefined ? [] : ownBrackets(engagement, viewer)
  const arePicksOpen = engagement.status === 'open'
  const { closes_at } = engagement
  return {
    ...treeRecord(play.tree, play.winners),
    scoring_rules: play.tree.rounds.map(round => ({
      round_number: round.number,
      win_points: pointsOf(round),
      underdog_bonus: round.number === 1,
      underdog_multiplier: round.number === 1 ? UPSET_MULTIPLIER : 1,
    })),
    standings: rows.map(row => standingRecord(world, engagement, row, viewer)),
    // Hidden while picks can be changed, because players could copy those of others.
    pick_distribution: arePicksOpen ? [] : pickDistribution(play),
    my_entries: own.map(bracket => bracketRecord(engagement, rows, bracket)),
    my_picks: Object.fromEntries(own.map(bracket => [bracket.entry_id, picksOf(play, bracket)])),
    eliminated_side_ids: losersOf(play.tree, play.winners),
    picks_open: arePicksOpen,
    picks_lock_at: closes_at === undefined ? undefined : world.clock.iso(closes_at),
    max_entries_per_player: play.maxPerPlayer,
    fee_preview: feePreview(world, engagement),
  }
}

/**
 * Goes through the tree instead of the map, so the picks come out in the order of the matches.
 * Matches without a pick are left out.
 */
export function picksOf(play: BracketContest, { picks }: Bracket) {
  return play.tree.matches.flatMap(match => {
    const side = picks.get(match.match_id)
    return side ? [pickRecord(play, match, side)] : []
  })
}

/**
 * The caller passes the standings in, so they are worked out once for several brackets.
 */
export function bracketRecord(engagement: Engagement, rows: VisibleStanding[], bracket: Bracket) {
  const { entry_id, name } = bracket
  // With a correct first-round pick worth 1 and an open second-round pick worth 2, the score is 1
  // and `possible_points` is 3.
  const { points, possible_points } = pointsFor(bracketContestOf(engagement), bracket)
  return {
    entry_id,
    entry_detail: { entry_name: name, possible_points },
    score: points,
    place: rows.find(row => row.entry_id === entry_id)?.place,
    winnings: (engagement.winnings.get(entry_id) ?? 0) / 100,
  }
}

/**
 * `entry_name` is the bracket's own name or the player's username. If the player is anonymous to the viewer,
 * it's an alias.
 */
function standingRecord(
  world: World,
  engagement: Engagement,
  row: VisibleStanding,
  viewer?: string,
) {
  const { entry_id, player_id, place } = row
  const play = bracketContestOf(engagement)
  const bracket = play.brackets.find(other => other.entry_id === entry_id)
  // The last match of the tree is the final, so the side picked there is the bracket's champion.
  const final = play.tree.matches.at(-1)
  const champion = final && bracket?.picks.get(final.match_id)
  // While entries are open, players see just their own champion. A request without a viewer sees
  // none, because no `player_id` equals undefined.
  const isShown = engagement.status !== 'open' || player_id === viewer
  return {
    entry_id,
    entry_name: isHidden(world, engagement, player_id, viewer)
      ? engagement.entries.get(player_id)?.alias
      : (bracket?.name ?? (playerById(world, player_id).username || undefined)),
    place,
    ...(bracket && pointsFor(play, bracket)),
    champion_side_id: isShown ? champion : undefined,
    winnings: (engagement.winnings.get(entry_id) ?? 0) / 100,
  }
}
