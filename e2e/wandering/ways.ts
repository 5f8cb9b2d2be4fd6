import type { Page } from '@playwright/test'
import type { Control } from './sight'

/** Which page shows, and which entry of the browser’s history that is. */
export type Stand = { path: string; entry: number | undefined }

const TABS = /^(Markets|Contests|Portfolio)$/

/** Leads back, or ends the page. */
const BACK =
  /^(Back|Close|Done|Cancel|Not now|Go back|Go to markets|See all guides|Sign out|Leave|Delete)\b/

/** Forms, which are over once they have led on, and addresses that only lead on. */
const FORMS =
  /^\/($|sign-in|phone|verify|recover|profile|change-password|claim-reward|quick-deposit|join|contests\/create)/

/** How many sheets and steps may lie above a page. */
const MOST_LAYERS = 4

const LONGEST_WAY_MS = 2_000

/** The browser counts the entries of its history itself. */
export const standOf = (page: Page): Promise<Stand> =>
  page.evaluate(() => ({
    path: location.pathname,
    entry: navigation.currentEntry?.index,
  }))

/** Without the rest of the address: what is chosen on a page needs no way back. */
const arrivesAt = (page: Page, path: string) =>
  page
    .waitForURL(({ pathname }) => pathname === path, { timeout: LONGEST_WAY_MS })
    .then(() => true)
    .catch(() => false)

/** Tries the ways from where a press has led, tells what is wrong with them, and leaves the player there. */
export async function tryWays(page: Page, { role, name, x, y }: Control, from: Stand) {
  if (role === 'tab' && TABS.test(name)) {
    await page.mouse.click(x, y)
    if (await arrivesAt(page, `/${name.toLowerCase()}`)) return
    return `“${name}” pressed twice shows ${(await standOf(page)).path}`
  }
  const here = await standOf(page)
  const isReplaced = here.entry === from.entry
  if (here.path === from.path || isReplaced || BACK.test(name) || FORMS.test(from.path)) return
  for (let layers = 0; layers < MOST_LAYERS; layers++) {
    await page.evaluate(() => history.back())
    if (await arrivesAt(page, from.path)) return page.evaluate(() => history.forward())
    const { path } = await standOf(page)
    if (path !== here.path) return `Back from ${here.path} shows ${path}, not ${from.path}`
  }
  return `Back doesn’t lead out of ${here.path}`
}
