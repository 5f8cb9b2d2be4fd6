import { createPlayer } from '@quorvex/service/players'
import { Refusal, type World } from '@quorvex/service/world'
import type { ContestFields } from './core/contestFields'
import type { Engagement } from './core/engagement'
import { activate, cancel, grade, lock } from './core/stages'
import { createContest } from './core/staging'
import { contestsIn } from './core/state'
import { parseKind } from './kinds'

type TestContestOptions = {
  engagement_type: string
  /** By default a new player. */
  player_id?: string
  players: string[]
  status?: 'draft' | 'open' | 'locked'
  given: ContestFields
}

/** Creates a contest of any kind for a test, with defaults for what the test leaves out. */
export function openContest(world: World, wanted: TestContestOptions) {
  const { engagement_type, players, status, given } = wanted
  const organiser =
    wanted.player_id ??
    createPlayer(world, { first_name: 'Olive', last_name: 'Hostetler' }).player_id
  const engagement = createContest(world, parseKind(engagement_type), {
    organiser,
    players,
    status,
    given,
  })
  return describe(engagement)
}

const MOVES: Record<string, (world: World, engagement: Engagement) => unknown> = {
  open: activate,
  lock,
  cancel,
  settle: grade,
}

/** Moves a contest on for a test, without being its organiser. Some kinds of contests have moves of their own. */
export function moveContest(world: World, key: string, move: string, given: ContestFields) {
  const engagement = contestsIn(world).byKey.get(key)
  if (!engagement) throw new Refusal(404, 'There is no such contest.')
  const make = engagement.kind.moves?.[move] ?? MOVES[move]
  if (!make) throw new Refusal(400, `This contest knows no move “${move}”.`)
  return { ...describe(engagement), result: make(world, engagement, given) }
}

function describe({ engagement_key, engagement_id, organiser, status, code }: Engagement) {
  return { engagement_key, engagement_id, player_id: organiser, status, invite_code: code }
}
