import { expect, type Page, test } from '@playwright/test'
import { chooseTomorrow } from './games'
import { button } from './roles'
import { newPlayer, openAs, sendAs, type TestPlayer } from './service'

type Contest = { engagement_key: string; title: string; status: string }

/** What the player organises, as the service holds it. */
async function contestsOf(player: TestPlayer): Promise<Contest[]> {
  const answer = await sendAs(player, 'GET', '/competitions/v2/engagements/me')
  return answer.engagements
}

async function chooseFormat(page: Page, format: RegExp) {
  await page.getByTestId('create-engagement').click()
  await page.getByRole('radio', { name: format }).click()
}

/** Both sides of the winner of the first game that has markets. */
async function addSelections(page: Page) {
  await chooseTomorrow(page)
  await page
    .getByTestId(/^picker-game-/)
    .filter({ hasText: /\d markets/ })
    .first()
    .click()
  await page.getByRole('button', { name: 'Add all', exact: true }).first().click()
}

async function nameIt(page: Page, title: string) {
  await page.getByTestId('wizard-next').click()
  await page.getByTestId('create-title').fill(title)
  await page.getByTestId('create-description').fill('For friends')
}

async function open(page: Page) {
  await page.getByTestId('wizard-next').click()
  await page.getByTestId('submit-create').click()
}

test('however opening fails, one contest opens, and only its code finds it', async ({ page }) => {
  await page.setViewportSize({ width: 390, height: 900 })
  const [organiser, friend] = await Promise.all([newPlayer(), newPlayer()])
  const code = `pool${organiser.player_id}`
  await openAs(page, organiser, '/contests')
  await chooseFormat(page, /^Pick'em/)
  await addSelections(page)
  await page.getByTestId('wizard-next').click()
  // Nothing is asked for before it has been tried.
  await expect(page.getByText('A name is required')).toBeHidden()
  await page.getByTestId('wizard-next').click()
  await expect(page.getByText('A name is required')).toBeVisible()
  await page.getByTestId('create-title').fill('Secret pool')
  await page.getByTestId('create-description').fill('For friends')
  await page.getByTestId('create-invite-code').fill(code)
  await page.getByTestId('create-invite-only').click()
  await expect(page.getByText('Available', { exact: true })).toBeVisible()

  // An answer that names no contest.
  await page.route('**/v2/engagements/create', route => route.fulfill({ json: {} }), { times: 1 })
  await open(page)
  await expect(page.getByTestId('create-error')).toContainText('hasn’t opened yet')

  // The service fails, and the contest itself tells that it hasn't opened.
  const activation = '**/v2/engagements/activate'
  await page.route(activation, route => route.fulfill({ status: 500, json: { message: 'Busy.' } }))
  const opening = page.waitForRequest(activation)
  await page.getByTestId('submit-create').click()
  await opening
  await expect(page.getByTestId('create-error')).toContainText('hasn’t opened yet')
  await page.unroute(activation)

  // It opens the contest, and the answer is lost on the way, as is what the contest itself says.
  await page.route(activation, async route => {
    await route.fetch()
    await route.abort()
  })
  const detail = '**/v2/engagements/entry/**'
  await page.route(detail, route => route.abort())
  await page.getByRole('button', { name: 'Retry' }).click()
  await expect(page.getByTestId('create-error')).toContainText('find out')
  await page.unroute(activation)
  await page.unroute(detail)

  // Even a change doesn't make a second one.
  await page.getByTestId('step-rules').click()
  await expect(page.getByTestId('create-title')).toHaveValue('Secret pool')
  await page.getByTestId('create-title').fill('Changed pool')
  await page.getByTestId('step-review').click()
  await page.getByRole('button', { name: 'Retry' }).click()
  await expect(page.getByRole('heading', { name: 'Secret pool' })).toBeVisible()
  expect(await contestsOf(organiser)).toHaveLength(1)
  await page.goBack()
  await expect(page.getByTestId('create-engagement')).toBeVisible()

  const found = await sendAs(friend, 'GET', '/competitions/v2/engagements/discover')
  expect(found.engagements.map(({ title }: Contest) => title)).not.toContain('Secret pool')
  const coded = await sendAs(friend, 'GET', `/competitions/v2/engagements/code/${code}`)
  expect(coded.engagement.title).toBe('Secret pool')
})

test('a half-made contest is left only when its organiser means it', async ({ page }) => {
  await openAs(page, await newPlayer(), '/contests')
  await chooseFormat(page, /^Pick'em/)
  await addSelections(page)
  await nameIt(page, 'Half a pool')
  const title = page.getByTestId('create-title')
  const question = page.getByRole('dialog', { name: 'Leave this contest unfinished?' })

  const ways = {
    'the browser’s Back': () => page.goBack(),
    'the page’s own arrow': () => button(page, 'Back').first().click(),
    'the tab': () => page.getByRole('tab', { name: 'Contests' }).click(),
  }
  for (const [way, leave] of Object.entries(ways)) {
    await leave()
    await button(question, 'Keep editing').click()
    await expect(question, way).toBeHidden()
    await expect(title, way).toHaveValue('Half a pool')
    await expect(page, way).toHaveURL(/\/contests\/create$/)
  }
  // Coming back to it, by the app or by the browser, is no leaving.
  for (const comeBack of [() => button(page, 'Back').first().click(), () => page.goBack()]) {
    await button(page, 'You').click()
    await page.getByText('Account', { exact: true }).click()
    await expect(page).toHaveURL('/account')
    await comeBack()
    await expect(page).toHaveURL(/\/contests\/create$/)
    await title.click()
    await page.goBack()
    await button(question, 'Keep editing').click()
    await expect(title).toHaveValue('Half a pool')
  }
  // The browser asks by itself before the tab is closed, or loaded anew.
  const asked = page.waitForEvent('dialog')
  await page.close({ runBeforeUnload: true })
  await (await asked).dismiss()
  await expect(title).toHaveValue('Half a pool')

  await page.goBack()
  await button(question, 'Leave').click()
  await expect(page.getByText("You're not in any contests yet")).toBeVisible()
  await expect(page).toHaveURL(/\/contests$/)
  await page.getByTestId('create-engagement').click()
  await expect(page.getByRole('radio', { checked: true })).toHaveCount(0)
})

test('a half-made contest waits for who was led away from it', async ({ page }) => {
  await page.setViewportSize({ width: 1440, height: 900 })
  const organiser = await newPlayer()
  await openAs(page, organiser, '/contests')
  await chooseFormat(page, /^Pick'em/)
  await addSelections(page)
  await nameIt(page, 'Half a pool')

  await page.getByRole('link', { name: 'Account' }).click()
  await expect(page).toHaveURL('/account')
  await page.getByRole('link', { name: 'Contests', exact: true }).click()
  await expect(page).toHaveURL(/\/contests$/)
  await page.goBack()
  await page.getByTestId('create-engagement').click()
  await expect(page.getByTestId('create-title')).toHaveValue('Half a pool')

  // It opens once, also when its organiser is led away while it does, and presses again.
  await page.route('**/engagements/create**', async route => {
    await new Promise(resolve => setTimeout(resolve, 6_000))
    await route.continue()
  })
  await open(page)
  const question = page.getByRole('dialog', { name: 'Your contest is still opening' })
  await page.goBack()
  await button(question, 'Stay').click()
  await page.getByRole('link', { name: 'Contests', exact: true }).click()
  await button(question, 'Leave').click()
  await page.getByTestId('create-engagement').click()
  await expect(page.getByTestId('submit-create')).toBeDisabled()
  await expect(page.getByRole('heading', { name: 'Half a pool' })).toBeVisible()
  expect(await contestsOf(organiser)).toHaveLength(1)
})
