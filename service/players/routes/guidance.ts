import {
  asInput,
  choice,
  type Input,
  optionalNumber,
  optionalText,
  text,
} from '@quorvex/service/http'
import { Refusal, type World } from '@quorvex/service/world'
import type { FastifyInstance } from 'fastify'
import { type GuidancePatch, INTENTS, mergeGuidance, resetGuidance } from '../guidance'
import { optionalPlayer, signedIn } from '../sessions'
import { playersIn } from '../state'

/** Far more tips and facts than the app knows. */
const MOST_ENTRIES = 500

const LONGEST_MESSAGE = 4_000

/** The player's tips, and what the player tells us about the app. */
export function guidanceRoutes(app: FastifyInstance, world: World) {
  app.get('/v1/guidance/me', async request => ({ guidance: signedIn(world, request).guidance }))

  app.patch('/v1/guidance/me', async request => {
    const { guidance } = signedIn(world, request)
    mergeGuidance(guidance, patchIn(asInput(request.body)))
    return { guidance }
  })

  app.post('/v1/guidance/me/graduate', async request => {
    const { guidance } = signedIn(world, request)
    guidance.graduatedAt ??= world.clock.iso()
    return { guidance }
  })

  app.post('/v1/guidance/me/reset', async request => {
    const player = signedIn(world, request)
    player.guidance = resetGuidance(player.guidance)
    return { guidance: player.guidance }
  })

  app.post('/v2/feedback', async request => {
    const player = optionalPlayer(world, request)
    const { message, screen, ...details } = asInput(request.body)
    const feedback = {
      feedback_id: world.newId(),
      player_id: player?.player_id ?? null,
      message: text({ message }, 'message', LONGEST_MESSAGE),
      screen: optionalText({ screen }, 'screen') ?? '/',
      details,
      create_datetime: world.clock.iso(),
    }
    playersIn(world).feedback.push(feedback)
    return { feedback_id: feedback.feedback_id }
  })
}

function patchIn(body: Input): GuidancePatch {
  return {
    items: entries(body, 'items', tip => ({
      seen: optionalNumber(asInput(tip), 'seen'),
      version: optionalNumber(asInput(tip), 'version'),
      dismissedAt: optionalText(asInput(tip), 'dismissedAt', 50),
    })),
    evidence: entries(body, 'evidence', time => text({ time }, 'time', 50)),
    intent: body.intent === undefined ? undefined : choice(body, 'intent', INTENTS),
  }
}

function entries<Value>(body: Input, key: string, read: (value: unknown) => Value) {
  const found = Object.entries(asInput(body[key] ?? {}))
  if (found.length > MOST_ENTRIES) throw new Refusal(400, `"${key}" has too many entries`)
  return Object.fromEntries(found.map(([name, value]) => [name, read(value)]))
}
