/*
 * Gives players two endpoints: one shows a question and starts its countdown, the other records an
 * answer. Both take the player from the request and search only contests visible to that player.
 * An answer is accepted without a serve first, but then earns no speed bonus.
 */
import { ExactText, fields, Id, Optional, type Routes } from '@quorvex/service/http'
import { requirePlayer } from '@quorvex/service/players'
import type { World } from '@quorvex/service/world'
import { questionById, recordAnswer, serve } from './campaign'
import { gradeOnceAnswered } from './results'

const ONE_QUESTION = fields({ question_id: Id })
const ANSWER = fields({
  question_id: Id,
  poll_question_option_id: Optional(Id),
  input_value: Optional(ExactText(200)),
})

export function routes(app: Routes, world: World) {
  const polls = '/v2/polls'

  app.post(`${polls}/question/serve`, { schema: { body: ONE_QUESTION } }, async request => {
    const { player_id } = requirePlayer(world, request)
    const { engagement, question } = questionById(world, request.body.question_id, player_id)
    return { seconds_remaining: serve(world, engagement, question, player_id) }
  })

  app.post(`${polls}/answer`, { schema: { body: ANSWER } }, async request => {
    const { player_id } = requirePlayer(world, request)
    const { question_id, poll_question_option_id, input_value = '' } = request.body
    const { engagement, question } = questionById(world, question_id, player_id)
    // An option id takes precedence over typed text. If neither is sent, the value is empty and
    // checkAnswer refuses it.
    const value = poll_question_option_id ?? input_value
    recordAnswer(world, engagement, question, { player_id, value })
    // Has to come after the answer is recorded, as that answer may be the last one a locked
    // contest was waiting for.
    gradeOnceAnswered(world, engagement)
    return {}
  })
}
