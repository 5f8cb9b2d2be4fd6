/*
 * Runs polls with several players at once: a trivia round played for a pot, and a feedback poll
 * that only collects answers. The tests create the contest through `control`, give each player a
 * browser context, and follow what one player's action changes on the other's page. Amounts are
 * compared with exact balances, so they depend on the starting coins, the buy-in and the answers
 * given.
 */
import { type Browser, expect, type Page, test } from '@playwright/test'
import { control, newPlayer, openAs, type TestPlayer } from './service'

// Contexts made with `browser.newContext()` inherit these options too, so the pages that `joinAs`
// opens also have a location.
test.use({
  geolocation: { latitude: 39.74, longitude: -104.99 },
  permissions: ['geolocation'],
})

const coinsOf = (page: Page) => page.getByRole('button', { name: /Zelto Coins/ }).first()

/** Opens the contest in a browser of the player's own, and joins it with Zelto Coins. */
async function joinAs(browser: Browser, player: TestPlayer, address: string) {
  const page = await (await browser.newContext()).newPage()
  await openAs(page, player, address)
  await page.getByRole('button', { name: 'Change balance', exact: true }).click()
  await page.getByText('Zelto Coins', { exact: true }).last().click()
  await page.keyboard.press('Escape')
  // The coins must be the chosen balance before joining, so that the buy-in is taken from them:
  // 300 − 20 = 280.
  await expect(coinsOf(page)).toContainText('300.00')
  await page.getByTestId('join-contest').click()
  await expect(coinsOf(page)).toContainText('280.00')
  // The balance doesn't wait for the answer.
  await expect(page.getByTestId('leave-contest')).toBeVisible()
  return page
}

const open = (page: Page, prompt: string) =>
  page
    .getByTestId(/^poll-question-/)
    .filter({ hasText: prompt })
    .click()

test('two players race through a round of trivia, and the pot follows the units', async ({
  browser,
}) => {
  const [ann, ben] = await Promise.all([newPlayer({ practice: 300 }), newPlayer({ practice: 300 })])
  // Ann creates the contest, which is why the "Manage" tab and the grading below are used on her
  // page.
  const { engagement_key } = await control<{ engagement_key: string }>('/contests', {
    engagement_type: 'poll',
    player_id: ann.player_id,
    title: 'Friday quiz',
    buy_in: 20,
    questions: [
      {
        prompt: 'How many points is a touchdown worth?',
        options: [{ label: 'Seven' }, { label: 'Six', correct: true }],
        seconds_allowed: 90,
      },
      { prompt: 'How many minutes is a quarter?', input_type: 'number', answer: '15' },
    ],
  })
  const address = `/contests/${encodeURIComponent(engagement_key)}`
  const [annsPage, bensPage] = await Promise.all([
    joinAs(browser, ann, address),
    joinAs(browser, ben, address),
  ])

  const answerBoth = async (page: Page, option: string, number: string) => {
    await open(page, 'How many points')
    // The question allows 90 seconds, so 80.0 to 89.9 means that its clock has just begun.
    await expect(page.getByText(/^8\d\.\ds$/)).toBeVisible()
    // The time belongs to that question, not to the next one.
    await open(page, 'How many minutes')
    await expect(page.getByTestId('poll-input')).toBeVisible()
    await expect(page.getByText(/^8\d\.\ds$/)).toBeHidden()
    await page.getByTestId('poll-input').fill(number)
    await page.getByTestId('poll-submit').click()
    await expect(page.getByText('Answered · staked 1.00 units')).toHaveCount(1)
    // Its clock has gone on meanwhile, and doesn't begin anew with the page.
    const left = page.getByText(/^[78]\ds left$/)
    // Between 70 and 89 seconds may be left by now. The same range must hold after the reload,
    // when the question is still open and unanswered.
    await expect(left).toBeVisible()
    await page.reload()
    await expect(left).toBeVisible()
    await open(page, 'How many points')
    await page.getByText(option, { exact: true }).click()
    await expect(page.getByText('Answered · staked 1.00 units')).toHaveCount(2)
  }
  await answerBoth(annsPage, 'Six', '14')
  await annsPage.getByRole('tab', { name: 'Manage' }).click()
  await annsPage.getByTestId('grade-contest').click()
  // Ben hasn't answered yet, so grading now must not pay out any of the pot, which is 2 × 20 = 40.
  await expect(annsPage.getByText('Pot Z 40.00 · paid Z 0.00')).toBeVisible()

  // Nobody answers 15, so the nearest number wins the second question: Ann's 14 is off by 1, Ben's
  // 20 by 5.
  await answerBoth(bensPage, 'Six', '20')
  await annsPage.getByTestId('grade-contest').click()
  await expect(annsPage.getByText('Pot Z 40.00 · paid Z 40.00 · settled')).toBeVisible()

  // Of four units Ann has three: half of the first question, and all of the second.
  await expect(coinsOf(annsPage)).toContainText('310.00')
  // The pot of 40 is shared by four units, 10 coins each. Ann's three units give 280 + 30 = 310,
  // and Ben's one unit gives 280 + 10 = 290.
  await expect(coinsOf(bensPage)).toContainText('290.00')
  await expect(bensPage.getByText('paid you 1.00 units · 100% got it')).toBeVisible()
  await expect(bensPage.getByText('50% got it · you missed it')).toBeVisible()
})

test('players are thanked for their feedback, and its organiser reads it', async ({
  page,
  browser,
}) => {
  const [host, ann, ben] = await Promise.all([newPlayer(), newPlayer(), newPlayer()])
  const contest = await control<{ engagement_key: string }>('/contests', {
    engagement_type: 'poll',
    campaign_type: 'feedback',
    buy_in: 0,
    player_id: host.player_id,
    players: [ann.player_id, ben.player_id],
    questions: [
      { prompt: 'More of what?', options: [{ label: 'Squares' }, { label: 'Quizzes' }] },
      { prompt: 'What else?' },
    ],
  })
  const address = `/contests/${encodeURIComponent(contest.engagement_key)}`
  const desk = await (await browser.newContext()).newPage()
  await Promise.all([openAs(page, ann, address), openAs(desk, host, address)])
  await desk.getByRole('tab', { name: 'Manage' }).click()
  // The count is beside the answer in the same parent element, so the parent's text is both joined
  // together: "Quizzes" and 0 read as "Quizzes0".
  const countOf = (answer: string) => desk.getByText(answer, { exact: true }).locator('..')
  await expect(countOf('Quizzes')).toHaveText('Quizzes0')

  await open(page, 'More of what?')
  await page
    .getByTestId(/^poll-option-/)
    .filter({ hasText: 'Quizzes' })
    .click()
  await open(page, 'What else?')
  await page.getByTestId('poll-input').fill('Longer evenings')
  await page.getByTestId('poll-submit').click()
  await expect(page.getByText('Thanks for your answer')).toHaveCount(2)
  // Without a reload.
  await expect(countOf('Quizzes')).toHaveText('Quizzes1')
  await expect(countOf('Longer evenings')).toHaveText('Longer evenings1')

  // The moves are sent one after the other, as the contest is locked before it is settled.
  for (const move of ['lock', 'settle']) await control(address, { move })
  await expect(page.getByText('Final', { exact: true })).toBeVisible()
  await expect(page.getByText('Thanks for your answer')).toHaveCount(2)
  // What the player wrote is shown to the organiser, but not on the final page of the poll.
  await expect(page.getByText('Longer evenings')).toHaveCount(0)
  await desk.context().close()
})
