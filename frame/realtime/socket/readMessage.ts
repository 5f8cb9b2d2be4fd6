import { readJson } from '@quorvex/api'
import type { GamePush, SocketMessage } from './pushes'

/** The beginning of a message that contains a whole game. */
const GAME = /^\{"type":"(V2_CONTEST_UPDATE)","contest_id":"(\w+)","contest_type":"(\w+)",/

/** Parses a message. A whole game is long, so it is only parsed when a listener reads `contest`. */
export function readMessage(text: string): SocketMessage {
  const [, type, contest_id, contest_type] = GAME.exec(text) ?? []
  if (!type) return readJson(text) as SocketMessage
  let push: GamePush | undefined
  return {
    type,
    contest_id,
    contest_type,
    get contest() {
      push ??= readJson(text) as GamePush
      return push.contest
    },
  }
}
