type Params = Record<string, string | string[] | undefined>

const valueIn = (params: Params, name: string) => [params[name]].flat()[0]

/** "home-at-away-g45" and "g45" both name 45; what holds no such number stays as it is. */
function idOf(value: string | undefined): string | undefined {
  if (!value) return undefined
  const last = value.slice(value.lastIndexOf('-') + 1)
  return /^[a-z]?(\d+)$/.exec(last)?.[1] ?? value
}

type Place = { at: RegExp; names: string; by: string }

const PLACES: Place[] = [
  { at: /\/portfolio\/order\//, names: 'order', by: 'id' },
  { at: /\/portfolio\/parlay\//, names: 'parlay', by: 'id' },
  { at: /\/markets\/market\//, names: 'market', by: 'market_id' },
  { at: /\/markets\/[^/]+$/, names: 'contest:team', by: 'contest_id' },
  { at: /\/groups\//, names: 'group', by: 'id' },
  { at: /\/social\/order\//, names: 'post', by: 'id' },
  { at: /\/player\//, names: 'player', by: 'id' },
]

/** What the player looks at, as the service names it; null where it is nothing in particular. */
export function subjectFor(path: string, params: Params): string | null {
  const engagement = path.includes('/contests/') && valueIn(params, 'engagement_key')
  if (engagement) return `engagement:${engagement}`
  const place = PLACES.find(({ at }) => at.test(path))
  const id = place && idOf(valueIn(params, place.by))
  if (id) return `${place.names}:${id}`
  if (path.startsWith('/wallet')) return 'wallet'
  if (path.startsWith('/verify-identity')) return 'account.security'
  return null
}
