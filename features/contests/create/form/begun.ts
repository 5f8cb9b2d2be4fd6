import type { ContestType } from '@quorvex/api'
import type { GameStatus } from '../../useGameStatuses'
import { groupByGame } from '../selections/contracts'
import { BASES, type ContestFields, selectionsOf } from './fields'

/** A game or tournament that the contest is played on. */
export type ChosenContest = { id: string; type: ContestType; title: string; start: number }

export function gamesOf(fields: ContestFields): ChosenContest[] {
  const { game } = fields.extras
  if (fields.type && BASES[fields.type].playedOn === 'game') {
    return game ? [{ id: game.event_id, type: 'team', title: game.title, start: game.kickoff }] : []
  }
  return groupByGame(selectionsOf(fields)).map(({ contest_id, title, drafts }) => ({
    id: contest_id,
    type: drafts[0]?.contest_type ?? 'team',
    title,
    start: Date.parse(drafts[0]?.scheduled_datetime ?? ''),
  }))
}

/** Those that have begun, by the clock or before their time, or will before the contest is open. */
export function begunAmong(
  games: ChosenContest[],
  statuses: ReadonlyMap<string, GameStatus>,
  earliest: number,
): ChosenContest[] {
  return games.filter(({ id, type, start }) => {
    const { live = false, closed = false } = statuses.get(`${type}:${id}`) ?? {}
    return start <= earliest || live || closed
  })
}
