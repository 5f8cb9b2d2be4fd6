import { Refusal } from '@quorvex/service/world'

const { EXPO_PUBLIC_PROXY_ORIGIN, PORT = 4000 } = process.env

/**
 * The origin under which the app reaches this service. It can't come from the request, because
 * pushes contain picture URLs too.
 */
const ORIGIN = EXPO_PUBLIC_PROXY_ORIGIN || `http://localhost:${PORT}`

/**
 * Returns the URL of a team's crest. The last word of the team's name decides the
 * emblem: a lighthouse for the Beacons.
 */
export function crestUrl(team_id: string, name: string): string {
  const nickname = /[a-z]+$/i.exec(name)?.[0].toLowerCase() ?? ''
  return urlOf('crests', nickname ? `${team_id}-${nickname}` : team_id)
}

/** Returns the URL of an invented face, the same for the same seed. Athletes wear their team's colours. */
export function portraitUrl(seed: string, team_id?: string): string {
  return urlOf('portraits', team_id ? `${seed}-${team_id}` : seed)
}

export function leagueLogoUrl(logo: string): string {
  return urlOf('leagues', logo)
}

export function uploadUrl(name: string): string {
  return `${ORIGIN}/images/${encodeURIComponent(name)}`
}

/**
 * Returns the URL of a picture that other players will see, and refuses pictures on any other host: that
 * host could track who looks at them, and when.
 */
export function assertOwnPicture(address: string): string {
  const picture = URL.canParse(address) ? new URL(address).href : ''
  if (picture.startsWith(new URL(`${ORIGIN}/images/`).href)) return picture
  throw new Refusal(422, 'Upload the picture here. One from elsewhere can’t be shown.')
}

function urlOf(kind: string, name: string): string {
  return `${ORIGIN}/images/${kind}/${encodeURIComponent(name)}.svg`
}
