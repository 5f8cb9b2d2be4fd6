import type { Page } from '@playwright/test'
import { controlsOf, type TestPlayer } from '../controls'

/** What passes by itself: how long something takes or took, and what o'clock it is. */
const PASSING_TIME =
  /\b\d+(\.\d+)?\s?(s|m|h|d|w|sec|min|mins|seconds?|minutes?|hours?|days?|weeks?)\b( ago)?|\b\d+:\d\d\b( [AP]M)?|just now/gi

/** "$84.6k" says about how much there is. */
const ROUGH = /\$[\d.]+[km]\b/gi

const LONGEST_LOAD_MS = 20_000

/** What the page says, line by line. */
async function linesOn(page: Page): Promise<string[]> {
  const text = await page.innerText('body')
  return text
    .split('\n')
    .map(line => line.replace(PASSING_TIME, '~').replace(ROUGH, '~').trim())
    .filter(Boolean)
}

/** The same once nothing more arrives. */
export async function settledLines(page: Page): Promise<string[]> {
  const latest = Date.now() + LONGEST_LOAD_MS
  let lines = await linesOn(page)
  for (let quiet = 0; quiet < 3 && Date.now() < latest; ) {
    await page.waitForTimeout(700)
    const now = await linesOn(page)
    const isSame = now.length > 3 && now.join('\n') === lines.join('\n')
    quiet = isSame ? quiet + 1 : 0
    lines = now
  }
  return lines
}

/** How the balance in the bar is called, and where the service tells it. */
const BALANCES: [RegExp, string][] = [
  [/^Cash/, 'balance'],
  [/^Promo/, 'promo_balance'],
  [/Zelto|Practice/, 'free_market_balance'],
]

/** What the bar says of the player's money, when the service says something else. */
export async function findWrongBalance(
  page: Page,
  origin: string,
  account: TestPlayer,
): Promise<string[]> {
  const pill = page.getByRole('button', { name: /available\. Open your wallet/ }).first()
  const said = (await pill.isVisible()) ? await pill.getAttribute('aria-label') : null
  const field = BALANCES.find(([name]) => name.test(said ?? ''))?.[1]
  if (!said || !field) return []
  const answer = await controlsOf(origin)
    .sendAs(account, 'GET', '/players/v1/players/player/balance/me')
    .catch(() => undefined)
  if (!answer) return []
  const shown = Number(/([\d,]+\.\d\d) available/.exec(said)?.[1]?.replaceAll(',', ''))
  const real = Number(answer.player_balance[field])
  return shown === real ? [] : [`the bar says “${said}”, and the service ${real}`]
}

/** Pages of the player's own records. Elsewhere the order of things may change when they are read anew. */
const OWN_RECORDS = /^\/(portfolio|wallet|contests|h2h$|notifications|groups)/

/** Nobody is told how others fare: their records are as of when they were opened. */
const ABOUT_OTHERS = /^\/(player|network|h2h)\/./

/**
 * What an open page says otherwise than the same page read anew. While the world rests, they should say
 * the same. A page that was played with has other things open: there only figures are compared.
 */
export async function findStale(
  page: Page,
  isUntouched: boolean,
  isPatient: boolean,
): Promise<string[]> {
  const { pathname } = new URL(page.url())
  const isOwn = OWN_RECORDS.test(pathname)
  if ((!isOwn && !isPatient) || ABOUT_OTHERS.test(pathname)) return []
  const shown = figuresIn(await settledLines(page))
  const isFilledIn = await page.evaluate(() =>
    [...document.querySelectorAll('input')].some(({ value }) => value !== ''),
  )
  // What follows from the player's own words and choices isn't there any more after a reload.
  if (isFilledIn && !isUntouched) return []
  const chosen = () => page.locator('[role=tab][aria-selected=true]').allInnerTexts()
  const chosenBefore = await chosen()
  await page.reload()
  const anew = figuresIn(await settledLines(page))
  // A page begins at its first tab, which shows other things.
  if (String(await chosen()) !== String(chosenBefore)) return []

  const stale = []
  for (const [label, figures] of shown) {
    const now = anew.get(label)
    if (now !== undefined && now !== figures && figureless(now) === figureless(figures)) {
      stale.push(`after “${label}” it shows “${figures}”, and read anew “${now}”`)
    }
  }
  if (isUntouched && isOwn) {
    const missing = [...anew.keys()].filter(label => !shown.has(label))
    const left = [...shown.keys()].filter(label => !anew.has(label))
    if (missing.length > 0) stale.push(`it lacks “${missing.slice(0, 4).join('”, “')}”`)
    if (left.length > 0) stale.push(`it still shows “${left.slice(0, 4).join('”, “')}”`)
  }
  return stale
}

const figureless = (line: string) => line.replace(/\d[\d.,]*/g, '#')

const AGAIN = ', again'

/** The figures that follow each pair of worded lines, wherever on the page that stands. */
function figuresIn(lines: string[]): Map<string, string> {
  const figures = new Map<string, string[]>()
  let before = ''
  let label = ''
  for (const line of lines) {
    if (/\p{L}{3}/u.test(line)) {
      label = `${before} › ${figureless(line)}`
      before = figureless(line)
      // Twice the same label: nobody could say which is which.
      if (figures.has(label)) label += AGAIN
      figures.set(label, [])
    }
    if (/\d/.test(line)) figures.get(label)?.push(line)
  }
  const told = [...figures].filter(
    ([each, found]) => found.length > 0 && !each.endsWith(AGAIN) && !figures.has(each + AGAIN),
  )
  return new Map(told.map(([each, found]) => [each, found.join(' | ')]))
}
