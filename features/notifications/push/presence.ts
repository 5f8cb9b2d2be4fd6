type Params = Record<string, string | string[] | undefined>

const valueIn = (params: Params, name: string) => [params[name]].flat()[0]

/** Returns the number in ids such as "home-at-away-g45" and "g45". Other ids stay as they are. */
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

/** Returns the service's name for what a page is about, such as "order:88". Null if it has none. */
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
