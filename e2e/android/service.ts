import { controlsOf, type TestPlayer } from '../controls'
import { gamesOf } from '../gamesOf'
import { PORT as FIRST_PORT } from '../sites'

/** The Android tests have a local service of their own, on the port after those of the browser tests. */
export const PORT = FIRST_PORT + 3
export const ORIGIN = `http://localhost:${PORT}`

const controls = controlsOf(ORIGIN)
export const { control, newPlayer, latestCode } = controls
export const { newGame, gameOnBoard, place, buy, bid } = gamesOf({ control, newPlayer })

/** Sends a request as another player's app would: a POST with the body, or a GET without one. */
export const sendAs = (player: TestPlayer, path: string, body?: object) =>
  controls.sendAs(player, body ? 'POST' : 'GET', path, body)
