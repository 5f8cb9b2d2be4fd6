/*
 * Posts a player's feedback to the auth service, with the `Feedback` object itself as the body.
 */
import { serverMessage } from '../transport/errorHandlers'
import { service } from '../transport/service'

const auth = service('AUTH_SVC_API')

/** A player's feedback, with the screen and the build that it is about. */
export type Feedback = {
  message: string
  screen: string
  route_params?: Record<string, unknown>
  screenshot_url?: string
  screenshot?: { public_id: string; width: number; height: number; bytes: number }
  platform: string
  os_version: string
  app_version?: string
  runtime_version?: string
  update_id?: string
  context?: { route: string; embedded: boolean }
}

/**
 * Adds nothing to the object: the caller has to fill in the screen, platform and version fields.
 */
export function submitFeedback(feedback: Feedback) {
  return auth.post('/v2/feedback', feedback).catch(serverMessage('Unable to send feedback'))
}
