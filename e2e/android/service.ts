import { controlsOf } from '../controls'

/** The phones' own service, on the port after those of the browser tests. */
export const PORT = Number(process.env.TEST_PORT ?? 4180) + 3
export const ORIGIN = `http://localhost:${PORT}`

export const { control, newPlayer, latestCode } = controlsOf(ORIGIN)
