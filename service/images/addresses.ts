const { EXPO_PUBLIC_PROXY_ORIGIN, PORT = 4000 } = process.env

/** Where the app reaches this service: pushes carry pictures too, and answer no call that tells. */
const ORIGIN = EXPO_PUBLIC_PROXY_ORIGIN || `http://localhost:${PORT}`

/** A team's crest. Its device follows the last word of the name: a lighthouse for the Beacons. */
export function crestAddress(team_id: string, name: string): string {
  const nickname = /[a-z]+$/i.exec(name)?.[0].toLowerCase() ?? ''
  return addressOf('crests', nickname ? `${team_id}-${nickname}` : team_id)
}

/** An invented face, the same for the same seed. An athlete wears the colours of the team. */
export function portraitAddress(seed: string, team_id?: string): string {
  return addressOf('portraits', team_id ? `${seed}-${team_id}` : seed)
}

export function leagueMarkAddress(mark: string): string {
  return addressOf('leagues', mark)
}

function addressOf(kind: string, name: string): string {
  return `${ORIGIN}/images/${kind}/${encodeURIComponent(name)}.svg`
}
