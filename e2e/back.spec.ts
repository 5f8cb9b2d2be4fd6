import { expect, type Page, test } from '@playwright/test'
import { bid, gameOnBoard } from './games'
import { appOn, newPlayer, openAs, SERVICE } from './service'

const WIDTHS = [390, 1440]

/** The list's first card that stands below the top, once the list is at rest. */
async function scrollDown(page: Page, distance: number) {
  const { width, height } = page.viewportSize() ?? { width: 0, height: 0 }
  await expect(appOn(page).getByText('¢').first()).toBeAttached()
  await page.mouse.move(width / 2, height / 2)
  await page.mouse.wheel(0, distance)
  const cards = page.getByRole('link', { name: 'View market' })
  const tops = () => cards.evaluateAll(all => all.map(card => card.getBoundingClientRect().top))
  let before = ''
  await expect
    .poll(async () => {
      const now = String(await tops())
      const isAtRest = now === before
      before = now
      return isAtRest
    })
    .toBe(true)
  const top = (await tops()).filter(top => top > 100).sort((one, other) => one - other)[0] ?? 0
  return { top, card: cards.nth((await tops()).indexOf(top)) }
}

for (const width of WIDTHS) {
  test(`at ${width} px Back shows the board as it was left, also where the visit began`, async ({
    page,
  }) => {
    await page.setViewportSize({ width, height: 844 })
    await openAs(page, await newPlayer({ cash: 100 }))
    await page.goto('/markets')
    const { card, top } = await scrollDown(page, 400)
    const address = await card.getAttribute('href')
    const place = () =>
      page
        .locator(`a[href="${address}"]`)
        .last()
        .evaluate(link => link.getBoundingClientRect().top)

    const ways = {
      'the browser’s Back': () => page.goBack(),
      'the page’s own arrow': () => page.getByLabel(/^Back/).first().click(),
    }
    for (const [way, goBack] of Object.entries(ways)) {
      await page.locator(`a[href="${address}"]`).last().click()
      await page.waitForURL('**/markets/*')
      const asked: string[] = []
      page.on('request', request => asked.push(request.url()))
      await goBack()
      await page.waitForURL('**/markets')
      await expect.poll(place, way).toBeCloseTo(top, 0)
      // The app that was there, not one built anew. What the player has done is told at any time.
      const ofPlayer = asked.filter(url => url.startsWith(`${SERVICE}/players/v1`))
      expect(ofPlayer.filter(url => !url.endsWith('/guidance/me'))).toEqual([])
    }
  })
}

test('prices that changed while a game covered the board are there on the way back', async ({
  page,
}) => {
  const { game, away, board } = await gameOnBoard()
  await bid(game, 'Winner', 'home', 0.4)
  await page.goto(board)
  await expect(page.getByRole('button', { name: `${away} to win at 60 cents` })).toBeVisible()
  await page.getByRole('link', { name: 'View game' }).click()
  await page.waitForURL('**/markets/*')
  await bid(game, 'Winner', 'home', 0.55)
  await page.goBack()
  await expect(page.getByRole('button', { name: `${away} to win at 45 cents` })).toBeVisible()
})
