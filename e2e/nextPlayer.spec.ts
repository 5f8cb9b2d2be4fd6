import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { expect, type Page, test } from '@playwright/test'
import { bid, gameOnBoard, newGame } from './games'
import { holdWrite } from './heldRequests'
import { button, confirmOrder } from './locators'
import { enterPassword, newPlayer, signIn } from './service'

test.use({
  geolocation: { latitude: 39.74, longitude: -104.99 },
  permissions: ['geolocation'],
  // Wide enough to show the order ticket beside the page, where it stays open while the player signs out.
  viewport: { width: 1440, height: 900 },
})

async function newOutcome() {
  const { game, away, board } = await gameOnBoard()
  await bid(game, 'Winner', 'home', 0.6)
  return { board, away, outcome: `${away} to win at 40 cents` }
}

async function typeAmount(page: Page, amount: string) {
  await button(page, 'Amount 0 dollars').click()
  await page.keyboard.type(amount)
  await expect(button(page, `Amount ${amount} dollars`)).toBeVisible()
}

async function signOut(page: Page) {
  await page.getByRole('link', { name: 'Account', exact: true }).click()
  await page.getByTestId('account-sign-out').click()
  await expect(button(page, 'Sign in').first()).toBeVisible()
}

test('signing out clears the order ticket, and the next player keeps their page and ticket when they sign in', async ({
  page,
}) => {
  const [ann, ben] = [await newPlayer({ cash: 100 }), await newPlayer({ cash: 100 })]
  const { board, away, outcome } = await newOutcome()
  await signIn(page, ann, board)
  await button(page, outcome).click()
  await typeAmount(page, '30')
  // The search field shows only on a board with many games.
  await Promise.all(Array.from({ length: 12 }, () => gameOnBoard()))
  await signOut(page)
  await expect(page).toHaveURL('/markets')
  await expect(button(page, /^Amount/)).toHaveCount(0)

  // Select the league by its button, because opening its URL would reload the app.
  await button(page, 'Pro Football').click()
  // The board also shows the games of other tests.
  await page.getByRole('textbox', { name: 'Search teams' }).fill(away)
  await button(page, outcome).click()
  await page.getByText('2x', { exact: true }).click()
  const url = page.url()
  await button(page, 'I already have an account').click()
  await enterPassword(page, ben)
  await expect(page.getByText('Signed in.').last()).toBeVisible()
  await expect(page).toHaveURL(url)
  await expect(button(page, 'Amount 20 dollars')).toBeVisible()
})

test('after signing out, the browser’s files contain no personal data of the player', async ({
  playwright,
  launchOptions,
  baseURL,
  viewport,
}, testInfo) => {
  const personalData = { first_name: 'Zoraida', last_name: 'Quillfeather', dob: '1987-03-29' }
  const player = await newPlayer({ ...personalData, cash: 8137.42 })
  const feedback = 'Thimblerig'
  const folder = testInfo.outputPath('browser')
  const options = { ...launchOptions, baseURL, viewport }
  const browser = await playwright.chromium.launchPersistentContext(folder, options)
  const page = await browser.newPage()
  await signIn(page, player, '/portfolio')
  await expect(page.getByText('$8,137.42').first()).toBeVisible()
  await page.getByRole('link', { name: 'Account', exact: true }).click()
  await expect(page.getByText('Zoraida').first()).toBeVisible()
  await button(page, 'Send feedback').filter({ visible: true }).last().click()
  await page.getByLabel('What happened?').fill(feedback)
  // Browsers save what was typed as soon as its page is unloaded.
  await page.reload()
  await signOut(page)
  await browser.close()

  const files = readdirSync(folder, { recursive: true, withFileTypes: true })
  const storedText = files
    .filter(file => file.isFile())
    .map(file => readFileSync(join(file.parentPath, file.name), 'latin1'))
    .join()
    // Session files hold UTF-16: without the zero bytes, their text can be searched, too.
    .replaceAll('\0', '')
  // The app's own files are there, so this is where the browser stores its data.
  expect(storedText.includes('/_expo/static/')).toBe(true)
  const { email, phone } = player
  const personal = [...Object.values(personalData), email, phone, '8137.42', feedback]
  expect(personal.filter(text => storedText.includes(text))).toEqual([])
})

test('an order that waits for the location isn’t sent after another player has signed in', async ({
  page,
}) => {
  const [ann, ben] = [await newPlayer({ cash: 100 }), await newPlayer({ cash: 100 })]
  const game = await newGame({ starts_in_minutes: 300 })
  await bid(game, 'Winner', 'home', 0.6)
  const sent: string[] = []
  page.on('request', request => {
    if (request.url().endsWith('/orders/order/place')) sent.push(request.postData() ?? '')
  })
  await page.clock.install()
  await signIn(page, ann, `/markets/${game.contest_id}`)
  await button(page, / to win at 40 cents$/).click()
  await page.getByText('1x', { exact: true }).click()
  await expect(page.getByTestId('ticket-confirm')).toBeEnabled()
  // By now the app has to check the location again.
  await page.clock.fastForward('20:00')
  const locationRequest = await holdWrite(page, '/geo/resolve')
  await confirmOrder(page)
  await locationRequest.waitUntilSent()
  await signOut(page)
  await button(page, 'Sign in').first().click()
  await enterPassword(page, ben)
  await expect(page.getByText('Signed in.').last()).toBeVisible()
  locationRequest.release()
  await (await locationRequest.expectAnswered()).toHaveLength(1)
  await page.getByRole('link', { name: 'Portfolio', exact: true }).click()
  await expect(page.getByText('Nothing open yet')).toBeVisible()
  expect(sent).toEqual([])
})
