/*
 * Takes players through the wizard that creates a contest, then checks the outcome in the page or
 * by asking the service. The helpers depend on where the wizard stands: `chooseFormat` starts from
 * the list of contests, `addSelections` from the step after it, and `open` from the step with the
 * details filled in. Tests use new players, so a player's own list holds no contests of other
 * tests. Some requests are held back or made to fail, to reach the moments between a press and its
 * response.
 */
import { expect, type Page, test } from '@playwright/test'
import { buy, chooseTomorrow, gameOnBoard } from './games'
import { holdWrite } from './heldRequests'
import { button, tab } from './locators'
import { choosePicture } from './pictures'
import { waitToRead } from './readingTime'
import { control, newPlayer, openAs, sendAs, type TestPlayer } from './service'

type Contest = { engagement_key: string; title: string; status: string; image?: { url: string } }

/** Returns the contests that the player organises, as the service has stored them. */
async function contestsOf(player: TestPlayer): Promise<Contest[]> {
  const response = await sendAs(player, 'GET', '/competitions/v2/engagements/me')
  return response.engagements
}

/**
 * Needs the list of contests on screen. Choosing a format is enough to reach step 2, so callers
 * don't press “wizard-next” for it.
 */
async function chooseFormat(page: Page, format: RegExp) {
  await page.getByTestId('create-engagement').click()
  await page.getByRole('radio', { name: format }).click()
}

/** Adds both outcomes of a market to the contest: of the first market of tomorrow's first game that has any. */
async function addSelections(page: Page) {
  await chooseTomorrow(page)
  await page
    .getByTestId(/^picker-game-/)
    .filter({ hasText: /\d markets/ })
    .first()
    .click()
  await page.getByRole('button', { name: 'Add all', exact: true }).first().click()
}

/**
 * Returns without waiting for the contest to open, so that a caller can act while the request is
 * under way. The name must be filled in by then, or the first press only reports that it is
 * missing.
 */
async function open(page: Page) {
  await page.getByTestId('wizard-next').click()
  await page.getByTestId('submit-create').click()
}

test('a new contest opens only once after failed attempts, and only its code finds it', async ({
  page,
}) => {
  await page.setViewportSize({ width: 390, height: 900 })
  const [organiser, friend] = await Promise.all([newPlayer(), newPlayer()])
  const code = `pool${organiser.player_id}`
  await openAs(page, organiser, '/contests')
  await chooseFormat(page, /^Pick'em/)
  await addSelections(page)
  await page.getByTestId('wizard-next').click()
  // Missing fields are reported only once the player has tried to continue.
  await expect(page.getByText('A name is required')).toBeHidden()
  // The press before this one only led here from the selections. This one tries to leave with an
  // empty name, and the wizard has to stay, because the same fields are filled in next.
  await page.getByTestId('wizard-next').click()
  await expect(page.getByText('A name is required')).toBeVisible()
  await page.getByTestId('create-title').fill('Secret pool')
  await page.getByTestId('create-description').fill('For friends')
  await page.getByTestId('create-invite-code').fill(code)
  await page.getByTestId('create-invite-only').click()
  await expect(page.getByText('Available', { exact: true })).toBeVisible()

  // The picture's upload takes a while. Meanwhile the player goes on to the next step, back, and on again.
  let finishUpload = () => {}
  const uploadFinished = new Promise<void>(resolve => {
    finishUpload = resolve
  })
  // The route must be in place before the picture is chosen, or the upload could finish before the
  // player has changed steps.
  await page.route('**/image/upload', async route => {
    await uploadFinished
    await route.continue()
  })
  await choosePicture(page.getByTestId('create-image'))
  const [next, submit] = [page.getByTestId('wizard-next'), page.getByTestId('submit-create')]
  await next.click()
  await button(page, 'Back').last().click()
  await next.click()
  // The upload has to outlive the step that started it: after going on, back and on again, the
  // button must still wait for it.
  await expect(submit).toHaveText('Uploading image…')
  await expect(submit).toBeDisabled()
  finishUpload()

  const failOnce = (endpoint: string, message: string) =>
    page.route(
      `**/v2/engagements/${endpoint}`,
      route => route.fulfill({ status: 500, json: { message } }),
      {
        times: 1,
      },
    )
  // Each failure is used up by one request and never reaches the service. So the first press
  // stores nothing, the second creates the contest but fails to open it, and “Retry” succeeds.
  await failOnce('create', 'Busy creating.')
  await button(page, 'Create & open').click()
  await expect(page.getByTestId('create-error')).toHaveText('Busy creating.')
  await failOnce('activate', 'Busy opening.')
  await button(page, 'Create & open').click()
  await expect(page.getByTestId('create-error')).toHaveText('Busy opening.')
  await button(page, 'Retry').click()
  await expect(page.getByRole('heading', { name: 'Secret pool' })).toBeVisible()
  // `toMatchObject` also compares the length of an array, so this fails if one of the three
  // presses has created a second contest.
  expect(await contestsOf(organiser)).toMatchObject([
    { image: { url: expect.stringContaining('competition_') } },
  ])
  await page.goBack()
  await expect(page.getByTestId('create-engagement')).toBeVisible()

  const found = await sendAs(friend, 'GET', '/competitions/v2/engagements/discover')
  expect(found.engagements.map(({ title }: Contest) => title)).not.toContain('Secret pool')
  const foundByCode = await sendAs(friend, 'GET', `/competitions/v2/engagements/code/${code}`)
  expect(foundByCode.engagement.title).toBe('Secret pool')
})

test('“Back” shows a contest that opened while its organiser was on another page, and then the list of contests', async ({
  page,
}) => {
  await openAs(page, await newPlayer(), '/contests')
  await chooseFormat(page, /^Pick'em/)
  await addSelections(page)
  await page.getByTestId('wizard-next').click()
  await page.getByTestId('create-title').fill('Slow pool')
  await page.getByTestId('create-description').fill('For friends')
  // Has to be held before `open` presses the button. Waiting until the request is sent ensures
  // that the organiser leaves after it has gone out, and that the contest opens while the
  // portfolio is showing.
  const openRequest = await holdWrite(page, '/v2/engagements/activate')
  await open(page)
  await openRequest.waitUntilSent()
  await tab(page, 'Portfolio').click()
  await expect(page).toHaveURL('/portfolio')
  openRequest.release()
  await expect(page.getByText('Contest opened.').last()).toBeVisible()

  await page.goBack()
  await expect(page.getByRole('heading', { name: 'Slow pool' })).toBeVisible()
  await page.goBack()
  await expect(page).toHaveURL('/contests')
  await expect(page.getByTestId('create-engagement')).toBeVisible()
})

test('leaving the page of a new contest discards what was entered', async ({ page }) => {
  await openAs(page, await newPlayer(), '/contests')
  await chooseFormat(page, /^Auction Squares/)
  await waitToRead(page.getByText('Step 2 of 4'))
  // Each step of the wizard has its own place in the browser's history: the first “back” leads
  // from step 2 to step 1, and the second one leaves the wizard.
  await page.goBack()
  await waitToRead(page.getByText('Step 1 of 4'))
  await page.goBack()
  await page.getByTestId('create-engagement').click()
  await expect(page.getByRole('radio', { checked: true })).toHaveCount(0)
})

/** These leagues have no games of other tests, which could end at any moment. */
const FIRST_OFFERED = [
  { format: "Pick'em", league: 'Pro Basketball', control: /^bulk-market-/ },
  { format: 'Wager', league: 'Pro Basketball', control: /^bulk-market-/ },
  { format: 'Auction Squares', league: 'College Football', control: /^create-event-/ },
]

test('a contest of each format can be created with the first game or market on offer', async ({
  page,
}) => {
  await openAs(page, await newPlayer(), '/contests')
  // In this loop, `control` is the pattern of a test id and hides the imported function of that
  // name. Every round must end on the list of contests, where the next one starts.
  for (const { format, league, control } of FIRST_OFFERED) {
    await chooseFormat(page, new RegExp(`^${format}`))
    await page.getByText(league, { exact: true }).click()
    await page.getByTestId(control).first().click()
    await page.getByTestId('wizard-next').click()
    await page.getByTestId('create-title').fill(`First ${format}`)
    await page.getByTestId('create-description').fill('For friends')
    await open(page)
    await expect(page.getByRole('heading', { name: `First ${format}` })).toBeVisible()
    await page.goBack()
  }
})

test('a new wager on a live game offers the line that has prices now', async ({ page }) => {
  const { game, away } = await gameOnBoard()
  const offer = async (side: string, line: number, price: number) =>
    buy(await newPlayer({ cash: 100 }), game, ['Total', side, line], price, 20)
  // These two orders match each other, so most trades so far are at the line 49.5.
  for (const side of ['over', 'under']) await offer(side, 49.5, 0.5)
  // With 30 + 20 = 50 points, the total has already passed 49.5, while 77.5 can still go either
  // way.
  await control(`/games/${game.contest_id}`, { status: 'live', away_score: 30, home_score: 20 })
  // At 0.48 each, the two prices add up to 0.96, less than the 1 that a match takes. Both orders
  // stay open, which gives this line its current prices.
  for (const side of ['over', 'under']) await offer(side, 77.5, 0.48)

  await openAs(page, await newPlayer(), '/contests')
  await chooseFormat(page, /^Wager/)
  await page.getByTestId('picker-search').fill(away)
  await page.getByTestId(`picker-game-${game.contest_id}`).click()
  await expect(page.getByText('Over 77.5')).toBeVisible()
})
