/*
 * Describes sample players as data, and turns one into a signed-in session. The requests run
 * strictly in turn, because the wallet needs the id of the new player, whose tokens then
 * authenticate the app.
 */
import { APIOverrides, type TokenBundle } from '@quorvex/api'
import { PROXY_ORIGIN } from '@quorvex/settings'

type Kind = { cash?: number; wallet?: { pin: string; methods: string[] } }

/** Whom the wallet's screens can be looked at with. */
export const PLAYERS: Record<string, Kind> = {
  'New player': {},
  'Player whose bank keeps its number': {
    cash: 200,
    wallet: { pin: '2468', methods: ['unnumbered bank'] },
  },
  'Player with a wallet': { cash: 200, wallet: { pin: '2468', methods: ['bank', 'card'] } },
}

/** Makes such a player in the local service, and signs in. */
export async function enterAs({ cash, wallet }: Kind) {
  const player = await control<TokenBundle>('players', { cash })
  // If this fails, the error leaves the function before the sign-in.
  if (wallet) await control('payments', { player_id: player.player_id, ...wallet })
  await APIOverrides.authenticateApp(player, { cache: true })
}

async function control<Answer>(name: string, body: object): Promise<Answer> {
  const response = await fetch(`${PROXY_ORIGIN}/control/${name}`, {
    method: 'POST',
    headers: { 'content-type': 'application/json' },
    body: JSON.stringify(body),
  })
  // `fetch` doesn't reject on an error status.
  if (!response.ok) throw new Error(await response.text())
  return response.json()
}
