import { readJson } from '@quorvex/api'
import type { GamePush, SocketMessage } from './pushes'

/** How the service begins the push of a whole contest. */
const CONTEST = /^\{"type":"(V2_CONTEST_UPDATE)","contest_id":"(\w+)","contest_type":"(\w+)",/

/**
 * Of a contest whose prices race only the latest push is ever looked at: its long record is read when
 * someone does.
 */
export function readMessage(text: string): SocketMessage {
  const [, type, contest_id, contest_type] = CONTEST.exec(text) ?? []
  if (!type) return readJson(text) as SocketMessage
  return {
    type,
    contest_id,
    contest_type,
    get contest() {
      return (readJson(text) as GamePush).contest
    },
  }
}
