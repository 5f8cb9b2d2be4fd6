import { expect, test } from '@playwright/test'
import { bid, gameOnBoard } from './games'
import { holdReads } from './hold'
import { button, confirmOrder } from './roles'
import { newPlayer, openAs, writeAnswered } from './service'
import { type Plays, playSideBySide } from './sideBySide'

// Real money may be spent there.
test.use({
  geolocation: { latitude: 39.74, longitude: -104.99 },
  permissions: ['geolocation'],
})

/** What players see between the answer to what they did and the next read, which is late or fails. */
const PLAYS: Plays = {
  'an order is paid from the balance that was chosen just before': async page => {
    const { game, away, board } = await gameOnBoard()
    await bid(game, 'Winner', 'home', 0.6)
    await openAs(page, await newPlayer({ cash: 50, practice: 50 }), board)
    await expect(page.getByTestId('balance-pill')).toContainText('$50.00')
    const settings = await holdReads(page, '/settings/player/me')
    await page.getByTestId('balance-pill').click()
    const choice = writeAnswered(page, '/settings/player/update')
    await page.getByTestId('balance-zelto').click()
    await choice
    await button(page.getByRole('dialog'), 'Close').click()
    await button(page, `${away} to win at 40 cents`).click()
    await button(page, /^1x your unit size/).click()
    const order = page.waitForRequest(/order\/place$/)
    await confirmOrder(page)
    expect((await order).postDataJSON()).toMatchObject({ market_type: 'FREE' })
    await settings.letGo()
  },
}

test('what was just done is there, and isn’t offered again', async ({ browser }) =>
  playSideBySide(browser, PLAYS))
