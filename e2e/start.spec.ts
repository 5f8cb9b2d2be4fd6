/*
 * Checks the time between the first paint of the board and the moment the app takes it over. Most
 * tests hold back the main bundle with delayApp, look at or press the preview, then release the
 * bundle and compare what the app shows or does. The order matters: whatever is meant to happen in
 * the preview must come before the release. The last tests cover bundles that are missing and a
 * build that can't be split.
 */
import { execFile } from 'node:child_process'
import { appendFile } from 'node:fs/promises'
import { join, resolve } from 'node:path'
import { promisify } from 'node:util'
import { expect, type Page } from '@playwright/test'
import { fileOf } from '../scripts/web/fileOf.mjs'
import type { Game } from './games'
import { test } from './ownService'
import { APP, appRoot, openAs, SERVICE } from './service'
import { SITES } from './sites'

/**
 * Delays the app's main bundle until the test calls the returned function. Until then, the page shows only a
 * preview of the board.
 */
async function delayApp(page: Page): Promise<() => void> {
  let release = () => {}
  // A promise runs its executor at once, so `release` is already the resolver when this function
  // returns it. Requests made after the release pass without waiting.
  const released = new Promise<void>(resolve => {
    release = resolve
  })
  await page.route('**/routedApp-*', async route => {
    await released
    await route.continue()
  })
  return release
}

/** Opens the board without waiting for the page's load event, which a delayed bundle may hold up. */
const openPage = (page: Page) => page.goto('/markets', { waitUntil: 'commit' })

/** Returns every visible text with its position. */
async function visibleTexts(page: Page): Promise<Set<string>> {
  const texts = await page.evaluate(() => {
    const seen: string[] = []
    const texts = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT)
    while (texts.nextNode()) {
      const range = document.createRange()
      range.selectNodeContents(texts.currentNode)
      const { left, top, width, height } = range.getBoundingClientRect()
      // Text without width, and text above, below or to the right of the viewport, is left out, so
      // what remains depends on the scroll position.
      const isVisible = width > 0 && left < innerWidth && top < innerHeight && top + height > 0
      if (isVisible) seen.push(`${texts.currentNode.textContent} ${[left, top].map(Math.round)}`)
    }
    return seen
  })
  // A set ignores document order and counts a text once if it is drawn twice at the same place, so
  // the preview and the app can be compared although their elements differ.
  return new Set(texts)
}

for (const visitorKind of ['a visitor', 'a player']) {
  test(`${visitorKind} sees the board before the app has loaded, and the app then shows the same`, async ({
    page,
    service,
  }) => {
    if (visitorKind === 'a player') {
      const player = await service.newPlayer({ cash: 1_000_000 })
      // An order this large moves its game to the top of the board.
      const { outcomes } = await service.control<Game>('/games', {})
      const order = { ...outcomes[0], player_id: player.player_id, price: 0.5, amount: 900_000 }
      await service.control('/orders', order)
      await openAs(page, player)
      await expect(page.getByText('1 order working').first()).toBeVisible()
    }
    for (const width of [390, 820, 1440]) {
      await test.step(`at ${width} px`, async () => {
        await page.setViewportSize({ width, height: 844 })
        // Each width adds a route with a new promise. Playwright asks the newest matching route
        // first, so the ones already released at earlier widths don't let the bundle through.
        const release = await delayApp(page)
        await openPage(page)
        await expect(page.getByText('¢').first()).toBeAttached()
        const first = await visibleTexts(page)

        release()
        // The search is limited to #root because the preview's own prices would satisfy it before
        // the app has rendered.
        await expect(page.locator('#root').getByText('¢').first()).toBeAttached()
        await expect.poll(() => visibleTexts(page)).toEqual(first)
      })
    }
  })
}

test('a board that the service sends a second late still shows before the app has loaded', async ({
  page,
}) => {
  await page.route(`${SERVICE}/**`, async route => {
    await new Promise(resolve => setTimeout(resolve, 1_000))
    await route.continue()
  })
  // The returned function is never called, so the price that appears can't come from the app.
  await delayApp(page)
  await openPage(page)
  await expect(page.getByText('¢').first()).toBeVisible()
})

for (const means of ['a finger', 'the keyboard']) {
  test(`a price that ${means} presses before the app has loaded opens its ticket afterwards`, async ({
    page,
  }) => {
    // An init script runs before the page's own scripts, so the flag is already stored when they
    // start.
    await page.addInitScript(() => localStorage.setItem('welcome_strip_dismissed', '1'))
    const release = await delayApp(page)
    await openPage(page)
    const price = page.getByLabel(/ at \d+ cents$/).first()
    await (means === 'a finger' ? price.click() : price.press('Enter'))
    await expect(page.getByRole('dialog')).toHaveCount(0)

    release()
    await expect(page.getByRole('dialog')).toBeVisible()
    await page.keyboard.press('Escape')
    await expect(page.getByRole('dialog')).toHaveCount(0)
  })
}

test('a market whose link is pressed before the app has loaded opens afterwards', async ({
  page,
}) => {
  const release = await delayApp(page)
  await openPage(page)
  await page.getByRole('link', { name: 'View market' }).first().click()
  release()
  await expect(page).toHaveURL(/contest_type=tournament/)
})

test('a press that begins before the app has loaded and ends afterwards counts', async ({
  page,
}) => {
  await page.addInitScript(() => localStorage.setItem('welcome_strip_dismissed', '1'))
  const release = await delayApp(page)
  await openPage(page)
  await page
    .getByLabel(/ at \d+ cents$/)
    .first()
    .hover()
  // click() would press and release at once. Here the button goes down on the preview and comes up
  // after the bundle has arrived.
  await page.mouse.down()
  release()
  // The app has rendered its board beneath the preview.
  await expect(page.locator('#root').getByText('¢').first()).toBeAttached()
  await page.waitForTimeout(100)
  await page.mouse.up()
  await expect(page.getByRole('dialog')).toBeVisible()
})

test('the board keeps its scroll position and the focus when the app takes over', async ({
  page,
}) => {
  await page.setViewportSize({ width: 390, height: 844 })
  const release = await delayApp(page)
  await openPage(page)
  const prices = page.getByLabel(/ at \d+ cents$/)
  await expect(prices.first()).toBeVisible()
  const top = await prices.first().evaluate(price => price.getBoundingClientRect().top)
  await page.mouse.move(195, 500)
  await page.mouse.wheel(0, 500)
  await expect
    .poll(() => prices.first().evaluate(price => price.getBoundingClientRect().top))
    .toBeCloseTo(top - 500, 0)
  // The strip of leagues must stay where it was scrolled, too.
  const leagues = page.getByRole('tablist').first()
  await leagues.hover()
  await page.mouse.wheel(150, 0)
  await prices.nth(6).focus()
  const focused = () => page.evaluate(() => document.activeElement?.getAttribute('aria-label'))
  // The focus is compared by label, since the app's element needn't be the preview's. The texts
  // are read after focusing, which may itself scroll.
  const label = await focused()
  // Without this check, a focus missing both before and after would compare undefined with
  // undefined and pass.
  expect(label).toMatch(/cents$/)
  const scrolled = await visibleTexts(page)

  release()
  await expect(appRoot(page).getByText('¢').first()).toBeAttached()
  expect(await visibleTexts(page)).toEqual(scrolled)
  expect(await focused()).toBe(label)
})

for (const [fate, loads] of [
  ['were replaced by a newer build reloads', 2],
  ['are missing for a while doesn’t reload', 1],
] as const) {
  test(`a page whose files ${fate}`, async ({ page }) => {
    let loaded = 0
    let areFilesBack = false
    await page.route('**/markets', route => {
      if (route.request().isNavigationRequest()) loaded++
      else areFilesBack = true
      // The first navigation makes `loaded` 1 and its bundle gets a 404. When the page then
      // requests its own address in the background, the files are back. With `loads` at 2, 1 < 2
      // serves a different page, and the reload makes `loaded` 2, so the real one is served again.
      // With `loads` at 1, 1 < 1 is false: the page comes back unchanged, and the app must start
      // without a second navigation.
      const servesNewBuild = areFilesBack && loaded < loads
      return servesNewBuild ? route.fulfill({ body: 'of a newer build' }) : route.continue()
    })
    await page.route('**/routedApp-*', route =>
      areFilesBack ? route.continue() : route.fulfill({ status: 404 }),
    )
    await openPage(page)
    await expect(appRoot(page).getByText('¢').first()).toBeAttached()
    expect(loaded).toBe(loads)
  })
}

test('a build whose scripts can’t be split into stages starts with the bundler’s own loader', async ({
  page,
}) => {
  const run = promisify(execFile)
  const site = resolve('dist/test-unstaged')
  const args = ['expo', 'export', '--platform', 'web', '--output-dir', site]
  await run('npx', args, { env: { ...process.env, ...SITES.app.settings } })
  await appendFile(join(site, 'index.html'), '<script src="/unknown.js" defer></script>')
  // Playwright can't import this module, because it uses `import.meta`.
  const stages = "import('./scripts/web/stages.mjs')"
  const split = `${stages}.then(({ loadInStages }) => loadInStages('${site}'))`
  // The promisified execFile rejects on a non-zero exit code, so the script has to warn and still
  // end normally.
  const { stderr } = await run(process.execPath, ['--eval', split])
  expect(stderr).toContain('The page names other scripts than expected.')

  await page.route(`${APP}/**`, route =>
    route.fulfill({ path: fileOf(site, new URL(route.request().url()).pathname) }),
  )
  await openPage(page)
  await expect(appRoot(page).getByRole('button', { name: 'Popular' })).toBeVisible()
})
