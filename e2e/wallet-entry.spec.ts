import { expect, type Page, test } from '@playwright/test'
import type { PaymentAccount, PlayerAddress } from '@quorvex/api'
import { expectAccessible } from './accessible'
import { bid, gameOnBoard } from './games'
import { button } from './roles'
import { control, newPlayer, openAs, SERVICE, sendAs, type TestPlayer } from './service'

const PIN = '73519'

/** Somebody with a profile, whose identity nobody has checked yet. */
const newcomer = (details: object = {}) => newPlayer({ verified: false, ...details })

test.beforeEach(async ({ page }) => {
  const place = { permission: 'granted', latitude: 40.71, longitude: -74.01 }
  const device = JSON.stringify({ location: place })
  await page.addInitScript(script => {
    // The photo ID's frame may store nothing.
    if (window === window.top) localStorage.setItem('scripted-device', script)
  }, device)
})

async function agree(page: Page) {
  await page.getByRole('checkbox').click()
  await button(page, 'Agree and continue').click()
}

async function choosePin(page: Page) {
  await page.getByLabel('Choose a PIN').fill(PIN)
  await page.getByLabel('Enter it again').fill(PIN)
  await page.getByLabel('Enter it again').press('Enter')
}

/** Goes to the bank's page and answers there. */
async function linkBank(page: Page, holder = 'The account is in my name') {
  const opened = page.waitForEvent('popup')
  await button(page, 'Continue to your bank').click()
  const bank = await opened
  await bank.getByLabel(holder).check()
  await button(bank, 'Link this account').click()
}

/** Who has agreed, chosen a PIN and left an address comes to the bank. */
async function openBankLink(page: Page, player: TestPlayer) {
  await control('/payments', { player_id: player.player_id, pin: PIN })
  await openAs(page, player, '/wallet')
  await button(page, 'Link a bank account').click()
}

test('a new player gets into the wallet, also after a reload in the middle', async ({ page }) => {
  const player = await newcomer()
  await openAs(page, player, '/wallet')
  await agree(page)
  await page.getByLabel('Choose a PIN').fill(PIN)
  await page.getByLabel('Enter it again').fill('73510')
  await button(page, 'Set my PIN').click()
  await expect(page.getByText('Those did not match. Try again.')).toBeVisible()

  await page.reload()
  await choosePin(page)
  await button(page, 'Link a bank account').click()
  await page.getByLabel('Street address').fill('1 Pier Road')
  await page.getByLabel('City').fill('Albany')
  await page.getByLabel('State').pressSequentially('New York')
  await page.getByLabel('ZIP code').fill('1220')
  await button(page, 'Save and continue').click()
  await expect(page.getByText('ZIP code must be 5 or 9 digits')).toBeVisible()
  await page.getByLabel('ZIP code').fill('12207')
  const { player_id } = player
  // Answered at once, the next press would count as the second tap of a hasty finger.
  const down = { status: 503, delay_ms: 500 }
  await control('/faults', { player_id, path: '/players/v2/verification/address', ...down })
  await button(page, 'Save and continue').click()
  await expect(page.getByText(/^Could not save your address/)).toBeVisible()
  await button(page, 'Save and continue').click()
  await expect(page.getByText('Albany, NY 12207')).toBeVisible()

  await page.reload()
  await button(page, 'Link a bank account').click()
  await linkBank(page)
  await expect(page.getByRole('heading', { name: "You're verified" })).toBeVisible()
  await button(page, 'Go to my wallet').click()
  await expect(page.getByTestId('available-to-trade')).toHaveText('$0.00')

  await page.reload()
  await expect(page.getByTestId('available-to-trade')).toBeVisible()
  const kept = await page.evaluate(() => JSON.stringify({ ...localStorage, ...sessionStorage }))
  expect(kept + page.url()).not.toContain(PIN)
})

test('who is too young reads so before the first step', async ({ page }) => {
  await openAs(page, await newcomer({ dob: `${new Date().getFullYear() - 15}-01-01` }), '/wallet')
  await expect(page.getByText('You need to be 18 to verify')).toBeVisible()
  await expect(page.getByRole('checkbox')).toBeHidden()
})

test('who came for a deposit gets to it after the last step', async ({ page }) => {
  await openAs(page, await newPlayer(), '/wallet?view=deposit')
  await agree(page)
  await choosePin(page)
  await expect(page.getByRole('dialog').getByLabel('Amount')).toBeVisible()
})

test('a bank linked while the app was loaded anew is found without another press', async ({
  page,
}) => {
  await openBankLink(page, await newcomer())
  const opened = page.waitForEvent('popup')
  await button(page, 'Continue to your bank').click()
  const bank = await opened
  await page.reload()
  await expect(button(page, 'Link a bank account')).toBeVisible()
  await bank.getByLabel('The account is in my name').check()
  await button(bank, 'Link this account').click()
  await expect(page.getByRole('heading', { name: "You're verified" })).toBeVisible()
})

test('whoever the bank refuses goes on with a photo ID, and reads that this is being looked at', async ({
  page,
}) => {
  await openBankLink(page, await newcomer({ newcomer: true }))
  await linkBank(page, 'The bank can’t confirm who I am')
  await expect(page.getByText('We could not set up your wallet')).toBeVisible()
  await expect(page.getByText('Your bank could not confirm who you are.').first()).toBeVisible()
  await button(page, 'Verify with a photo ID instead').click()
  const check = page.frameLocator('iframe[title="Photo ID check"]')
  await check.getByLabel('The ID is not mine').check()
  await button(check, 'Finish the check').click()
  await expect(button(page, 'Open the help center')).toBeVisible()

  await page.goto('/account')
  await button(page, 'Try verification again').click()
  await check.getByLabel('Somebody has to look at it').check()
  await button(check, 'Finish the check').click()
  await expect(page.getByText("We're taking a look")).toBeVisible()
  await page.goto('/wallet')
  await expect(page.getByText(/^We are checking what you sent us/)).toBeVisible()

  await page.goto('/markets')
  await expect(page.getByText('First steps')).toBeVisible()
  await expect(page.getByText('Verify to unlock cash')).toHaveCount(0)
})

test('where no real money may be spent, the wallet says so before anything is typed', async ({
  page,
}) => {
  const place = { permission: 'granted', latitude: 40.76, longitude: -111.89 }
  const device = JSON.stringify({ location: place })
  await page.addInitScript(script => localStorage.setItem('scripted-device', script), device)
  const player = await newcomer()
  await openAs(page, player, '/wallet')
  const refusal = page.getByText(/^Real-money trading isn’t available in Utah\./)
  await expect(refusal).toBeVisible()
  await agree(page)
  await choosePin(page)
  await expect(button(page, 'Link a bank account')).toBeVisible()
  await expect(refusal).toBeVisible()
})

test('a bank that takes long is still awaited by whoever went to link another, and came back', async ({
  page,
}) => {
  await page.clock.install()
  await openBankLink(page, await newcomer())
  let isDecided = false
  await page.route('**/v2/verification/bank-link', async route => {
    if (isDecided) return route.continue()
    await route.fulfill({ json: { verification: { state: 'unverified' } } })
  })
  await linkBank(page)
  await expect(page.getByText('Checking with your bank')).toBeVisible()
  const again = button(page, 'Try linking again')
  await expect(async () => {
    await page.clock.runFor(10_000)
    await expect(again).toBeVisible({ timeout: 100 })
  }).toPass()
  // At once, it would count as the second tap of a hasty finger.
  await page.clock.runFor(1_000)
  await again.click()
  await expect(button(page, 'Continue to your bank')).toBeVisible()
  await button(page, 'Back').click()
  await expect(page.getByText('Checking with your bank')).toBeVisible()
  isDecided = true
  await expect(page.getByRole('heading', { name: "You're verified" })).toBeVisible()
})

test('who shares nothing at the bank can try again', async ({ page }) => {
  const player = await newcomer()
  await openBankLink(page, player)
  await button(page, 'Change').click()
  await button(page, 'Use my location').click()
  await expect(page.getByLabel('ZIP code')).toHaveValue('10007')
  await button(page, 'Save and continue').click()
  const opened = page.waitForEvent('popup')
  await button(page, 'Continue to your bank').click()
  await button(await opened, 'Don’t share it').click()
  await expect(page.getByText('Your bank did not complete the link.')).toBeVisible()
  const again = page.waitForEvent('popup')
  await button(page, 'Try again').click()
  await button(await again, 'Link this account').click()
  await expect(page.getByRole('heading', { name: "You're verified" })).toBeVisible()

  const { accounts } = await sendAs(player, 'GET', '/payments/v1/accounts/me')
  const { player_addresses } = await sendAs(player, 'GET', '/players/v1/players/addresses/me')
  const billed = accounts.find(({ ach_detail }: PaymentAccount) => ach_detail)
  const address = player_addresses.find(({ zip }: PlayerAddress) => zip === '10007')
  expect(billed.default_billing_address_id).toBe(address.player_address_id)
})

test('a photo ID settles what the bank left open', async ({ page }) => {
  await openBankLink(page, await newcomer())
  await linkBank(page, 'It is in another name')
  await expect(page.getByText("We're taking a look")).toBeVisible()
  await button(page, 'Verify with a photo ID instead').click()

  const check = page.frameLocator('iframe[title="Photo ID check"]')
  await check.getByLabel('The ID is not mine').check()
  // It takes pictures there, and finds nothing that the app has stored.
  const mayFilm = 'document.featurePolicy.allowsFeature("camera")'
  expect(await check.locator('html').evaluate(`[${mayFilm}, localStorage.length]`)).toEqual([
    true,
    0,
  ])
  await button(check, 'Finish the check').click()
  await expect(page.getByText('Your ID could not be confirmed.').first()).toBeVisible()
  await button(page, 'Try again').click()
  await button(check, 'Finish the check').click()
  await expect(page).toHaveURL('/account')
  await expect(page.getByText('Verified — deposits and payouts are open.')).toBeVisible()
})

test('a ticket comes back once the photo ID that it took has been checked, not before', async ({
  page,
}) => {
  const player = await newcomer()
  await control('/payments', { player_id: player.player_id, pin: PIN })
  const { game, away, board } = await gameOnBoard()
  await bid(game, 'Winner', 'home', 0.6)
  await openAs(page, player, board)
  await button(page, `${away} to win at 40 cents`).click()
  await button(page, 'Set up my wallet').click()
  await button(page, 'Verify a different way').click()
  const check = page.frameLocator('iframe[title="Photo ID check"]')
  await button(check, 'Finish the check').click()
  await expect(page.getByRole('dialog').getByText(`${away} to win`, { exact: true })).toBeVisible()
})

test('nobody is checked before their profile can pass, and the check follows it', async ({
  page,
}) => {
  const player = await newcomer({ dob: '' })
  await openAs(page, player, '/verify-identity')
  await button(page, 'Finish my profile').click()
  await page.getByLabel('Date of birth').fill('03051988')
  await button(page, 'Continue').click()
  await expect(page.getByText('Your email')).toBeVisible()
  await button(page, 'Later').click()
  const check = page.frameLocator('iframe[title="Photo ID check"]')
  await button(check, 'Finish the check').click()
  await expect(page).toHaveURL('/account')
})

test('who verifies to claim a reward comes to it', async ({ page }) => {
  const player = await newcomer({ referral_code: 'kickoff' })
  await openAs(page, player, '/verify-identity?claim=1')
  const check = page.frameLocator('iframe[title="Photo ID check"]')
  await button(check, 'Finish the check').click()
  await button(page, 'Claim my reward').click()
  await expect(page.getByText('YOUR REWARD', { exact: true })).toBeVisible()
})

test('only the photo check itself can say that it failed, and it starts again', async ({
  page,
}) => {
  await openAs(page, await newcomer(), '/verify-identity')
  const check = page.frameLocator('iframe[title="Photo ID check"]')
  await expect(button(check, 'Finish the check')).toBeVisible()
  const say = (type: string, from: 'app' | 'check', origin: string) =>
    page.evaluate(
      ([data, from, origin]) => {
        const source = from === 'check' ? document.querySelector('iframe')?.contentWindow : window
        window.dispatchEvent(new MessageEvent('message', { data, source, origin }))
      },
      [JSON.stringify({ type }), from, origin] as const,
    )
  await say('done', 'app', SERVICE)
  await say('done', 'check', 'https://elsewhere.example')
  await say('script_error', 'check', SERVICE)
  await expect(page.getByText('The verification service did not load.')).toBeVisible()
  await button(page, 'Try again').click()
  await expect(button(check, 'Finish the check')).toBeVisible()
})

test('everybody can get into the wallet', async ({ page }) => {
  await openAs(page, await newcomer(), '/wallet')
  await expect(page.getByRole('checkbox')).toBeVisible()
  await expectAccessible(page)
  await agree(page)
  await expect(page.getByLabel('Choose a PIN')).toBeVisible()
  await expectAccessible(page)
  await choosePin(page)
  await expect(button(page, 'Link a bank account')).toBeEnabled()
  await expectAccessible(page)
  await button(page, 'Link a bank account').click()
  await button(page, 'Save and continue').click()
  await expectAccessible(page)
  await page.goto('/verify-identity')
  // A browser forgets which colours were asked for while a frame of another site opens.
  const check = page.frameLocator('iframe[title="Photo ID check"]')
  await expect(check.getByRole('button').first()).toBeVisible()
  await expect(page.getByText('Loading verification…')).toBeHidden()
  await expectAccessible(page)
})
