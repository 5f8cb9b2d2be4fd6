import type { Id } from '@quorvex/api'
import { WEB_ORIGIN } from '@quorvex/settings'

/** The origin of all links that players share outside the app. */
export const CANONICAL_HOST = WEB_ORIGIN

/** The letter before the id in a link, which says what kind of thing it is. */
const PREFIX = {
  game: 'g',
  market: 'm',
  order: 'o',
  position: 'p',
  contest: '',
  leaderboard: '',
} as const

type LinkKind = keyof typeof PREFIX

type Titled = { id: Id; title?: string; date?: string }

type LinkTarget = Titled & {
  /** For contests and leaderboards: the contest's type, such as "squares". */
  type?: string
  /** For markets. */
  game?: Titled
}

export function buildUrl(kind: LinkKind, target: LinkTarget, absolute = true): string {
  const path = buildPath(kind, target)
  return absolute ? CANONICAL_HOST + path : path
}

export function buildPath(kind: LinkKind, target: LinkTarget): string {
  const segment = segmentOf(PREFIX[kind], target)
  const { id, game, type = 'contest' } = target
  switch (kind) {
    case 'game':
      return `/markets/${segment}`
    case 'market':
      return game ? `/markets/${slugOf(game)}-g${game.id}/${segment}` : `/markets/market/${id}`
    case 'order':
    case 'position':
      return `/social/order/${segment}`
    case 'contest':
      return `/contests/${type}/${segment}`
    case 'leaderboard':
      return `/contests/${type}/${segment}/leaderboard`
    default:
      return '/'
  }
}

function segmentOf(prefix: string, target: Titled): string {
  const slug = slugOf(target)
  return `${slug && `${slug}-`}${prefix}${target.id}`
}

function slugOf({ title, date }: Titled): string {
  return slugify([title, date].filter(Boolean).join(' '))
}

/** A long slug is cut at the end of a word, unless that would leave less than this. */
const MIN_CUT_LENGTH = 17

/** Converts a title to readable text for a URL: "Crème Brûlée Cup" becomes "creme-brulee-cup". */
export function slugify(text: string | undefined, maxLength = 64): string {
  const slug = (text ?? '')
    .normalize('NFD')
    .replace(/[\u0300-\u036f]/g, '')
    .toLowerCase()
    .replace(/[^a-z0-9]+/g, '-')
    .replace(/^-|-$/g, '')
  if (slug.length <= maxLength) return slug
  const shortened = slug.slice(0, maxLength)
  const lastHyphen = shortened.lastIndexOf('-')
  return (lastHyphen >= MIN_CUT_LENGTH ? shortened.slice(0, lastHyphen) : shortened).replace(
    /-+$/,
    '',
  )
}

/** Returns the id at the end of a link's last segment, such as "o123". Null if there is none. */
export function parseSlugId(param: string | string[] | undefined): string | null {
  const segment = decoded(Array.isArray(param) ? param[0] : param)
  return (
    segment
      ?.split('-')
      .at(-1)
      ?.match(/^[a-z]?([0-9]+)$/)?.[1] ?? null
  )
}

/** Splits a contest's key, such as "squares:12", which may be URL-encoded. */
export function parseEngagementKey(key: string): { type: string; id: string } | null {
  const [type, id] = decoded(key)?.split(':') ?? []
  return type && id ? { type, id } : null
}

function decoded(text: string | undefined): string | null {
  try {
    return decodeURIComponent(text ?? '')
  } catch {
    return null
  }
}
