import { expect, type Page } from '@playwright/test'
import { build } from 'esbuild'
import { controlsOf, type TestPlayer } from './controls'
import { APP, SERVICE } from './sites'

export { APP, SERVICE, type TestPlayer }

export const { control, newPlayer, latestCode, sendAs } = controlsOf(SERVICE)

let secureStoreScript: Promise<string> | undefined

/** Bundles the app's encrypted storage as a script that any page of the app's origin can run. */
async function buildSecureStore(): Promise<string> {
  const { outputFiles } = await build({
    entryPoints: ['platform/secureStore.web.ts'],
    bundle: true,
    write: false,
    format: 'iife',
    globalName: 'device',
  })
  return outputFiles.map(({ text }) => text).join('')
}

/** The app's root element, once the app has loaded. Until then a preview of the board covers it. */
export const appRoot = (page: Page) => page.locator('#root:not([aria-hidden])')

/**
 * Waits until the app has replaced the preview of the board. Before that, each text of the board is on the
 * page twice.
 */
export const waitForApp = (page: Page) =>
  expect(appRoot(page).locator('> *').first()).toBeAttached()

/** Opens the app for a player who signed in there on an earlier visit. */
export async function openAs(page: Page, player: TestPlayer, path = '/markets') {
  await storeSession(page, player)
  await page.goto(path)
  await waitForApp(page)
}

/** Stores the player's session in this browser, as if they had signed in on an earlier visit. */
export async function storeSession(page: Page, player: TestPlayer) {
  const { access_token, refresh_token, player_id, expire_datetime: auth_expire_time } = player
  const secrets = { access_token, refresh_token, player_id, auth_expire_time }
  secureStoreScript ??= buildSecureStore()
  // Any small file of the app's origin. The app itself would look for a session before one is stored.
  await page.goto('/metadata.json')
  await page.evaluate(`(async () => {
    ${await secureStoreScript}
    for (const [name, text] of Object.entries(${JSON.stringify(secrets)})) {
      await device.secureStore.set(name, text)
    }
  })()`)
}

/** Signs in with the form, which then opens `next`. */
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

/** Selects the balance with which the player pays from now on. */
export async function selectBalance(player: TestPlayer, balance: 'cash' | 'promo' | 'zelto') {
  const path = '/players/v1/settings/player'
  const { settings } = await sendAs(player, 'GET', `${path}/me`)
  const choice = settings.find((each: { setting: string }) => each.setting === 'balance_preference')
  const player_setting = { setting_id: choice.setting_id, selected_option: balance }
  await sendAs(player, 'POST', `${path}/update`, { player_setting })
}

/**
 * Waits for the response to the page's next write to `path` whose body contains `words`. Leaving the page
 * before the response would cancel the write.
 */
export const waitForWrite = (page: Page, path: string, words = '') =>
  page.waitForResponse(
    response => response.url().includes(path) && !!response.request().postData()?.includes(words),
  )
