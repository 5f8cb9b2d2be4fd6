import type { Page } from '@playwright/test'
import type { Control } from './visiblePage'

/** The path of the page that shows, and the index of its entry in the browser’s history. */
export type HistoryPosition = { path: string; entry: number | undefined }

const TABS = /^(Markets|Contests|Portfolio)$/

/** The labels of controls that lead back, or after which the last page no longer exists. */
const BACK =
  /^(‹|(Back|Close|Done|Cancel|Not now|Go back|Go to markets|See all guides|Sign out|Leave|Delete)\b)/

/** Forms, which “Back” skips once they are finished, and paths that only redirect. */
const FORMS =
  /^\/($|sign-in|phone|verify|recover|profile|change-password|claim-reward|quick-deposit|join|contests\/create)/

/** How many sheets and steps of forms may be open above a page. Each takes one “Back”. */
const MAX_LAYERS = 4

const MAX_WAIT_MS = 2_000

export const historyPosition = (page: Page): Promise<HistoryPosition> =>
  page.evaluate(() => ({
    path: location.pathname,
    entry: navigation.currentEntry?.index,
  }))

/**
 * Waits until the page has this path. The query doesn’t matter, because “Back” needn’t undo what was selected
 * on a page.
 */
const arrivesAt = (page: Page, path: string) =>
  page
    .waitForURL(({ pathname }) => pathname === path, { timeout: MAX_WAIT_MS })
    .then(() => true)
    .catch(() => false)

/**
 * Tests “Back” after a press that has opened another page, or a second press on a tab. Returns what is wrong,
 * if anything. Afterwards the player is on the new page again.
 */
export async function checkBack(page: Page, { role, name, x, y }: Control, from: HistoryPosition) {
  if (role === 'tab' && TABS.test(name)) {
    await page.mouse.click(x, y)
    if (await arrivesAt(page, `/${name.toLowerCase()}`)) return
    return `“${name}” pressed twice shows ${(await historyPosition(page)).path}`
  }
  const current = await historyPosition(page)
  const isReplaced = current.entry === from.entry
  if (current.path === from.path || isReplaced || BACK.test(name) || FORMS.test(from.path)) return
  for (let layers = 0; layers < MAX_LAYERS; layers++) {
    await page.evaluate(() => history.back())
    if (await arrivesAt(page, from.path)) return page.evaluate(() => history.forward())
    const { path } = await historyPosition(page)
    if (path !== current.path) return `Back from ${current.path} shows ${path}, not ${from.path}`
  }
  return `Back doesn’t lead out of ${current.path}`
}
