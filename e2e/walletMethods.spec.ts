import { expect, type Page, test } from '@playwright/test'
import type { PaymentAccount } from '@quorvex/api'
import { expectAccessible } from './accessible'
import { button } from './roles'
import { control, newPlayer, openAs, sendAs, type TestPlayer } from './service'

const sheet = (page: Page) => page.getByRole('dialog')

/** A verified player whose wallet is open. */
async function playerWithWallet(methods: string[] = []) {
  const player = await newPlayer({ cash: 0 })
  await control('/payments', { player_id: player.player_id, pin: '2468', methods })
  return player
}

async function withoutAddress(player: TestPlayer) {
  const { player_addresses } = await sendAs(player, 'GET', '/players/v1/players/addresses/me')
  for (const { player_address_id } of player_addresses) {
    await sendAs(player, 'POST', '/players/v1/players/addresses/address/delete', {
      player_address_id,
    })
  }
  return player
}

test.beforeEach(async ({ page }) => {
  const place = { permission: 'granted', latitude: 39.74, longitude: -104.99 }
  const device = JSON.stringify({ location: place })
  await page.addInitScript(script => localStorage.setItem('scripted-device', script), device)
})

test('a first card, pasted with dashes, pays without a second question about the address', async ({
  page,
}) => {
  await openAs(page, await withoutAddress(await playerWithWallet()), '/wallet')
  await button(page, 'Add a payment method').click()
  await button(page, /^Credit \/ Debit Card/).click()
  await page.getByLabel('Street address').fill('9 Mill Lane')
  await page.getByLabel('City').fill('Albany')
  await page.getByLabel('State').fill('New York')
  await page.getByLabel('ZIP code').fill('12207')
  await button(page, 'Save address').click()

  await expect(page.getByText('9 Mill Lane, Albany, NY, 12207')).toBeVisible()
  await page.getByLabel('Card number').focus()
  await page.keyboard.insertText('4111-1111-1111-1234')
  await expect(page.getByLabel('Card number')).toHaveValue('4111 1111 1111 1234')
  await page.getByLabel('Expires', { exact: true }).fill('04/2039')
  await page.getByLabel('CVC').fill('123')
  await button(page, 'Add card').click()
  await expect(page.getByText('Card added')).toBeVisible()
  const kept = await page.evaluate(() => JSON.stringify({ ...localStorage, ...sessionStorage }))
  expect(kept + page.url()).not.toMatch(/4111[ -]?1111/)

  await button(page, 'Deposit').click()
  await expect(sheet(page).getByText('VISA ****1234').first()).toBeVisible()
  await expect(sheet(page).getByText('9 Mill Lane, Albany, NY, 12207')).toBeVisible()
  await sheet(page)
    .getByLabel(/^Security code/)
    .fill('123')
  await sheet(page).getByRole('checkbox').click()
  await button(sheet(page), 'Deposit $25.00').click()
  await expect(page.getByText('$25.00 is ready to trade.')).toBeVisible()
})

test('a limit, a pause and a removal hold at once', async ({ page }) => {
  const player = await playerWithWallet(['bank', 'card'])
  const before = await accountsOf(player)
  const card = before.find(({ account_type }) => account_type === 'card')
  await openAs(page, player, '/wallet')
  const openCard = () => button(page, /^VISA/).click()

  await openCard()
  await button(page, /^Set Limit/).click()
  await button(page, '$50').click()
  await button(page, 'Daily').click()
  await expect(page.getByText(/^It can’t be raised or removed before/)).toBeVisible()
  await page.getByRole('checkbox').click()
  await button(page, 'Set Limit').click()
  await expect(page.getByText('Spending limit set')).toBeVisible()
  await openDepositByCard(page, '60')
  await expect(sheet(page).getByText(/^Your spending limit on VISA .* leaves \$50/)).toBeVisible()
  await expect(button(sheet(page), 'Deposit')).toBeDisabled()
  await sheet(page).press('Escape')

  await openCard()
  await expect(page.getByText('$0.00 / $50.00 Daily')).toBeVisible()
  await expect(page.getByText(/^Holds until/)).toBeVisible()
  await expect(button(page, 'Remove spending limit')).toBeHidden()
  await button(page, /^Update Limit/).click()
  await expect(button(page, '$100')).toBeHidden()
  await button(page, 'Back to the wallet').click()

  await openCard()
  await button(page, /^Snooze/).click()
  await button(page, '7 days').click()
  await page.getByRole('checkbox').click()
  await button(page, 'Snooze Account').click()
  await expect(page.getByText('Account paused')).toBeVisible()
  await button(page, 'Deposit').click()
  await button(sheet(page), /^Pay with/).click()
  await expect(sheet(page).getByText(/^Paused until/)).toBeVisible()
  await expect(button(sheet(page), /^VISA/)).toBeHidden()
  const pausePath = `/payments/v1/snoozes/account/${card?.account_id}`
  const { account_snooze } = await sendAs(player, 'GET', pausePath)
  expect(account_snooze.snooze_days).toBe(7)
  await sheet(page).press('Escape')
  await sheet(page).press('Escape')

  await openCard()
  await expect(page.getByText('Account Snoozed')).toBeVisible()
  await button(page, /^Remove/).click()
  await button(sheet(page), 'Remove').click()
  await expect(page.getByText('Account removed').first()).toBeVisible()
  await expect(button(page, /^VISA/)).toBeHidden()
  const idOf = ({ account_id }: PaymentAccount) => account_id
  const others = before.filter(account => account !== card)
  expect((await accountsOf(player)).map(idOf)).toEqual(others.map(idOf))
})

async function accountsOf(player: TestPlayer): Promise<PaymentAccount[]> {
  return (await sendAs(player, 'GET', '/payments/v1/accounts/me')).accounts
}

async function openDepositByCard(page: Page, amount: string) {
  await button(page, 'Deposit').click()
  await sheet(page).getByLabel('Amount').fill(amount)
  await button(sheet(page), /^Pay with/).click()
  await button(sheet(page), /^VISA/).click()
}

async function depositByCard(page: Page, amount: string, billedTo?: string) {
  await openDepositByCard(page, amount)
  if (billedTo) {
    await button(sheet(page), /^Billing address/).click()
    await button(sheet(page), new RegExp(`^${billedTo}`)).click()
  }
  await sheet(page)
    .getByLabel(/^Security code/)
    .fill('123')
  await sheet(page).getByRole('checkbox').click()
  await button(sheet(page), /^Deposit \$/).click()
}

test('an expired card says so before anything is typed, and another one pays', async ({ page }) => {
  await openAs(page, await playerWithWallet(['expired card', 'card']), '/wallet')
  await expect(button(page, /^MASTERCARD .* Expired/)).toBeVisible()
  await button(page, 'Deposit').click()
  await expect(sheet(page).getByText(/^This card has expired/)).toBeVisible()
  await button(sheet(page), /^Pay with MASTERCARD .* Expired/).click()
  await expect(button(sheet(page), /^MASTERCARD/)).toBeHidden()
  await button(sheet(page), /^VISA/).click()
  await expect(sheet(page).getByText(/^This card has expired/)).toBeHidden()
})

test('what the service refuses stays as it was, and says why', async ({ page }) => {
  const player = await playerWithWallet(['bank', 'card'])
  const { player_id } = player
  await openAs(page, player, '/wallet')
  await button(page, /^VISA/).click()
  await button(page, /^Billing Address/).click()
  await button(page, 'New Address').click()
  await fillAddress(page, { name: 'Ada Low', street: '9 Mill Lane' })
  const refusal = { status: 409, body: { message: 'That address is gone.' } }
  await control('/faults', { player_id, path: '/payments/v1/accounts/account/address', ...refusal })
  await button(page, 'Save Address').click()
  await expect(page.getByText('That address is gone.', { exact: false })).toBeVisible()
  await expect(button(page, /^Billing Address/)).not.toContainText('Ada Low')

  // The next try bills the new one, and so does the next deposit.
  await button(page, /^Billing Address/).click()
  await button(page, /^Ada Low/).click()
  await expect(button(page, /^Billing Address Ada Low/)).toBeVisible()
  await control('/faults', {
    player_id,
    path: '/payments/v1/accounts/account/remove',
    status: 409,
    body: { message: 'A deposit is on its way.' },
  })
  await button(page, /^Remove/).click()
  await button(sheet(page), 'Remove').click()
  await expect(page.getByText('A deposit is on its way.')).toBeVisible()
  await button(page, 'Back to the wallet').click()
  await depositByCard(page, '25')
  await expect(page.getByText('$25.00 is ready to trade.')).toBeVisible()

  const accounts = await accountsOf(player)
  const billed = (type: string) =>
    accounts.find(({ account_type }) => account_type === type)?.default_billing_address_id
  const { player_addresses } = await sendAs(player, 'GET', '/players/v1/players/addresses/me')
  const [old, added] = player_addresses.map(
    ({ player_address_id }: { player_address_id: string }) => player_address_id,
  )
  expect([billed('ach'), billed('card')]).toEqual([old, added])
  const { transactions } = await sendAs(player, 'GET', '/payments/v1/orders/me')
  expect(transactions[0].billing_address_id).toBe(added)

  // Another address may pay once, though the card keeps its own.
  await button(sheet(page), 'Done').click()
  const [{ street }] = player_addresses
  await depositByCard(page, '25', street)
  await expect(page.getByText('$25.00 is ready to trade.')).toBeVisible()
  const [latest] = (await sendAs(player, 'GET', '/payments/v1/orders/me')).transactions
  expect(latest.billing_address_id).toBe(old)

  await button(sheet(page), 'Done').click()
  await button(page, /^VISA/).click()
  await button(page, /^Billing Address/).click()
  await button(page, 'Remove 9 Mill Lane').click()
  await expect(page.getByText(/^Billed there: VISA/)).toBeVisible()
  await button(sheet(page), 'Remove').click()
  await expect(page.getByText('Address removed').first()).toBeVisible()
  const left = await sendAs(player, 'GET', '/players/v1/players/addresses/me')
  expect(left.player_addresses).toMatchObject([{ player_address_id: old }])
})

async function fillAddress(page: Page, { name, street }: { name: string; street: string }) {
  await page.getByLabel('Name').fill(name)
  await page.getByLabel('Street').fill(street)
  await page.getByLabel('City').fill('Albany')
  await page.getByLabel('State').fill('New York')
  await page.getByLabel('ZIP Code').fill('12207')
  await expect(page.getByLabel('State')).toHaveValue('NY')
}

test('who adds an address and a bank for a deposit goes on with it', async ({ page }) => {
  await openAs(page, await playerWithWallet(['card']), '/wallet')
  await button(page, 'Deposit').click()
  await sheet(page).getByLabel('Amount').fill('40')
  await button(sheet(page), /^Billing address/).click()
  await button(sheet(page), 'Add an address').click()
  await fillAddress(page, { name: 'Ada Low', street: '9 Mill Lane' })
  for (const [state, problem] of [
    ['Colorodo', 'State must be a 2-letter code'],
    ['ZZ', 'There is no state “ZZ”'],
  ] as const) {
    await page.getByLabel('State').fill(state)
    await page.getByLabel('ZIP Code').focus()
    await expect(page.getByText(problem)).toBeVisible()
    await expect(button(page, 'Save Address')).toBeDisabled()
  }
  await page.getByLabel('State').fill('ny')
  await button(page, 'Save Address').click()
  await expect(sheet(page).getByText('9 Mill Lane, Albany, NY, 12207')).toBeVisible()

  await button(sheet(page), /^Pay with/).click()
  await button(sheet(page), 'Add an account').click()
  await button(page, /^Instant Bank Transfer/).click()
  const opened = page.waitForEvent('popup')
  await button(page, 'Continue to your bank').click()
  await button(await opened, 'Link this account').click()
  await expect(button(sheet(page), /^Pay with Harbor Savings Bank/)).toBeVisible()
  await expect(sheet(page).getByLabel('Amount')).toHaveValue('40')
})

test('a new deposit address is shown, and can be copied', async ({ page, context }) => {
  await context.grantPermissions(['clipboard-read', 'clipboard-write'])
  await openAs(page, await playerWithWallet(['card']), '/wallet')
  await button(page, 'Add').click()
  await button(page, /^Cryptocurrency/).click()
  await page.getByRole('radio', { name: /^Base/ }).click()
  await button(page, 'Generate Deposit Address').click()
  await expect(page.getByRole('heading', { name: /on Base/ })).toBeVisible()
  const address = page.getByText(/^0x[0-9a-f]{40}$/)
  await expect(address).toBeVisible()
  await button(page, 'Copy address').click()
  await expect(page.getByText('Address copied')).toBeVisible()
  expect(await page.evaluate(() => navigator.clipboard.readText())).toBe(
    await address.textContent(),
  )
})

test('while payments are down nothing typed is lost, and an answer lost is looked up', async ({
  page,
}) => {
  const player = await playerWithWallet(['card'])
  const { player_id } = player
  await openAs(page, player, '/wallet')
  await button(page, 'Add').click()
  await button(page, /^Credit \/ Debit Card/).click()
  await page.getByLabel('Card number').fill('5111 1111 1111 1118')
  await page.getByLabel('Expires', { exact: true }).fill('0439')
  await page.getByLabel('CVC').fill('123')

  // Failed at once, the next press would count as the second tap of a hasty finger.
  await page.route('**/payments/**', async route => {
    await new Promise(resolve => setTimeout(resolve, 500))
    await route.abort()
  })
  await button(page, 'Add card').click()
  await expect(page.getByText(/^We couldn’t find out whether it went through/)).toBeVisible()
  await expect(page.getByLabel('Card number')).toHaveValue('5111 1111 1111 1118')
  await page.unroute('**/payments/**')

  await control('/faults', { player_id, path: '/payments/v1/accounts/account', drop: 'answer' })
  await button(page, 'Add card').click()
  await expect(page.getByText('Card added')).toBeVisible()

  await page.route('**/payments/v1/limits/account/**', route => route.fulfill({ status: 503 }))
  await button(page, /^MASTERCARD/).click()
  await expect(page.getByText("Couldn't load the limits of this account.")).toBeVisible()
  await page.unroute('**/payments/v1/limits/account/**')
  await button(page, 'Try again').click()
  await expect(button(page, /^Set Limit/)).toBeVisible()
})

test('everybody can manage payment methods', async ({ page }) => {
  await openAs(page, await playerWithWallet(['card', 'crypto']), '/wallet')
  await depositByCard(page, '25')
  await button(sheet(page), 'Done').click()
  const back = () => button(page, 'Back to the wallet').click()

  await button(page, 'Add').click()
  await expectPage(page, 'Add Account')
  await button(page, /^Credit \/ Debit Card/).click()
  await expectPage(page, 'Add a card')
  await back()
  await button(page, 'Add').click()
  await button(page, /^Cryptocurrency/).click()
  await expectPage(page, 'Add Crypto Account')
  await back()
  await button(page, /^VISA/).click()
  await expect(page.getByText('Recent Transactions')).toBeVisible()
  await button(page, /^Billing Address/).click()
  await expectPage(page, 'Recent Transactions')
  await button(page, 'New Address').click()
  await expectPage(page, 'New Address')
  await button(page, /^Set Limit/).click()
  await expectPage(page, 'Set Spending Limit')
  await back()
  await button(page, /^VISA/).click()
  await button(page, /^Snooze/).click()
  await expectPage(page, 'Snooze Account')
})

async function expectPage(page: Page, heading: string) {
  await expect(page.getByRole('heading', { name: heading })).toBeVisible()
  await expectAccessible(page)
}
