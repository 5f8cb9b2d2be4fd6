/*
 * Tests deposits and withdrawals in the app's dialog, with players whose wallet is already set up.
 * playerWithWallet prepares the cash, the PIN and the payment methods through the service, and
 * changeWallet can change the simulated payments during a test, for example to have the next one
 * declined. Such a change has to be made before the press that it should affect. The expected
 * amounts follow from the cash that each player starts with.
 */
import { expect, type Page, test } from '@playwright/test'
import type { PaymentAccount } from '@quorvex/api'
import { expectAccessible } from './accessible'
import { bid, gameOnBoard } from './games'
import { button } from './locators'
import { control, newPlayer, openAs, sendAs, type TestPlayer } from './service'

/**
 * The dialog is looked up at each use, so this also works before it is open. Actions fail if two
 * dialogs are open at once.
 */
const sheet = (page: Page) => page.getByRole('dialog')

const changeWallet = (player: TestPlayer, stages: object) =>
  control('/payments', { player_id: player.player_id, ...stages })

/** Creates a player whose wallet is set up, with a bank account, a card and PayPal. */
async function playerWithWallet(cash: number, stages: object = {}) {
  const player = await newPlayer({ cash })
  // The stages come last, so a test can replace these defaults. A list of methods replaces the
  // whole list and isn't added to it.
  await changeWallet(player, { pin: '2468', methods: ['bank', 'card'], ...stages })
  return player
}

const LOCATION = { permission: 'granted', latitude: 39.74, longitude: -104.99 }

test.beforeEach(async ({ page }) => {
  const device = JSON.stringify({ location: LOCATION })
  await page.addInitScript(script => localStorage.setItem('scripted-device', script), device)
})

async function payWith(page: Page, method: RegExp) {
  // The button shows the current method. Pressing it opens the list from which the other one is
  // chosen.
  await button(sheet(page), /^Pay with/).click()
  await button(sheet(page), method).click()
}

test('a player without enough cash for an order can add funds from the ticket', async ({
  page,
}) => {
  const { game, away, board } = await gameOnBoard()
  // A bid of 60 cents on the home team is what makes the away team available at 40 cents, since
  // the two prices add up to a dollar.
  await bid(game, 'Winner', 'home', 0.6)
  await openAs(page, await playerWithWallet(10), board)
  await button(page, `${away} to win at 40 cents`).click()
  await button(page, 'Amount 0 dollars').click()
  // The amount is typed key by key, as 2, 2, point, 5, and then confirmed with Enter.
  for (const key of [...'22.5', 'Enter']) await page.keyboard.press(key)
  await button(page, 'Add funds').click()

  // The order costs $22.50 and the player has $10.00, which leaves $12.50. The suggested deposit
  // of $25 covers that.
  await expect(page.getByText("You're $12.50 short for this order.")).toBeVisible()
  await expect(sheet(page).getByLabel('Amount')).toHaveValue('25')
  await payWith(page, /VISA/)
  await sheet(page)
    .getByLabel(/^Security code/)
    .fill('123')
  await sheet(page).getByRole('checkbox').click()
  await button(sheet(page), 'Deposit $25.00').click()
  await expect(page.getByText('$25.00 is ready to trade.')).toBeVisible()
  await button(sheet(page), 'Done').click()
  await expect(page).toHaveURL(board)
})

test('a deposit that PayPal has declined can be retried without filling in the form again', async ({
  page,
}) => {
  const player = await playerWithWallet(0)
  await openAs(page, player, '/wallet?view=deposit')
  await sheet(page).getByLabel('Amount').fill('30')
  await payWith(page, /PayPal/)
  await sheet(page).getByRole('checkbox').click()
  for (const answer of ['Decline', 'Approve']) {
    // In the second round the app's own window is blocked, so this wait lasts until “Open the
    // page” is pressed.
    const popup = page.waitForEvent('popup')
    if (answer === 'Decline') await button(sheet(page), 'Deposit $30.00').click()
    else {
      // Has to come before the deposit is sent, because that press tries to open the window.
      await blockNextWindow(page)
      await button(sheet(page), 'Deposit $30.00').click()
      await button(sheet(page), 'Open the page').click()
    }
    const payPal = await popup
    // Less of the deposit is available at once than the app promised when the player sent it.
    if (answer === 'Approve') await changeWallet(player, { instant_limit: 10 })
    await payPal.getByRole('button', { name: answer }).click()
    // The rest of the loop deals with the declined payment only.
    if (answer === 'Approve') break
    await expect(page.getByText('Deposit failed')).toBeVisible()
    // The app closes the window that it opened.
    await expect.poll(() => payPal.isClosed()).toBe(true)
    await button(sheet(page), 'Try again').click()
  }
  // The deposit was $30, but the limit was lowered to $10 just before the approval, so only $10
  // may be announced as ready.
  await expect(page.getByText('$10.00 is ready to trade now.')).toBeVisible()
})

test('a withdrawal is sent only after the right PIN, and a wrong PIN doesn’t sign the player out', async ({
  page,
}) => {
  const player = await playerWithWallet(200, { methods: ['bank', 'card', 'bank'] })
  await openAs(page, player, '/wallet')
  await button(page, 'Withdraw').click()
  const { accounts } = await sendAs(player, 'GET', '/payments/v1/accounts/me')
  // Finds the bank account that isn't the default, so that the test can tell whether the player's
  // choice is respected.
  const other = accounts.find(
    ({ account_type, default_account, ibt_placeholder }: PaymentAccount) =>
      account_type === 'ach' && !default_account && !ibt_placeholder,
  )
  await button(sheet(page), /^To /).click()
  await expect(sheet(page).getByText(other.account_label)).toBeVisible()
  await sheet(page).getByLabel('Amount').fill('0.5')
  await expect(page.getByText('Minimum withdrawal is $1.')).toBeVisible()
  await expectAccessible(page)
  // The player has $200, so this is too much and the button must be disabled.
  await sheet(page).getByLabel('Amount').fill('250')
  await expect(button(sheet(page), 'Withdraw $250.00')).toBeDisabled()
  // This takes the focus out of the field, which corrects the amount to the available cash.
  await button(sheet(page), 'Withdraw $250.00').click({ force: true })
  await expect(sheet(page).getByLabel('Amount')).toHaveValue('200')
  await button(sheet(page), '$50').click()
  await button(sheet(page), 'Withdraw $50.00').click()

  const pin = sheet(page).getByLabel('PIN', { exact: true })
  await expect(pin).toBeFocused()
  // The PIN that playerWithWallet has set is 2468.
  await pin.fill('1357')
  await button(sheet(page), 'Confirm').click()
  await expect(page.getByText('That is not your PIN.')).toBeVisible()
  await expectAccessible(page)
  await expect(pin).toHaveValue('')
  // Set after the wrong PIN, so that the withdrawal with the right one is the one declined.
  await changeWallet(player, { next: 'decline' })
  await pin.fill('2468')
  await pin.press('Enter')
  await expect(page.getByText("That didn't go through")).toBeVisible()
  await expectAccessible(page)

  await button(sheet(page), 'Done').click()
  await button(page, 'Withdraw').click()
  await button(sheet(page), '$50').click()
  await button(sheet(page), 'Withdraw $50.00').click()
  await pin.fill('2468')
  await pin.press('Enter')
  await expect(sheet(page).getByText('On its way', { exact: true })).toBeVisible()
  await button(sheet(page), 'Done').click()
  // Only the second withdrawal counts: 200 − 50 = 150. The declined one must not reduce the cash.
  await expect(page.getByTestId('available-to-trade')).toHaveText('$150.00')
  const { transactions } = await sendAs(player, 'GET', '/payments/v1/orders/me')
  const sent = { account_id: other.account_id }
  // The latest transaction comes first. The list must have exactly these two entries, which also
  // shows that the wrong PIN sent nothing.
  expect(transactions).toMatchObject([sent, { ...sent, status: 'failed' }])
  // The amounts are converted because the service may send them as text.
  expect(transactions.map(({ amount }: { amount: unknown }) => Number(amount))).toEqual([50, 50])

  const account_snooze = { account_id: other.account_id, snooze_days: 1 }
  await sendAs(player, 'POST', '/payments/v1/snoozes/account/create', { account_snooze })
  await button(page, 'Withdraw').click()
  // The account isn't chosen again, so the dialog has to offer the one used last for the message
  // about the pause to appear.
  await button(sheet(page), '$50').click()
  await expect(page.getByText(/^You paused this account until /)).toBeVisible()
  await expect(button(sheet(page), 'Withdraw $50.00')).toBeDisabled()
})

/** Blocks the next window, as some browsers do when the player's press was too long ago. */
async function blockNextWindow(page: Page) {
  await page.evaluate(() => {
    const { open } = window
    // The replacement puts the real function back when it is first called, so only one window is
    // blocked. Browsers also return null for a window that they block.
    window.open = () => {
      window.open = open
      return null
    }
  })
}

test('the pages of the wallet are accessible', async ({ page }) => {
  await openAs(page, await playerWithWallet(50, { instant_limit: 10 }), '/wallet')
  await expect(button(page, 'All limits')).toBeVisible()
  await expectAccessible(page)
  await button(page, 'All limits').click()
  await expect(page.getByText('Instant limit')).toBeVisible()
  await expectAccessible(page)
  await button(page, 'Back to the wallet').click()
  await button(page, 'Deposit').click()
  await payWith(page, /VISA/)
  await expectAccessible(page)
  // Switches from the card to PayPal in the same dialog, so the deposit needs the other window.
  await payWith(page, /PayPal/)
  await sheet(page).getByRole('checkbox').click()
  await button(sheet(page), /^Deposit/).click()
  // Nobody answers in the window that has opened, so the dialog stays at this step while it is
  // checked.
  await expect(page.getByText('Finish at your bank')).toBeVisible()
  await expectAccessible(page)
})
