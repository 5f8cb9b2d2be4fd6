/*
 * Makes random trades for the crowd's players, each on an outcome of a contested pair in one of
 * the given games.
 */
import type { Contest } from '@quorvex/service/sports'
import { pick, type Random, type World } from '@quorvex/service/world'
import { contestedPairs } from './contested'
import { trade } from './trade'

/** The other seeded players, who trade beside the main one. `random` decides their trades. */
export type Crowd = { player_ids: string[]; random: Random }

export function tradeAsCrowd(world: World, crowd: Crowd, games: Contest[], trades: number) {
  const { player_ids, random } = crowd
  for (let index = 0; index < trades; index++) {
    const player_id = pick(random, player_ids)
    const game = pick(random, games)
    // A game without contested pairs yields no outcome. That turn then passes without a trade, so
    // `trades` is a maximum.
    const outcome = game && pick(random, pick(random, contestedPairs(world, game))?.outcomes ?? [])
    if (player_id && outcome) trade(world, { player_id, random }, outcome)
  }
}
