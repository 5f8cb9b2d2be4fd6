/*
 * Runs bracket and calcutta contests through the pages, from joining to payout, together with what
 * can go wrong on the way: unsaved picks, a revoked sign-in, bids that are too low and an auction
 * without bids. newContest creates a contest through the service and returns its address and a
 * function that moves it on, and rivalAt brings in the second player. The amounts expected follow
 * from one another, so a changed fee or bid alters the later ones as well.
 */
import { type Browser, expect, type Page, test } from '@playwright/test'
import { button } from './roles'
import { control, enterPassword, newPlayer, openAs, type TestPlayer } from './service'

// Real money may be spent there.
test.use({
  geolocation: { latitude: 39.74, longitude: -104.99 },
  permissions: ['geolocation'],
})

/** A contest of the test's own, and a way to move it on. */
async function newContest(engagement_type: string, settings: object) {
  const { engagement_key } = await control<{ engagement_key: string }>('/contests', {
    engagement_type,
    ...settings,
  })
  // The same path serves as the page's address in the browser and as the target of the moves sent
  // to the service.
  const address = `/contests/${encodeURIComponent(engagement_key)}`
  return { address, move: (move: string, more = {}) => control(address, { move, ...more }) }
}

/** Another player, in a browser of their own. */
async function rivalAt(browser: Browser, player: TestPlayer, address: string): Promise<Page> {
  // A context has its own cookies and storage, so both players can be signed in at once. The test
  // that asks for a rival has to close it.
  const context = await browser.newContext()
  const page = await context.newPage()
  await openAs(page, player, address)
  return page
}

async function join(page: Page) {
  await page.getByTestId('join-contest').click()
  await expect(page.getByText("You're in.")).toBeVisible()
}

test('two players fill in their brackets, and the better one takes the pot', async ({
  page,
  browser,
}) => {
  const [ann, ben] = await Promise.all([newPlayer({ cash: 100 }), newPlayer({ cash: 100 })])
  const contest = await newContest('bracket', { buy_in: 20, max_brackets_per_player: 2 })
  const [rival] = await Promise.all([
    rivalAt(browser, ben, contest.address),
    openAs(page, ann, contest.address),
  ])
  const slots = (of: Page, place: 'home' | 'away') =>
    of.getByTestId(new RegExp(`^bracket-\\d+-${place}$`))
  const pickAll = async (of: Page, place: 'home' | 'away') => {
    await join(of)
    // The slots are clicked in the order of the page, because a later game has no sides to choose
    // from until the games before it are picked.
    for (const slot of await slots(of, place).all()) await slot.click()
    await of.getByTestId('bracket-save').click()
    await expect(of.getByTestId('bracket-save')).toBeHidden()
    await expect(of.getByText('7 / 7')).toBeVisible()
  }
  await Promise.all([pickAll(page, 'home'), pickAll(rival, 'away')])

  // Who is out in the first game wins no later one.
  await slots(page, 'away').first().click()
  // A look at the leaderboard takes no unsaved pick away.
  await page.getByRole('tab', { name: 'Leaderboard' }).click()
  await page.getByRole('tab', { name: 'Play' }).click()
  await expect(page.getByText('5 / 7')).toBeVisible()
  await button(page, 'Discard').click()
  await page.reload()
  await expect(page.getByText('7 / 7')).toBeVisible()

  await page.getByTestId('bracket-enter').click()
  await button(page, 'Pay $20.00').click()
  await expect(page.getByText('0 / 7')).toBeVisible()
  // Two brackets at 20 each leave 60 of her 100. Withdrawing the second one below brings this back
  // to 80.
  await expect(page.getByText('$60.00').first()).toBeVisible()
  await page.getByTestId('bracket-rename').click()
  await page.getByTestId('bracket-name-input').fill('Second thoughts')
  await page.getByTestId('bracket-rename-save').click()
  await expect(page.getByRole('tab', { name: 'Second thoughts' })).toBeVisible()
  await slots(page, 'away').first().click()
  await page.getByTestId('bracket-save').click()
  await expect(page.getByTestId('bracket-save')).toBeHidden()
  await expect(page.getByText('1 / 7')).toBeVisible()
  await button(page, 'Withdraw').click()
  // Its picks are gone with it, so it asks first.
  await button(page.getByRole('dialog'), 'Withdraw').click()
  await expect(page.getByText('$80.00').first()).toBeVisible()
  await expect(page.getByText('7 / 7')).toBeVisible()

  await contest.move('lock')
  // Seven games are three rounds of 4, 2 and 1.
  for (const _round of [1, 2, 3]) await contest.move('play_round')
  await contest.move('settle')
  await expect(page.getByText('Final', { exact: true }).first()).toBeVisible()
  // The withdrawn bracket no longer counts, so the pot is 2 × 20 = 40. Ann's home picks win it
  // all, 80 + 40 = 120, and Ben stays at 80.
  await expect(page.getByText('$120.00').first()).toBeVisible()
  await expect(rival.getByText('Missed').first()).toBeVisible()
  await expect(rival.getByText('$80.00').first()).toBeVisible()
  await rival.context().close()
})

test('picks that are still to be saved wait for their player, who signs in again', async ({
  page,
}) => {
  const player = await newPlayer({ cash: 100 })
  const contest = await newContest('bracket', { buy_in: 20 })
  await openAs(page, player, contest.address)
  await join(page)
  const slots = page.getByTestId(/^bracket-\d+-home$/)
  await slots.nth(0).click()
  await slots.nth(1).click()
  // With the token revoked, the save that follows can't go through. The two picks exist only in
  // the page at that point and have to survive the sign-in.
  await control('/tokens', { player_id: player.player_id, action: 'revoke' })
  await page.getByTestId('bracket-save').click()
  await button(page, 'Sign in').first().click()
  await enterPassword(page, player)
  await expect(page.getByText('2 picks', { exact: true })).toBeVisible()
  await page.getByTestId('bracket-save').click()
  await expect(page.getByTestId('bracket-save')).toBeHidden()
  // Reloading drops what the page remembers, so the count must come from the service.
  await page.reload()
  await expect(page.getByText('2 / 7')).toBeVisible()
})

test('two players bid for the sides of a tournament, and their owners are paid', async ({
  page,
  browser,
}) => {
  const [ann, ben] = await Promise.all([newPlayer({ cash: 100 }), newPlayer({ cash: 100 })])
  const contest = await newContest('calcutta', { entry_fee: 5, player_id: ann.player_id })
  const [rival] = await Promise.all([
    rivalAt(browser, ben, contest.address),
    openAs(page, ann, contest.address),
  ])
  await expect(page.getByText('$5.00 entry and $50.00 to bid with in the auction')).toBeVisible()
  await Promise.all([join(page), join(rival)])
  // The entry of 5 and the 50 to bid with are both taken on joining: 100 − 55 = 45.
  await expect(page.getByText('$45.00').first()).toBeVisible()
  const items = (of: Page) => of.getByTestId(/^calcutta-item-/)
  await expect(items(page).first()).toContainText('Opens at $1.00')
  await page.getByRole('tab', { name: 'Manage' }).click()
  await button(page, 'Start auction').click()
  await expect(button(page, 'Start auction')).toBeDisabled()
  // A button can also be disabled while its request is running. That it is no longer busy shows
  // that the auction has really started.
  await expect(button(page, 'Start auction')).toHaveAttribute('aria-busy', 'false')
  await page.getByRole('tab', { name: 'Play' }).click()

  await items(page).first().click()
  await page.getByTestId('bid-amount').fill('30')
  await page.getByTestId('confirm-bid').click()
  await expect(items(page).first()).toContainText('Your bid $30.00')
  // A bid that leads is binding.
  await expect(page.getByTestId('leave-contest')).toBeHidden()
  await expect(rival.getByTestId('leave-contest')).toBeVisible()
  await expect(items(rival).first()).toContainText('High bid $30.00')

  await items(rival).first().click()
  // The field starts at the lowest bid allowed, 1 above the leading 30. The 30.50 entered next
  // falls between the two and is refused.
  await expect(rival.getByTestId('bid-amount')).toHaveValue('31')
  await rival.getByTestId('bid-amount').fill('30.50')
  await rival.getByTestId('confirm-bid').click()
  await expect(rival.getByText('Bid at least $31.00.').first()).toBeVisible()
  // The refusal belongs to that bid alone.
  await rival.keyboard.press('Escape')
  await items(rival).nth(2).click()
  await expect(rival.getByTestId('bid-amount')).toHaveValue('1')
  await expect(rival.getByRole('dialog').getByText('Bid at least $31.00.')).toBeHidden()
  await rival.keyboard.press('Escape')
  await items(rival).first().click()
  await rival.getByTestId('bid-amount').fill('40')
  await rival.getByTestId('confirm-bid').click()
  await expect(items(rival).first()).toContainText('Your bid $40.00')

  // Without a reload, and with the money back to bid again.
  await expect(items(page).first()).toContainText('High bid $40.00')
  // Ann has 50 to bid with, of which 30 were tied up in the first side. A bid of 50 is possible
  // only because being outbid freed them.
  await items(page).nth(1).click()
  await page.getByTestId('bid-amount').fill('50')
  await page.getByTestId('confirm-bid').click()
  await expect(items(page).nth(1)).toContainText('Your bid $50.00')

  await page.getByRole('tab', { name: 'Manage' }).click()
  await button(page, 'Close auction').click()
  const question = page.getByRole('dialog', { name: 'Close the auction?' })
  await button(question, 'Close auction').click()
  await page.getByRole('tab', { name: 'Play' }).click()
  await expect(items(page).nth(1)).toContainText('Sold')
  for (const _round of [1, 2, 3]) await contest.move('play_round')
  await contest.move('settle')
  await expect(rival.getByText('Final', { exact: true })).toBeVisible()
  // 10.00 were not bid, and the favourite won the whole pot of 100.00, less the fee.
  await expect(rival.getByText('$150.00').first()).toBeVisible()
  await rival.context().close()
})

test('an auction without a bid is called off only when its organiser means it', async ({
  page,
}) => {
  const ann = await newPlayer({ cash: 100 })
  const contest = await newContest('calcutta', { title: 'Quiet auction', player_id: ann.player_id })
  await openAs(page, ann, contest.address)
  await join(page)
  // This contest sets no entry fee, so joining takes just the 50 to bid with. Waiting for the
  // balance ensures that there is a payment to give back.
  await expect(page.getByText('$50.00').first()).toBeVisible()
  await page.getByRole('tab', { name: 'Manage' }).click()
  await button(page, 'Close auction').click()
  // Without bids, the button that closes the auction asks this question instead of the one in the
  // test above. The locator is evaluated anew at each use, so it also finds the dialog when it
  // opens a second time.
  const question = page.getByRole('dialog', { name: 'Call this contest off?' })
  await button(question, 'Keep it open').click()
  await expect(question).toBeHidden()
  await expect(page.getByText('Open', { exact: true }).first()).toBeVisible()

  await button(page, 'Close auction').click()
  await button(question, 'Call it off').click()
  const outcome = 'This contest was called off. What you paid is back.'
  await expect(page.getByText(outcome).first()).toBeVisible()
  await expect(page.getByText('$100.00').first()).toBeVisible()
  await page.goto('/contests')
  await page.getByRole('tab', { name: 'History' }).click()
  // The page, the history and the notifications must all give the same sentence, which is why it
  // is kept in one constant.
  await expect(page.getByTestId(/^engagement-card-/)).toContainText(outcome)
  await page.goto('/notifications')
  await expect(page.getByText(outcome)).toBeVisible()
})
