import { Refusal } from '@quorvex/service/world'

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

export function uploadAddress(name: string): string {
  return `${ORIGIN}/images/${encodeURIComponent(name)}`
}

/**
 * The address of a picture that players want others to see. Only ours will do: any other host would
 * learn who looks at it, and when.
 */
export function ownPicture(address: string): string {
  const picture = URL.canParse(address) ? new URL(address).href : ''
  if (picture.startsWith(new URL(`${ORIGIN}/images/`).href)) return picture
  throw new Refusal(422, 'Upload the picture here. One from elsewhere can’t be shown.')
}

function addressOf(kind: string, name: string): string {
  return `${ORIGIN}/images/${kind}/${encodeURIComponent(name)}.svg`
}
