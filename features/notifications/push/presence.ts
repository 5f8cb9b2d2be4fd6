type Params = Record<string, string | string[] | undefined>

const valueIn = (params: Params, name: string) => [params[name]].flat()[0]

/** Returns the number in ids such as "home-at-away-g45" and "g45". Other ids stay as they are. */
function idOf(value: string | undefined): string | undefined {
  if (!value) return undefined
  const last = value.slice(value.lastIndexOf('-') + 1)
  return /^[a-z]?(\d+)$/.exec(last)?.[1] ?? value
}

type PageSubject = { pattern: RegExp; subject: string; param: string }

const PAGE_SUBJECTS: PageSubject[] = [
  { pattern: /\/portfolio\/order\//, subject: 'order', param: 'id' },
  { pattern: /\/portfolio\/parlay\//, subject: 'parlay', param: 'id' },
  { pattern: /\/markets\/market\//, subject: 'market', param: 'market_id' },
  { pattern: /\/markets\/[^/]+$/, subject: 'contest:team', param: 'contest_id' },
  { pattern: /\/groups\//, subject: 'group', param: 'id' },
  { pattern: /\/social\/order\//, subject: 'post', param: 'id' },
  { pattern: /\/player\//, subject: 'player', param: 'id' },
]

/** Returns the service's name for what a page is about, such as "order:88". Null if it has none. */
export function subjectFor(path: string, params: Params): string | null {
  const engagement = path.includes('/contests/') && valueIn(params, 'engagement_key')
  if (engagement) return `engagement:${engagement}`
  const page = PAGE_SUBJECTS.find(({ pattern }) => pattern.test(path))
  const id = page && idOf(valueIn(params, page.param))
  if (id) return `${page.subject}:${id}`
  if (path.startsWith('/wallet')) return 'wallet'
  if (path.startsWith('/verify-identity')) return 'account.security'
  return null
}
