/*
 * Plays a squares contest from creation to payout with two players in two browsers, once with open
 * bids and once with sealed bids and resale. Contests are created, locked and scored through
 * control, while bids, offers and purchases go through the pages. Balances run through each test,
 * so an amount expected late depends on the steps before it, and steps can't be reordered or
 * dropped without recalculating it.
 */
import { expect, type Page, test } from '@playwright/test'
import { button } from './roles'
import { control, newPlayer, openAs, payFrom } from './service'

// Real money may be spent there.
test.use({
  geolocation: { latitude: 39.74, longitude: -104.99 },
  permissions: ['geolocation'],
})

type Board = { engagement_key: string; player_id: string }

const addressOf = ({ engagement_key }: Board) => `/contests/${encodeURIComponent(engagement_key)}`

const move = ({ engagement_key }: Board, body: object) =>
  control(`/contests/${encodeURIComponent(engagement_key)}`, body)

async function takeSquare(page: Page, cell: string) {
  await page.getByTestId(cell).click()
  await page.getByTestId('squares-review').click()
  await page.getByTestId('squares-buy').click()
  await expect(page.getByText('Squares bought.').first()).toBeVisible()
  await expect(page.getByRole('dialog')).toBeHidden()
}

test('two players fight for a square, and its winner is paid', async ({ page, browser }) => {
  const [ann, ben] = await Promise.all([
    newPlayer({ cash: 30, promo: 100 }),
    newPlayer({ cash: 100 }),
  ])
  await payFrom(ann, 'promo')
  const board = await control<Board>('/contests', { engagement_type: 'squares', square_price: 5 })
  // browser.newPage() makes a context of its own, so Ben's sign-in doesn't replace Ann's. Closing
  // the page closes that context too.
  const other = await browser.newPage()
  const pill = page.getByTestId('balance-pill').first()
  await other.context().grantPermissions(['geolocation'])
  await other.context().setGeolocation({ latitude: 39.74, longitude: -104.99 })
  await Promise.all([openAs(page, ann, addressOf(board)), openAs(other, ben, addressOf(board))])

  await takeSquare(page, 'square-3-4')
  await expect(page.getByTestId('square-3-4')).toHaveText('You$5')
  await expect(other.getByTestId('square-3-4')).toContainText('$5')
  await expect(pill).toContainText('95.00')

  // Outbid, without a reload, and the money is back.
  await takeSquare(other, 'square-3-4')
  await expect(page.getByTestId('square-3-4')).toHaveText('Outbid$5.50')
  await expect(pill).toContainText('100.00')

  await page.getByText('Your squares').click()
  await button(page, /^Bid back on/).click()
  await page.getByTestId('squares-review').click()
  // The bid to beat is 5.50. The next one starts at 6.00, and one press adds 0.50, which makes
  // 6.50 and leaves 100 − 6.50 = 93.50.
  await button(page, /^Bid more for/).click()
  await button(page, 'Bid $6.50').click()
  await expect(page.getByRole('dialog')).toBeHidden()
  await expect(pill).toContainText('93.50')

  await takeSquare(other, 'square-8-8')
  // This square is chosen but not bought, so that Ben's review button is still up when the contest
  // locks.
  await other.getByTestId('square-1-1').click()
  await expect(other.getByTestId('squares-review')).toBeVisible()

  await move(board, { move: 'lock' })
  await page.getByText('Board', { exact: true }).click()
  await expect(page.getByText('0 of 4 periods scored.')).toBeVisible()
  // Nobody takes that bid any more.
  await expect(other.getByTestId('squares-review')).toBeHidden()
  const own = await page.getByRole('button', { name: /, You/ }).getAttribute('data-testid')
  // An id such as 'square-3-4' splits into NaN, 3 and 4, and the first is skipped. It is read
  // after the lock, so the test doesn't assume that the square kept its digits.
  const [, home_score, away_score] = (own ?? '').split('-').map(Number)
  for (const _period of [1, 2, 3, 4]) await move(board, { move: 'score', home_score, away_score })
  await expect(page.getByText('4 of 4 periods scored.')).toBeVisible()
  // The promotional funds have paid, and what they won is cash.
  await pill.click()
  await expect(page.getByTestId('balance-promo')).toContainText('93.50')
  // Ann's 6.50 and Ben's 5 for the other square make a pot of 11.50. With her 30 in cash, that is
  // 41.50.
  await expect(page.getByTestId('balance-cash')).toContainText('$41.50')
  await other.close()
})

test('the highest sealed bid takes its square, which is then resold', async ({ page, browser }) => {
  const [ann, ben] = await Promise.all([newPlayer({ cash: 8 }), newPlayer({ cash: 100 })])
  const board = await control<Board>('/contests', {
    engagement_type: 'squares',
    square_price: 5,
    auction_type: 'silent',
    secondary_market: true,
  })
  const other = await browser.newPage()
  await other.context().grantPermissions(['geolocation'])
  await other.context().setGeolocation({ latitude: 39.74, longitude: -104.99 })
  await Promise.all([openAs(page, ann, addressOf(board)), openAs(other, ben, addressOf(board))])
  const balance = (of: Page, amount: string) => expect(of.getByText(amount).first()).toBeVisible()

  // Each raise adds 0.50 to the opening 5, so 7 raises bid 8.50.
  const bidSealed = async (of: Page, raise: number, cell = 'square-3-4') => {
    await of.getByTestId(cell).click()
    await of.getByTestId('squares-review').click()
    for (let step = 0; step < raise; step++) await button(of, /^Bid more for/).click()
    await of.getByTestId('squares-buy').click()
    await expect(of.getByText(/^Bids placed/).first()).toBeVisible()
  }
  await bidSealed(page, 0)
  await balance(page, '$3.00')
  // The bid is held already: only the raise must be there.
  await page.getByTestId('square-3-4').click()
  // Ann has 3 left and 5 held on this square. Going to 8 takes the missing 3, where a second full
  // charge would exceed her balance.
  await page.getByTestId('square-bid-amount').fill('8')
  await button(page, 'Add to bids').click()
  await page.getByTestId('squares-review').click()
  await page.getByTestId('squares-buy').click()
  await balance(page, '$0.00')
  await bidSealed(other, 7)
  await balance(other, '$91.50')
  for (const cell of ['square-5-6', 'square-7-8']) await bidSealed(other, 0, cell)
  await balance(other, '$81.50')
  await other.getByTestId('square-5-6').click()
  await button(other, 'Withdraw').click()
  await balance(other, '$86.50')

  await move(board, { move: 'lock' })
  await expect(page.getByText('0 of 4 periods scored.')).toBeVisible()
  await balance(page, '$8.00')

  // The holder asks two prices; the answer to the purchase is lost, and the board tells how it went.
  await other.getByText('Your squares').click()
  // Offers stand in the order of their squares, the player's own squares in that of their digits.
  await expect(other.getByTestId(/^mine-list-/)).toHaveCount(2)
  const buttons = await other.getByTestId(/^mine-list-/).all()
  const ids = await Promise.all(buttons.map(each => each.getAttribute('data-testid')))
  // Sorting the ids puts the squares in the order of the offers, so that the last Cancel button on
  // the board belongs to `last`.
  const [first = '', last = ''] = ids.map(String).sort((one, other) => one.localeCompare(other))
  const list = async (square: string, price: string) => {
    await other.getByTestId(square).click()
    await other.getByTestId('squares-offer-amount').fill(price)
    await other.getByTestId('squares-post-offer').click()
    await expect(other.getByRole('dialog')).toBeHidden()
  }
  await list(first, '6')
  await list(last, '9')
  await other.getByText('Board', { exact: true }).click()
  await button(other, 'Cancel').last().click()
  await other.getByText('Your squares').click()
  await expect(other.getByText('asking $6.00')).toBeVisible()
  await list(last, '7')
  // The fetch lets the purchase reach the service, and the abort then shows the page a failed
  // request. The page has to find out from the board that the square is sold.
  await page.route('**/offer/accept', async route => {
    await route.fetch()
    await route.abort()
  })
  // The parent of the price holds that offer's own button, which keeps the 6.00 offer out of
  // reach.
  await button(page.getByText('$7.00').locator('..'), 'Buy').click()
  await expect(page.getByTestId(/^squares-accept-/)).toHaveCount(1)
  await expect(page.getByRole('button', { name: /, You/ })).toBeVisible()
  await balance(page, '$1.00')
  await balance(other, '$93.50')
  await other.close()
})
