import type { Page } from '@playwright/test'
import { controlsOf, type TestPlayer } from '../controls'

/** Durations and times of day, which change by themselves. */
const CHANGING_TIMES =
  /\b\d+(\.\d+)?\s?(s|m|h|d|w|sec|min|mins|seconds?|minutes?|hours?|days?|weeks?)\b( ago)?|\b\d+:\d\d\b( [AP]M)?|just now/gi

/** Rounded amounts such as "$84.6k", which aren't compared. */
const ROUNDED_AMOUNT = /\$[\d.]+[km]\b/gi

const MAX_LOAD_MS = 20_000

/** Returns the lines of the page's text, with a "~" for what can't be compared. */
async function linesOn(page: Page): Promise<string[]> {
  const text = await page.innerText('body')
  return text
    .split('\n')
    .map(line => line.replace(CHANGING_TIMES, '~').replace(ROUNDED_AMOUNT, '~').trim())
    .filter(Boolean)
}

/** Returns the lines of the page once it has stopped changing. */
export async function settledLines(page: Page): Promise<string[]> {
  const latest = Date.now() + MAX_LOAD_MS
  let lines = await linesOn(page)
  for (let unchangedCount = 0; unchangedCount < 3 && Date.now() < latest; ) {
    await page.waitForTimeout(700)
    const now = await linesOn(page)
    const isSame = now.length > 3 && now.join('\n') === lines.join('\n')
    unchangedCount = isSame ? unchangedCount + 1 : 0
    lines = now
  }
  return lines
}

/** The names of the balances in the app bar, and their fields in the service's response. */
const BALANCES: [RegExp, string][] = [
  [/^Cash/, 'balance'],
  [/^Promo/, 'promo_balance'],
  [/Zelto|Practice/, 'free_market_balance'],
]

/** Describes the difference, if the app bar shows another balance than the service has. */
export async function findWrongBalance(
  page: Page,
  origin: string,
  account: TestPlayer,
): Promise<string[]> {
  const pill = page.getByRole('button', { name: /available\. Open your wallet/ }).first()
  const label = (await pill.isVisible()) ? await pill.getAttribute('aria-label') : null
  const field = BALANCES.find(([name]) => name.test(label ?? ''))?.[1]
  if (!label || !field) return []
  const response = await controlsOf(origin)
    .sendAs(account, 'GET', '/players/v1/players/player/balance/me')
    .catch(() => undefined)
  if (!response) return []
  const shown = Number(/([\d,]+\.\d\d) available/.exec(label)?.[1]?.replaceAll(',', ''))
  const real = Number(response.player_balance[field])
  return shown === real ? [] : [`the bar says “${label}”, and the service ${real}`]
}

/** Pages with the player's own records. On other pages, a reload may change the order of the content. */
const OWN_PAGES = /^\/(portfolio|wallet|contests|h2h$|notifications|groups)/

/** Pages about other players. The service doesn't push changes of their records, so these pages may be stale. */
const PAGES_OF_OTHERS = /^\/(player|network|h2h)\/./

/**
 * Describes what changes on an open page when it is reloaded. Nothing changes on the service meanwhile, so it
 * should be nothing. If the player has used the page, other parts of it may be open than after the reload, so
 * only numbers are compared.
 */
export async function findStale(
  page: Page,
  isUntouched: boolean,
  comparesAllPages: boolean,
): Promise<string[]> {
  const { pathname } = new URL(page.url())
  const isOwn = OWN_PAGES.test(pathname)
  if ((!isOwn && !comparesAllPages) || PAGES_OF_OTHERS.test(pathname)) return []
  const lines = await settledLines(page)
  const shown = numbersByLabel(lines)
  const isFilledIn = await page.evaluate(() =>
    [...document.querySelectorAll('input')].some(({ value }) => value !== ''),
  )
  const hasUnsavedPicks = lines.some(line => /\d unsaved/.test(line))
  // A reload empties the fields, and removes unsaved picks and what depended on them.
  if ((isFilledIn || hasUnsavedPicks) && !isUntouched) return []
  const selectedTabs = () => page.locator('[role=tab][aria-selected=true]').allInnerTexts()
  const selectedBefore = await selectedTabs()
  await page.reload()
  const reloaded = numbersByLabel(await settledLines(page))
  // The reload has selected the page's first tab, which has other content.
  if (String(await selectedTabs()) !== String(selectedBefore)) return []

  const stale = []
  for (const [label, figures] of shown) {
    const now = reloaded.get(label)
    if (now !== undefined && now !== figures && withoutNumbers(now) === withoutNumbers(figures)) {
      stale.push(`after “${label}” it shows “${figures}”, but “${now}” after a reload`)
    }
  }
  if (isUntouched && isOwn) {
    const missing = [...reloaded.keys()].filter(label => !shown.has(label))
    const left = [...shown.keys()].filter(label => !reloaded.has(label))
    if (missing.length > 0) stale.push(`it lacks “${missing.slice(0, 4).join('”, “')}”`)
    if (left.length > 0) stale.push(`it still shows “${left.slice(0, 4).join('”, “')}”`)
  }
  return stale
}

const withoutNumbers = (line: string) => line.replace(/\d[\d.,]*/g, '#')

const DUPLICATE = ', again'

/**
 * Returns the numbers on the page. The key is the line of text that they belong to, with the one before it,
 * so that the position on the page doesn't matter.
 */
function numbersByLabel(lines: string[]): Map<string, string> {
  const figures = new Map<string, string[]>()
  let before = ''
  let label = ''
  for (const line of lines) {
    if (/\p{L}{3}/u.test(line)) {
      label = `${before} › ${withoutNumbers(line)}`
      before = withoutNumbers(line)
      // This label is on the page twice, so its numbers can't be told apart.
      if (figures.has(label)) label += DUPLICATE
      figures.set(label, [])
    }
    if (/\d/.test(line)) figures.get(label)?.push(line)
  }
  const distinct = [...figures].filter(
    ([each, found]) =>
      found.length > 0 && !each.endsWith(DUPLICATE) && !figures.has(each + DUPLICATE),
  )
  return new Map(distinct.map(([each, found]) => [each, found.join(' | ')]))
}
