/*
 * Plays the parlay market in a browser from both sides: backing part of an offer, watching others
 * use it up, and taking one's own offer back. Players and offers are set up through requests
 * first, and then the page is pressed and read. The sums expected in the first two tests follow
 * from the odds that `offerParlay` sets, so a change of those odds changes them too.
 */
import { expect, type Page, test } from '@playwright/test'
import { button } from './roles'
import { control, newPlayer, openAs, sendAs, type TestPlayer } from './service'

const DENVER = { latitude: 39.74, longitude: -104.99 }

test.use({ geolocation: DENVER, permissions: ['geolocation'] })

/**
 * These requests don't come from the page, so they carry the location themselves. It stands after
 * the spread, so that a `location` in `body` can't replace it.
 */
const send = (player: TestPlayer, action: string, body: object) =>
  sendAs(player, 'POST', `/markets/v2/parlays/parlay/${action}`, { ...body, location: DENVER })

/** Offers both home teams of two new games at even odds, so that $1 backs $3. */
async function offerParlay(player: TestPlayer, offer: { offer_side: string; offer_amt: number }) {
  const games = await Promise.all(
    [1, 2].map(() => control<{ outcomes: { order_context_hash: string }[] }>('/games', {})),
  )
  // The amount is in the name so that two offers of one player can be told apart on the page, such
  // as the 7 and the 20 of the last test.
  const name = `${offer.offer_amt} on a double of ${player.username}`
  // Odds of 100 double a stake, and two such legs make it 2 × 2 = 4 times as much: the $1 itself
  // and $3 won.
  const { parlay } = await send(player, 'create', {
    ...offer,
    name,
    legs: games.map(({ outcomes }) => ({ ...outcomes[1], odds: 100 })),
    market_type: 'FOR_MONEY',
  })
  return { name, parlay_id: parlay.parlay_id }
}

/** The smallest part of the page that holds the parlay and something to press. */
const cardOf = (page: Page, name: string) =>
  page.getByText(name).locator('xpath=ancestor::*[.//*[@role="button"]][1]')

test('a player backs a part of an offer and follows it in the portfolio', async ({ page }) => {
  const house = await newPlayer({ cash: 100 })
  const player = await newPlayer({ cash: 80 })
  const { name } = await offerParlay(house, { offer_side: 'maker', offer_amt: 60 })
  const reads = '**/markets/v2/parlays/open*'
  // Must be set before the page opens, so that its first read of the offers fails.
  await page.route(reads, route => route.abort())
  await openAs(page, player, '/markets/parlays')
  await expect(button(page, 'Try again')).toBeVisible()
  await page.unroute(reads)
  await button(page, 'Try again').click()

  await cardOf(page, name).getByRole('button').click()
  // At 3 to 1 the maker's 60 covers a risk of 60 / 3 = 20.
  const stake = page.getByLabel('Risk (max 20.00)')
  await expect(stake).toHaveValue('20')
  await stake.fill('20.01')
  await expect(page.getByText('That is more than the 20.00 left on this offer.')).toBeVisible()
  await expect(button(page, 'Take it')).toBeDisabled()
  await stake.fill('5')
  await expect(page.getByRole('dialog').getByText('$15.00')).toBeVisible()
  await button(page, 'Take it').click()
  await expect(page.getByText('Parlay filled').first()).toBeVisible()
  await expect(page.getByRole('dialog')).toBeHidden()
  await expect(cardOf(page, name).getByText('$15.00')).toBeVisible()
  // Only the stake leaves the balance: 80 − 5 = 75.
  await expect(page.getByText('$75.00')).toBeVisible()

  await page.getByRole('tab', { name: 'Portfolio' }).click()
  await expect(page.getByText(name)).toBeVisible()
  await page.getByText('See what happened').click()
  await expect(page.getByText('2 of 2 legs still live')).toBeVisible()
  await expect(page.getByText('You backed it').last()).toBeVisible()
})

test('what can be risked on an offer follows what others leave of it', async ({ page }) => {
  const [house, other] = await Promise.all([newPlayer({ cash: 100 }), newPlayer({ cash: 100 })])
  const { name, parlay_id } = await offerParlay(house, { offer_side: 'maker', offer_amt: 60 })
  await openAs(page, await newPlayer({ cash: 80 }), '/markets/parlays')
  await cardOf(page, name).getByRole('button').click()
  await expect(page.getByLabel('Risk (max 20.00)')).toHaveValue('20')
  await send(other, 'take', { parlay_id, amount: 15 })
  // Nobody has typed in the field here, so its value falls together with the maximum: 20 − 15 = 5,
  // which wins 5 × 3 = 15.
  await expect(page.getByLabel('Risk (max 5.00)')).toHaveValue('5')
  await expect(page.getByRole('dialog').getByText('$15.00')).toBeVisible()
  await send(other, 'take', { parlay_id, amount: 5 })
  await expect(page.getByText(/^This offer is gone/)).toBeVisible()
})

test('a player takes an own offer back, and the stake with it', async ({ page }) => {
  const player = await newPlayer({ cash: 50 })
  // This offer stays open to the end. Both stakes are held, so 50 − 7 − 20 = 23 is left, and
  // cancelling the 20 brings back 43, not 50.
  await offerParlay(player, { offer_side: 'taker', offer_amt: 7 })
  const { name } = await offerParlay(player, { offer_side: 'taker', offer_amt: 20 })
  await openAs(page, player, '/portfolio')
  await expect(page.getByText('$23.00').first()).toBeVisible()
  await cardOf(page, name).getByText('See what happened').click()
  await expect(page.getByText('20.00 of your offer is still open.')).toBeVisible()
  await button(page, 'Back').click()

  await cardOf(page, name).getByRole('button').click()
  await button(page, 'Cancel parlay').click()
  await expect(page.getByText(name)).toBeHidden()
  await expect(page.getByText('$43.00').first()).toBeVisible()
})
