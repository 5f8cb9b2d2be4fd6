import { moveContest, openContest } from '@quorvex/service/contests'
import {
  Anything,
  fields,
  Id,
  List,
  OneOf,
  Optional,
  RecordOf,
  type Routes,
  Text,
  validatorFor,
} from '@quorvex/service/http'
import type { World } from '@quorvex/service/world'

/** The fields that all types of contests share. The others are those of the type's own create request. */
const readContest = validatorFor(
  fields({
    engagement_type: Text(50),
    player_id: Optional(Id),
    players: Optional(List(Id)),
    status: Optional(OneOf('draft', 'open', 'locked')),
  }),
)
const readMove = validatorFor(fields({ move: Text(50) }))
const ONE_CONTEST = fields({ key: Id })
const ALL = RecordOf(Anything)

/** Lets tests open contests of any type and move them to any state. */
export function contestRoutes(app: Routes, world: World) {
  app.post('/contests', { schema: { body: ALL } }, async ({ body }) => {
    const { players = [], ...wanted } = readContest(body)
    return openContest(world, { ...wanted, players, given: body })
  })

  /**
   * `move` is "open", "lock", "settle" or "cancel", or one that only some types of contests have:
   * "play_round" and "score" if it is about a tournament, "start" and "close" for an auction,
   * "open_question", "close_question" and "resolve_question" with a `prompt` for trivia, "resolve" with an
   * `outcome` and "void" with a `reason` for a flash market.
   */
  app.post('/contests/:key', { schema: { params: ONE_CONTEST, body: ALL } }, async request => {
    const { params, body } = request
    return moveContest(world, params.key, readMove(body).move, body)
  })
}
