import { readJson } from '@quorvex/api'
import type { GamePush, SocketMessage } from './pushes'

/** How the service begins the push of a whole game. */
const GAME = /^\{"type":"(V2_CONTEST_UPDATE)","contest_id":"(\w+)","contest_type":"(\w+)",/

/** The long record of a game is read once, and only when someone looks at it. */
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
