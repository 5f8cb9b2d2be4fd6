import { controlsOf, type TestPlayer } from '../controls'
import { gamesOf } from '../gamesOf'
import { PORT as FIRST_PORT } from '../sites'

/** The phones' own service, on the port after those of the browser tests. */
export const PORT = FIRST_PORT + 3
export const ORIGIN = `http://localhost:${PORT}`

const controls = controlsOf(ORIGIN)
export const { control, newPlayer, latestCode } = controls
export const { newGame, gameOnBoard, place, buy, bid } = gamesOf({ control, newPlayer })

/** What another player's app would write, or read when there is nothing to write. */
export const sendAs = (player: TestPlayer, path: string, body?: object) =>
  controls.sendAs(player, body ? 'POST' : 'GET', path, body)
