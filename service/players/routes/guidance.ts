/*
 * Reads and changes the guidance object on the player's record, and collects feedback in the
 * world's player state. The guidance calls need a signed-in player and answer with the whole
 * guidance, while feedback is also accepted without one.
 */
import {
  Anything,
  fields,
  Numeric,
  OneOf,
  Optional,
  RecordOf,
  type Routes,
  Text,
} from '@quorvex/service/http'
import type { World } from '@quorvex/service/world'
import { INTENTS, mergeGuidance, resetGuidance } from '../guidance'
import { optionalPlayer, requirePlayer } from '../signIn/sessions'
import { playersIn } from '../state'

const TIP = fields({
  seen: Optional(Numeric),
  version: Optional(Numeric),
  dismissedAt: Optional(Text(50)),
})
const PATCH = fields({
  items: Optional(RecordOf(TIP)),
  evidence: Optional(RecordOf(Text(50))),
  intent: Optional(OneOf(...INTENTS)),
})
const FEEDBACK = fields({
  message: Text(4_000),
  screen: Optional(Text()),
  route_params: Optional(Anything),
  screenshot_url: Optional(Text()),
  screenshot: Optional(Anything),
  platform: Optional(Text()),
  os_version: Optional(Text()),
  app_version: Optional(Text()),
  runtime_version: Optional(Text()),
  update_id: Optional(Text()),
  context: Optional(Anything),
})

/** Registers the endpoints for the player's tips, and for feedback about the app. */
export function guidanceRoutes(app: Routes, world: World) {
  app.get('/v1/guidance/me', async request => ({
    guidance: requirePlayer(world, request).guidance,
  }))

  app.patch('/v1/guidance/me', { schema: { body: PATCH } }, async request => {
    const { guidance } = requirePlayer(world, request)
    const { items = {}, evidence = {}, intent } = request.body
    // The result isn't used, so the merge has to happen in place: the object returned below is the
    // one that the player's record holds.
    mergeGuidance(guidance, { items, evidence, intent })
    return { guidance }
  })

  app.post('/v1/guidance/me/graduate', async request => {
    const { guidance } = requirePlayer(world, request)
    // Sets the time only if there is none yet, so repeating the call keeps the first one.
    guidance.graduatedAt ??= world.clock.iso()
    return { guidance }
  })

  app.post('/v1/guidance/me/reset', async request => {
    const player = requirePlayer(world, request)
    // The result must be assigned to the player. Destructuring guidance, as the handlers above do,
    // would leave the old object on the record.
    player.guidance = resetGuidance(player.guidance)
    return { guidance: player.guidance }
  })

  app.post('/v2/feedback', { schema: { body: FEEDBACK } }, async request => {
    const player = optionalPlayer(world, request)
    // Whatever isn't the message or the screen is gathered in details, so a new optional field in
    // FEEDBACK gets there without a change here.
    const { message, screen = '/', ...details } = request.body
    const feedback = {
      feedback_id: world.newId(),
      player_id: player?.player_id ?? null,
      message,
      screen,
      details,
      create_datetime: world.clock.iso(),
    }
    playersIn(world).feedback.push(feedback)
    return { feedback_id: feedback.feedback_id }
  })
}
