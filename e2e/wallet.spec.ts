import { expect, type Page, test } from '@playwright/test'
import type { PaymentAccount } from '@quorvex/api'
import { expectAccessible } from './accessible'
import { bid, gameOnBoard } from './games'
import { button, confirmOrder } from './roles'
import { control, enterPassword, newPlayer, openAs, sendAs, type TestPlayer } from './service'

const sheet = (page: Page) => page.getByRole('dialog')

const stage = (player: TestPlayer, stages: object) =>
  control('/payments', { player_id: player.player_id, ...stages })

/** A verified player whose wallet is set up, with a bank, a card and PayPal in it. */
async function playerWithWallet(cash: number, stages: object = {}) {
  const player = await newPlayer({ cash })
  await stage(player, { pin: '2468', methods: ['bank', 'card'], ...stages })
  return player
}

const PLACE = { permission: 'granted', latitude: 39.74, longitude: -104.99 }

test.beforeEach(async ({ page }) => {
  const device = JSON.stringify({ location: PLACE })
  await page.addInitScript(script => localStorage.setItem('scripted-device', script), device)
})

async function payWith(page: Page, method: RegExp) {
  await button(sheet(page), /^Pay with/).click()
  await button(sheet(page), method).click()
}

for (const width of [390, 1440]) {
  test(`who lacks cash adds it from the ticket, and comes back to place the order, ${width} wide`, async ({
    page,
  }) => {
    await page.setViewportSize({ width, height: 844 })
    const { game, away, board } = await gameOnBoard()
    await bid(game, 'Winner', 'home', 0.6)
    const player = await playerWithWallet(10)
    await openAs(page, player, board)
    await button(page, `${away} to win at 40 cents`).click()
    await button(page, 'Amount 0 dollars').click()
    for (const key of [...'22.5', 'Enter']) await page.keyboard.press(key)
    await button(page, 'Add funds').click()

    await expect(page.getByText("You're $12.50 short for this order.")).toBeVisible()
    const { player_id } = player
    const order_context_hash = game.outcomes[0]?.order_context_hash
    await control('/orders', { player_id, order_context_hash, price: 0.1, amount: 5 })
    await expect(page.getByText("You're $17.50 short for this order.")).toBeVisible()
    await expect(sheet(page).getByLabel('Amount')).toHaveValue('25')
    await fillInCard(page)
    await button(sheet(page), 'Deposit $25.00').click()
    await expect(page.getByText('$25.00 is ready to trade.')).toBeVisible()
    await button(sheet(page), 'Done').click()

    await expect(button(page, 'Amount 22.5 dollars')).toBeVisible()
    await confirmOrder(page)
    await expect(page.getByText(/^(Filled|Partly filled)/).first()).toBeVisible()
  })
}

test('who lacks cash for a contest reads what covers it, adds that, and joins', async ({
  page,
}) => {
  const player = await playerWithWallet(10, { instant_limit: 30 })
  const { engagement_key } = await control<{ engagement_key: string }>('/contests', {
    engagement_type: 'bracket',
    buy_in: 40,
  })
  await openAs(page, player, `/contests/${encodeURIComponent(engagement_key)}`)
  await button(page, 'Add funds').click()
  await expect(page.getByText("You're $30.00 short for this contest.")).toBeVisible()
  await expect(button(sheet(page), '$30 · covers it')).toBeVisible()
  await sheet(page).getByLabel('Amount').fill('25')
  await expect(page.getByText("This deposit won't cover this contest")).toBeVisible()
  await button(sheet(page), '$30 · covers it').click()
  await expect(page.getByText("This deposit won't cover this contest")).toBeHidden()
  await fillInCard(page)
  await button(sheet(page), 'Deposit $30.00').click()
  await expect(page.getByText('$30.00 is ready to trade.')).toBeVisible()
  await button(sheet(page), 'Done').click()
  await page.getByTestId('join-contest').click()
  await expect(page.getByText("You're in.")).toBeVisible()
})

test('a deposit says what it costs and what is held, and the balance follows', async ({ page }) => {
  const player = await playerWithWallet(0, { instant_limit: 40 })
  await openAs(page, player, '/wallet')
  await button(page, 'Deposit').click()
  await sheet(page).getByLabel('Amount').fill('100')
  await payWith(page, /VISA/)
  await expect(sheet(page).getByText('$104.50')).toBeVisible()
  await sheet(page)
    .getByLabel(/^Security code/)
    .fill('123')
  await sheet(page).getByRole('checkbox').click()
  await button(sheet(page), 'Deposit $100.00 · $60.00 held').click()
  const isReady = page.getByText('$40.00 is ready to trade now.')
  await expect(isReady).toBeVisible()

  const available = page.getByTestId('available-to-trade')
  await expect(available).toHaveText('$40.00')
  const clearing = button(page, /^Clearing/)
  await expect(clearing).toBeVisible()
  await stage(player, { clear: true })
  await expect(available).toHaveText('$100.00')
  await expect(clearing).toBeHidden()
  await expect(isReady).toBeVisible()
  await button(sheet(page), 'Done').click()
  await button(page, 'Deposit').click()
  await expect(sheet(page).getByLabel('Amount')).toHaveValue('25')
})

test('a browser that refuses the location says how to allow it, and the deposit goes on', async ({
  page,
}) => {
  const allow = (permission: string) => {
    const device = JSON.stringify({ location: { ...PLACE, permission } })
    return page.evaluate(script => localStorage.setItem('scripted-device', script), device)
  }
  await openAs(page, await playerWithWallet(10), '/wallet')
  await allow('denied')
  await button(page, 'Deposit').click()
  await expect(page.getByText(/Allow Location for this page/)).toBeVisible()
  await allow('granted')
  await button(page, 'Check again').click()
  await expect(page.getByText('Location needed')).toBeHidden()
})

test('where no real money may come in, a deposit says so first, and withdrawals go out', async ({
  page,
}) => {
  const utah = { ...PLACE, latitude: 40.76, longitude: -111.89 }
  const device = JSON.stringify({ location: utah })
  await page.addInitScript(script => localStorage.setItem('scripted-device', script), device)
  await openAs(page, await playerWithWallet(40), '/wallet')
  await button(page, 'Deposit').click()
  await expect(sheet(page).getByText('Real-money trading isn’t available in Utah.')).toBeVisible()
  await sheet(page).getByRole('checkbox').click()
  await expect(button(sheet(page), 'Deposit')).toBeDisabled()
  await page.keyboard.press('Escape')
  await button(page, 'Withdraw').click()
  await button(sheet(page), 'All · $40.00').click()
  await expect(button(sheet(page), 'Withdraw $40.00')).toBeEnabled()
})

test('PayPal may say no, then yes, and everything typed is still there', async ({ page }) => {
  await openAs(page, await playerWithWallet(0), '/wallet?view=deposit')
  await sheet(page).getByLabel('Amount').fill('30')
  await payWith(page, /PayPal/)
  await sheet(page).getByRole('checkbox').click()
  for (const answer of ['Decline', 'Approve']) {
    const opened = page.waitForEvent('popup')
    if (answer === 'Decline') await button(sheet(page), 'Deposit $30.00').click()
    else {
      await blockNextWindow(page)
      await button(sheet(page), 'Deposit $30.00').click()
      await button(sheet(page), 'Open the page').click()
    }
    const payPal = await opened
    await payPal.getByRole('button', { name: answer }).click()
    if (answer === 'Approve') break
    await expect(page.getByText('Deposit failed')).toBeVisible()
    // The app closes the window that it opened.
    await expect.poll(() => payPal.isClosed()).toBe(true)
    await button(sheet(page), 'Try again').click()
  }
  await expect(page.getByText('$30.00 is ready to trade.')).toBeVisible()
})

test('a deposit that is approved before its cancellation arrives is told, and no second one begins', async ({
  page,
}) => {
  const player = await playerWithWallet(0)
  await openAs(page, player, '/wallet?view=deposit')
  await payWith(page, /PayPal/)
  await sheet(page).getByRole('checkbox').click()
  // Only the cancellation hears of the approval.
  await page.route('**/transactions/transaction/*', route => route.abort())
  const opened = page.waitForEvent('popup')
  await button(sheet(page), 'Deposit $25.00').click()
  const payPal = await opened
  // What has just appeared takes no press: the button must be there before the player is back.
  await expect(button(sheet(page), 'Cancel this deposit')).toBeVisible()
  await payPal.getByRole('button', { name: 'Approve' }).click()
  await expect(payPal.getByText('Approved')).toBeVisible()
  await button(sheet(page), 'Cancel this deposit').click()
  await expect(sheet(page).getByText('Cancelling', { exact: true })).toBeVisible()
  await expect(button(sheet(page), 'Deposit $25.00')).toBeHidden()
  await page.unroute('**/transactions/transaction/*')
  await expect(page.getByText('$25.00 is ready to trade.')).toBeVisible()
})

test('cleared cash goes out once, after the right PIN, and a wrong one signs nobody out', async ({
  page,
}) => {
  const player = await playerWithWallet(200, { methods: ['bank', 'card', 'bank'] })
  await openAs(page, player, '/wallet')
  await button(page, 'Withdraw').click()
  const { accounts } = await sendAs(player, 'GET', '/payments/v1/accounts/me')
  const other = accounts.find(
    ({ account_type, default_account, ibt_placeholder }: PaymentAccount) =>
      account_type === 'ach' && !default_account && !ibt_placeholder,
  )
  await button(sheet(page), /^To /).click()
  await expect(sheet(page).getByText(other.account_label)).toBeVisible()
  await sheet(page).getByLabel('Amount').fill('250')
  await expect(button(sheet(page), 'Withdraw $250.00')).toBeDisabled()
  await sheet(page).getByLabel('Amount').blur()
  await expect(sheet(page).getByLabel('Amount')).toHaveValue('200')
  await button(sheet(page), '$50').click()
  await button(sheet(page), 'Withdraw $50.00').click()

  const pin = sheet(page).getByLabel('PIN', { exact: true })
  await expect(pin).toBeFocused()
  await pin.fill('1357')
  await button(sheet(page), 'Confirm').click()
  await expect(page.getByText('That is not your PIN.')).toBeVisible()
  await expect(pin).toHaveValue('')
  await pin.fill('2468')
  await pin.press('Enter')
  await expect(sheet(page).getByText('On its way', { exact: true })).toBeVisible()
  await button(sheet(page), 'Done').click()
  await expect(page.getByTestId('available-to-trade')).toHaveText('$150.00')
  const { transactions } = await sendAs(player, 'GET', '/payments/v1/orders/me')
  expect(transactions).toEqual([expect.objectContaining({ account_id: other.account_id })])
})

test('who has no bank to send money to connects one, and may withdraw', async ({ page }) => {
  const player = await playerWithWallet(60, { methods: ['card'] })
  await openAs(page, player, '/wallet?view=withdraw')
  await expect(page.getByText(/^Your VISA .* and PayPal can only be used to add/)).toBeVisible()
  await button(sheet(page), 'Connect bank').click()
  const opened = page.waitForEvent('popup')
  await button(page, 'Continue to your bank').click()
  const bank = await opened
  await bank.getByRole('button', { name: 'Link this account' }).click()
  await expect(page.getByText('Bank connected')).toBeVisible()
  await button(page, 'Withdraw').click()
  await expect(button(sheet(page), 'All · $60.00')).toBeVisible()
})

test('a bank without a known number is asked for it before the PIN', async ({ page }) => {
  const player = await playerWithWallet(60, { methods: ['bank', 'unnumbered bank'] })
  await openAs(page, player, '/wallet?view=withdraw')
  await button(sheet(page), /^To /).click()
  await button(sheet(page), '$50').click()
  await expect(button(sheet(page), 'Withdraw $50.00')).toBeDisabled()
  await button(sheet(page), 'Add').click()
  await sheet(page).getByLabel('Routing Number').fill('021000021')
  await sheet(page).getByLabel('Account Number').fill('9876543210')
  await button(sheet(page), 'Save and continue').click()
  await expect(sheet(page).getByText('Harbor Savings Bank ****3210')).toBeVisible()
  await button(sheet(page), 'Withdraw $50.00').click()
  await expect(sheet(page).getByLabel('PIN', { exact: true })).toBeVisible()
})

test('a paused bank says so before anything is withdrawn to it', async ({ page }) => {
  const player = await playerWithWallet(60, { methods: ['bank'] })
  const { accounts } = await sendAs(player, 'GET', '/payments/v1/accounts/me')
  const { account_id } = accounts.find(({ ach_detail }: PaymentAccount) => ach_detail)
  const account_snooze = { account_id, snooze_days: 7 }
  await sendAs(player, 'POST', '/payments/v1/snoozes/account/create', { account_snooze })
  await openAs(page, player, '/wallet?view=withdraw')
  await expect(sheet(page).getByText(/^Paused until/)).toBeVisible()
  await button(sheet(page), '$50').click()
  await expect(button(sheet(page), 'Withdraw $50.00')).toBeDisabled()
})

test('the last withdrawal of a week is told to have gone before the next one is refused', async ({
  page,
}) => {
  await openAs(page, await playerWithWallet(90), '/wallet?view=withdraw')
  for (const amount of ['10', '20', '30']) {
    await sheet(page).getByLabel('Amount').fill(amount)
    await button(sheet(page), `Withdraw $${amount}.00`).click()
    await sheet(page).getByLabel('PIN', { exact: true }).fill('2468')
    await button(sheet(page), 'Confirm').click()
    await expect(page.getByTestId('available-to-trade')).toHaveText(/^\$(80|60|30)\.00$/)
    await expect(sheet(page).getByText('On its way', { exact: true })).toBeVisible()
    await button(sheet(page), 'Done').click()
    await button(page, 'Withdraw').click()
  }
  await expect(sheet(page).getByText('Weekly withdrawal limit reached')).toBeVisible()
})

/**
 * The form has to tell the fee by what the limits or the account say of it: that of the transfer itself
 * isn't answered before the returned function is called. It is ten percent.
 */
async function hideFee(page: Page, transfer: 'deposit' | 'instant_withdraw', failures = 0) {
  let tell = () => {}
  const isTold = new Promise<void>(resolve => (tell = resolve))
  let failuresLeft = failures
  await page.route(`**/payments/v1/items/identifier/${transfer}`, async route => {
    failuresLeft -= 1
    if (failuresLeft >= 0) return route.abort()
    await isTold
    const response = await route.fetch()
    const { item } = await response.json()
    await route.fulfill({ response, json: { item: { ...item, processing_fee: 0.1 } } })
  })
  return tell
}

test('no order leaves the app when its fee isn’t the one that was shown', async ({ page }) => {
  const orders: string[] = []
  page.on('request', request => {
    if (request.url().includes('/payments/v1/orders/order')) orders.push(request.url())
  })
  const hasChanged = page.getByText('The fee has changed. Check the total, then try again.')
  // The deposit's form waits until it has asked: once, and once more.
  const tellDepositFee = await hideFee(page, 'deposit', 2)
  const tellWithdrawalFee = await hideFee(page, 'instant_withdraw')
  await openAs(page, await playerWithWallet(100), '/wallet?view=deposit')
  await payWith(page, /PayPal/)
  await sheet(page).getByRole('checkbox').click()
  await button(sheet(page), 'Deposit $25.00').click()
  tellDepositFee()
  await expect(hasChanged).toBeVisible()

  await page.goto('/wallet?view=withdraw')
  await button(sheet(page), '$50').click()
  await button(sheet(page), 'Withdraw $50.00').click()
  tellWithdrawalFee()
  await sheet(page).getByLabel('PIN', { exact: true }).fill('2468')
  await button(sheet(page), 'Confirm').click()
  await expect(hasChanged).toBeVisible()
  expect(orders).toEqual([])
})

/** Some browsers open no window once the player's press is too long ago. */
async function blockNextWindow(page: Page) {
  await page.evaluate(() => {
    const { open } = window
    window.open = () => {
      window.open = open
      return null
    }
  })
}

/** All that a deposit by card asks for. */
async function fillInCard(page: Page) {
  await payWith(page, /VISA/)
  await sheet(page)
    .getByLabel(/^Security code/)
    .fill('123')
  await sheet(page).getByRole('checkbox').click()
}

test('an answer lost on the way is looked for, and the money moves once', async ({ page }) => {
  const player = await playerWithWallet(0)
  await openAs(page, player, '/wallet?view=deposit')
  await fillInCard(page)
  const { player_id } = player
  await control('/faults', { player_id, path: '/payments/v1/orders/order', drop: 'answer' })
  await button(sheet(page), 'Deposit $25.00').click()
  await expect(page.getByText('$25.00 is ready to trade.')).toBeVisible()
})

test('a deposit that never arrives can be left, is no second one when it is opened again, and is then paid once', async ({
  page,
}) => {
  await page.clock.install()
  const player = await playerWithWallet(0)
  await openAs(page, player, '/wallet')
  await button(page, 'Deposit').click()
  await fillInCard(page)
  await page.route('**/orders/order/create', route => route.abort())
  await button(sheet(page), 'Deposit $25.00').click()
  await expect(sheet(page).getByText('No answer yet')).toBeVisible()
  await button(sheet(page), 'Close').click()
  await expect(sheet(page)).toBeHidden()
  await button(page, 'Deposit').click()
  await expect(sheet(page).getByText('No answer yet')).toBeVisible()

  await page.clock.fastForward(40_000)
  await expect(sheet(page).getByText('Not confirmed')).toBeVisible()
  await page.unroute('**/orders/order/create')
  await button(sheet(page), 'Try again').click()
  await button(sheet(page), 'Deposit $25.00').click()
  await expect(page.getByText('$25.00 is ready to trade.')).toBeVisible()
})

test('a deposit that the service gets to late is told on its sheet, and isn’t paid twice unasked', async ({
  page,
}) => {
  await page.clock.install()
  const player = await playerWithWallet(0)
  await openAs(page, player, '/wallet?view=deposit')
  const pay = async () => {
    await fillInCard(page)
    await button(sheet(page), 'Deposit $25.00').click()
  }
  let order: object = {}
  await page.route('**/orders/order/create', route => {
    order = route.request().postDataJSON()
    return route.abort()
  })
  await pay()
  await expect(sheet(page).getByText('No answer yet')).toBeVisible()
  await page.clock.fastForward(40_000)
  await expect(sheet(page).getByText('Not confirmed')).toBeVisible()
  await sendAs(player, 'POST', '/payments/v1/orders/order/create', order)
  await expect(sheet(page).getByText('$25.00 is ready to trade.')).toBeVisible()
  const isTold = page.getByText(/^Your payment got through/)
  await expect(async () => {
    await page.clock.runFor(1_000)
    await expect(isTold.last()).toBeVisible({ timeout: 100 })
  }).toPass()

  // Not sooner: what the page asks for at that moment may never be answered.
  await page.unroute('**/orders/order/create')
  await page.goto('/wallet?view=deposit')
  await pay()
  await expect(page.getByText('An earlier payment went through')).toBeVisible()
  await button(page, 'Don’t send it').click()
  await expect(button(sheet(page), 'Deposit $25.00')).toBeVisible()
  const { item_orders } = await sendAs(player, 'GET', '/payments/v1/orders/me')
  expect(item_orders).toHaveLength(1)
})

test('what went in elsewhere, or was called off, shows in the open wallet', async ({ page }) => {
  const player = await playerWithWallet(40)
  await openAs(page, player, '/wallet')
  const withdrawable = page.getByText(/^Withdrawable\$/)
  await expect(withdrawable).toHaveText('Withdrawable$40.00')
  await depositElsewhere(player)
  await expect(page.getByTestId('available-to-trade')).toHaveText('$65.00')
  await expect(button(page, /^Clearing/)).toBeVisible()
  await expect(withdrawable).toHaveText('Withdrawable$40.00')

  await button(page, 'Deposit').click()
  await payWith(page, /PayPal/)
  await sheet(page).getByRole('checkbox').click()
  await button(sheet(page), 'Deposit $25.00').click()
  await button(sheet(page), 'Cancel this deposit').click()
  await expect(sheet(page).getByText('Add funds')).toBeVisible()
  await page.keyboard.press('Escape')
  await expect(page.getByText(/Cancelled$/)).toBeVisible()
})

/** Pays $25 by card, as the player's other device would. */
async function depositElsewhere(player: TestPlayer, times = 1) {
  const { accounts } = await sendAs(player, 'GET', '/payments/v1/accounts/me')
  const { player_addresses } = await sendAs(player, 'GET', '/players/v1/players/addresses/me')
  const isCard = ({ account_type }: { account_type: string }) => account_type === 'card'
  const total = 26.13
  const pay = (time: number) =>
    sendAs(player, 'POST', '/payments/v1/orders/order/create', {
      item_order: {
        items: [{ item_id: '901', quantity: 1, amount: 25 }],
        amount: 25,
        total_amount: total,
        location: { latitude: 39.74, longitude: -104.99 },
      },
      transaction: {
        account_id: accounts.find(isCard).account_id,
        amount: total,
        cvv: '123',
        qv_client_id: `${player.player_id}${time}`,
        billing_address_id: player_addresses[0].player_address_id,
      },
    })
  await Promise.all(Array.from({ length: times }, (_, time) => pay(time)))
}

test('each press for more of the activity shows more of it', async ({ page }) => {
  const player = await playerWithWallet(0)
  await depositElsewhere(player, 32)
  await openAs(page, player, '/wallet')
  await button(page, 'See all').click()
  for (const count of [10, 20, 30, 32]) {
    await expect(page.getByText('$26.13')).toHaveCount(count)
    if (count < 32) await button(page, 'Load more').click()
  }
  await expect(button(page, 'Load more')).toBeHidden()
})

/** Comes to the deposit from another page of the app, which stays beneath it. */
async function openDepositFromPortfolio(page: Page) {
  await button(page, /Open your wallet/).click()
  await button(page, 'Open wallet').click()
  await button(page, 'Deposit').click()
}

test('who goes Back while a deposit is being sent, or approved, hears how it ended', async ({
  page,
}) => {
  const player = await playerWithWallet(10)
  await openAs(page, player, '/portfolio')
  await openDepositFromPortfolio(page)
  await fillInCard(page)
  await control('/faults', {
    player_id: player.player_id,
    path: '/payments/v1/orders/order',
    status: 422,
    body: { message: 'Your bank said no.' },
    delay_ms: 3_000,
  })
  await button(sheet(page), 'Deposit $25.00').click()
  await expect(sheet(page).getByText('Depositing')).toBeVisible()
  // Back itself would find the sheet, which can't be left now; the list behind it leads to the page.
  const leave = () => page.evaluate(() => history.go(-1))
  await leave()
  await expect(page.getByText('Your bank said no.')).toBeVisible()

  await openDepositFromPortfolio(page)
  await payWith(page, /PayPal/)
  await sheet(page).getByRole('checkbox').click()
  const opened = page.waitForEvent('popup')
  await button(sheet(page), 'Deposit $25.00').click()
  await expect(sheet(page).getByText('Finish at your bank')).toBeVisible()
  await leave()
  await button(await opened, 'Approve').click()
  const isTold = page.getByText(/^Your payment got through/)
  await expect(isTold.last()).toBeVisible()
})

test('a payment left at the provider’s page is told of once, can be taken up again, and be cancelled', async ({
  page,
}) => {
  const player = await playerWithWallet(0)
  const begin = async () => {
    await payWith(page, /PayPal/)
    await sheet(page).getByRole('checkbox').click()
    const opened = page.waitForEvent('popup')
    await button(sheet(page), 'Deposit $25.00').click()
    const payPal = await opened
    await expect(sheet(page).getByText('Finish at your bank')).toBeVisible()
    // The device remembers it, a moment later.
    const kept = () => page.evaluate(() => JSON.stringify({ ...localStorage }))
    await expect.poll(kept).toContain('isTold')
    await payPal.close()
  }
  await openAs(page, player, '/wallet?view=deposit')
  await begin()
  await page.reload()
  const resumed = page.waitForEvent('popup')
  await button(sheet(page), 'Continue').click()
  await button(await resumed, 'Approve').click()
  const isTold = page.getByText(/^Your payment got through/)
  await expect(isTold.last()).toBeVisible()
  await expect(button(sheet(page), 'Continue')).toBeHidden()

  await begin()
  await page.goto('/wallet')
  await button(page, 'See all').click()
  await expect(button(page, 'Cancel')).toBeVisible()
  await expectAccessible(page)
  await button(page, 'Cancel').click()
  await expect(page.getByText('That transfer was cancelled.').last()).toBeVisible()
  await expect(page.getByText('Cancelled', { exact: true })).toBeVisible()
  await expect(button(page, 'Cancel')).toBeHidden()
})

test('a session that ends during a deposit says how it ended, and signing in leads back to it', async ({
  page,
}) => {
  const player = await playerWithWallet(10)
  await openAs(page, player, '/portfolio')
  await openDepositFromPortfolio(page)
  await sheet(page).getByLabel('Amount').fill('45')
  await payWith(page, /PayPal/)
  await sheet(page).getByRole('checkbox').click()
  await control('/tokens', { player_id: player.player_id, action: 'revoke' })
  await button(sheet(page), 'Deposit $45.00').click()
  await expect(page.getByText(/Nothing was charged/).last()).toBeVisible()
  await button(page, 'Sign in').click()
  await button(page, 'Sign in with a password').click()
  await enterPassword(page, player)
  await expect(sheet(page).getByLabel('Amount')).toHaveValue('45')
})

test('calls that hang hold up neither the balance nor the way to a deposit', async ({ page }) => {
  await page.route(/\/(orders|limits|items|addresses)\//, () => undefined)
  await openAs(page, await playerWithWallet(12), '/wallet')
  await expect(page.getByTestId('available-to-trade')).toHaveText('$12.00')
  await expect(button(page, 'Deposit')).toBeVisible()
})

test('a deposit waits neither for the activity nor for the limits that players set themselves', async ({
  page,
}) => {
  await page.route(/\/(orders\/me|limits\/account|snoozes)/, () => undefined)
  await openAs(page, await playerWithWallet(12), '/wallet?view=deposit')
  await expect(sheet(page).getByLabel('Amount')).toHaveValue('25')
})

test('while payments are down the wallet says so, and opens once they are back', async ({
  page,
}) => {
  await page.route('**/payments/**', route => route.fulfill({ status: 503 }))
  await openAs(page, await playerWithWallet(12), '/wallet')
  await expect(page.getByText('Your wallet could not be opened')).toBeVisible()
  await page.unroute('**/payments/**')
  await button(page, 'Try again').click()
  await expect(page.getByTestId('available-to-trade')).toHaveText('$12.00')
})

test('without the limits nothing can be withdrawn, and reading them again goes on', async ({
  page,
}) => {
  await page.route('**/limits/withdraw/**', route => route.fulfill({ status: 503 }))
  await openAs(page, await playerWithWallet(80), '/wallet?view=withdraw')
  await expect(page.getByText("Couldn't load what you can withdraw.")).toBeVisible()
  await page.unroute('**/limits/withdraw/**')
  await button(sheet(page), 'Try again').click()
  await expect(button(sheet(page), 'All · $80.00')).toBeVisible()
})

test('everybody can use the wallet', async ({ page }) => {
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
  await payWith(page, /PayPal/)
  await sheet(page).getByRole('checkbox').click()
  await button(sheet(page), /^Deposit/).click()
  await expect(page.getByText('Finish at your bank')).toBeVisible()
  await expectAccessible(page)
})

test('everybody can withdraw', async ({ page }) => {
  const player = await playerWithWallet(50)
  await openAs(page, player, '/wallet?view=withdraw')
  await sheet(page).getByLabel('Amount').fill('0.5')
  await expect(page.getByText('Minimum withdrawal is $1.')).toBeVisible()
  await expectAccessible(page)
  await button(sheet(page), '$50').click()
  await button(sheet(page), 'Withdraw $50.00').click()
  await sheet(page).getByLabel('PIN', { exact: true }).fill('1357')
  await button(sheet(page), 'Confirm').click()
  await expect(page.getByText('That is not your PIN.')).toBeVisible()
  await expectAccessible(page)
  await stage(player, { next: 'decline' })
  await sheet(page).getByLabel('PIN', { exact: true }).fill('2468')
  await button(sheet(page), 'Confirm').click()
  await expect(page.getByText("That didn't go through")).toBeVisible()
  await expectAccessible(page)
})
