import { moveContest, openContest } from '@quorvex/service/contests'
import {
  Anything,
  Entries,
  fields,
  Id,
  List,
  Optional,
  type Routes,
  readerOf,
  Text,
  Word,
} from '@quorvex/service/http'
import type { World } from '@quorvex/service/world'

/** Beside these a kind takes what its create call takes. */
const readContest = readerOf(
  fields({
    engagement_type: Text(50),
    player_id: Optional(Id),
    players: Optional(List(Id)),
    status: Optional(Word('draft', 'open', 'locked')),
  }),
)
const readMove = readerOf(fields({ move: Text(50) }))
const ONE_CONTEST = fields({ key: Id })
const ALL = Entries(Anything)

/** Contests of any kind and in any state. */
export function contestRoutes(app: Routes, world: World) {
  app.post('/contests', { schema: { body: ALL } }, async ({ body }) => {
    const { players = [], ...wanted } = readContest(body)
    return openContest(world, { ...wanted, players, given: body })
  })

  /**
   * `move` is "open", "lock", "settle" or "cancel", or one that only the kind knows: "play_round" and
   * "score" where a tournament is played, "start" and "close" for an auction, "open_question",
   * "close_question" and "resolve_question" with a `prompt` for trivia, "resolve" with an `outcome`
   * and "void" with a `reason` for a flash market.
   */
  app.post('/contests/:key', { schema: { params: ONE_CONTEST, body: ALL } }, async request => {
    const { params, body } = request
    return moveContest(world, params.key, readMove(body).move, body)
  })
}
