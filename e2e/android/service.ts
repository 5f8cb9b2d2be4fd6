import { controlsOf, type TestPlayer } from '../controls'
import { gamesOf } from '../gamesOf'
import { PORT as FIRST_PORT } from '../sites'

/** The phones' own service, on the port after those of the browser tests. */
export const PORT = FIRST_PORT + 3
export const ORIGIN = `http://localhost:${PORT}`

export const { control, newPlayer, latestCode } = controlsOf(ORIGIN)
export const { newGame, gameOnBoard, place, buy, bid } = gamesOf({ control, newPlayer })

/** What another player's app would write, or read when there is nothing to write. */
export async function sendAs({ access_token, player_id }: TestPlayer, path: string, body?: object) {
  const answer = await fetch(ORIGIN + path, {
    method: body ? 'POST' : 'GET',
    headers: {
      ...(body && { 'content-type': 'application/json' }),
      authorization: `Bearer ${access_token}`,
      'x-api-key': 'test',
      distinctid: player_id,
      sessionid: player_id,
    },
    body: JSON.stringify(body),
  })
  if (!answer.ok) throw new Error(await answer.text())
  // Of many writes nobody reads the answer, and it may be empty.
  return JSON.parse((await answer.text()) || '{}')
}
