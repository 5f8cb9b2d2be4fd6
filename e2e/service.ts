import { expect, type Page } from '@playwright/test'
import { build } from 'esbuild'
import { controlsOf, type TestPlayer } from './controls'
import { APP, SERVICE } from './sites'

export { APP, SERVICE, type TestPlayer }

export const { control, newPlayer, latestCode, sendAs } = controlsOf(SERVICE)

let safe: Promise<string> | undefined

/** The app's own safe for secrets, as a script for a page of the same origin. */
async function buildSafe(): Promise<string> {
  const { outputFiles } = await build({
    entryPoints: ['platform/secureStore.web.ts'],
    bundle: true,
    write: false,
    format: 'iife',
    globalName: 'device',
  })
  return outputFiles.map(({ text }) => text).join('')
}

/** The app's own page, once it has taken the place of the one that shows before the app is here. */
export const appOn = (page: Page) => page.locator('#root:not([aria-hidden])')

/** Whoever opens the board finds each of its texts there twice for a moment, until this. */
export const appIsHere = (page: Page) => expect(appOn(page).locator('> *').first()).toBeAttached()

/** Opens the app for a player who signed in there on an earlier visit. */
export async function openAs(page: Page, player: TestPlayer, path = '/markets') {
  await keepSession(page, player)
  await page.goto(path)
  await appIsHere(page)
}

/** The player has signed in there before: whatever the browser opens next knows them. */
export async function keepSession(page: Page, player: TestPlayer) {
  const { access_token, refresh_token, player_id, expire_datetime: auth_expire_time } = player
  const secrets = { access_token, refresh_token, player_id, auth_expire_time }
  safe ??= buildSafe()
  // Not the app itself: it would ask its safe before anything is in there.
  await page.goto('/metadata.json')
  await page.evaluate(`(async () => {
    ${await safe}
    for (const [name, text] of Object.entries(${JSON.stringify(secrets)})) {
      await device.secureStore.set(name, text)
    }
  })()`)
}

/** Signs in as a player would, and goes on to `next`. */
export async function signIn(page: Page, player: TestPlayer, next = '/markets') {
  await page.goto(`/sign-in?next=${encodeURIComponent(next)}`)
  await enterPassword(page, player)
  await expect(page.getByText('Signed in.').last()).toBeVisible()
}

export async function enterPassword(page: Page, player: TestPlayer) {
  await page.getByLabel('Username, email or phone').fill(player.username)
  await page.getByLabel('Password', { exact: true }).fill(player.password)
  await page.getByLabel('Password', { exact: true }).press('Enter')
}

/** Has the player pay with one of their balances from now on. */
export async function payFrom(player: TestPlayer, balance: 'cash' | 'promo' | 'zelto') {
  const path = '/players/v1/settings/player'
  const { settings } = await sendAs(player, 'GET', `${path}/me`)
  const choice = settings.find((each: { setting: string }) => each.setting === 'balance_preference')
  const player_setting = { setting_id: choice.setting_id, selected_option: balance }
  await sendAs(player, 'POST', `${path}/update`, { player_setting })
}

/**
 * The answer to the page's next write there that says `words`. Whoever leaves the page before loses
 * what it was sending.
 */
export const writeAnswered = (page: Page, path: string, words = '') =>
  page.waitForResponse(
    answer => answer.url().includes(path) && !!answer.request().postData()?.includes(words),
  )
