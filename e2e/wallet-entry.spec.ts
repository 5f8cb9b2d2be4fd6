/*
 * Takes newly created, unverified players through setting up a wallet: agreeing, choosing a PIN,
 * saving an address and linking a bank account, or passing the photo ID check in its frame. Each
 * test creates its own player through the service and then acts only as that player. The steps
 * build on each other, so agree has to come before choosePin, and both before a bank account can
 * be linked. Reloads between the steps show what the app remembers without the page's memory.
 */
import { expect, type Page, test } from '@playwright/test'
import { expectAccessible } from './accessible'
import { button } from './locators'
import { control, newPlayer, openAs, SERVICE } from './service'

/**
 * The first test searches the browser's storage and the address for these digits, so they
 * shouldn't be ones that turn up there by chance.
 */
const PIN = '73519'

/** Creates a player whose identity isn't verified yet. */
const newcomer = () => newPlayer({ verified: false })

test.beforeEach(async ({ page }) => {
  const location = { permission: 'granted', latitude: 40.71, longitude: -74.01 }
  const device = JSON.stringify({ location })
  // Playwright runs this before the page's own scripts, and again after each reload. The function
  // is sent to the browser as text and can't see the test's variables, so the device is passed as
  // an argument.
  await page.addInitScript(script => {
    // Set the simulated location only in the app itself. The frame of the photo
    // ID check must have empty storage.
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

/** Links a bank account on the bank's own page. */
async function linkBank(page: Page) {
  // The wait has to start before the press, or a window that opens at once would be missed.
  // Awaiting it here would block forever, because nothing has been pressed yet.
  const opened = page.waitForEvent('popup')
  await button(page, 'Continue to your bank').click()
  const bank = await opened
  await bank.getByLabel('The account is in my name').check()
  await button(bank, 'Link this account').click()
}

test('a new player can set up the wallet, even if they reload the page in between', async ({
  page,
}) => {
  const player = await newcomer()
  await openAs(page, player, '/wallet')
  await agree(page)
  await page.getByLabel('Choose a PIN').fill(PIN)
  // Differs from the PIN in the last digit only, so the app has to compare the whole entry.
  await page.getByLabel('Enter it again').fill('73510')
  await button(page, 'Set my PIN').click()
  await expect(page.getByText('Those did not match. Try again.')).toBeVisible()

  // The PIN hasn't been set yet, so it has to be chosen again. The agreement isn't repeated, so it
  // must have outlasted the reload.
  await page.reload()
  // The response gets lost, so the app has to learn from the player's settings that the PIN was set.
  await page.route('**/settings/pin/set', async route => {
    // The request does reach the service, which sets the PIN. Only then is the page told that the
    // request failed.
    await route.fetch()
    await route.abort()
  })
  await choosePin(page)
  await button(page, 'Link a bank account').click()
  await page.getByLabel('Street address').fill('1 Pier Road')
  await page.getByLabel('City').fill('Albany')
  // The state is typed in full, but the saved address is expected to show it as “NY”.
  await page.getByLabel('State').pressSequentially('New York')
  // The ZIP code is still empty here, which has to stop the form with a message.
  await button(page, 'Save and continue').click()
  await expect(page.getByText('Enter your ZIP code.')).toBeVisible()
  await page.getByLabel('ZIP code').fill('12207')
  const { player_id } = player
  // Respond after 500 ms. The app ignores the second of two quick presses, so it would ignore the next
  // press if the error appeared at once.
  const failure = { status: 500, delay_ms: 500 }
  // The test counts on this failing one request only: the first press shows the error, and the
  // next one saves the address.
  await control('/faults', { player_id, path: '/players/v2/verification/address', ...failure })
  await button(page, 'Save and continue').click()
  await expect(page.getByText(/^Could not save your address/)).toBeVisible()
  // No field is filled in again, so the form must have kept its values after the error.
  await button(page, 'Save and continue').click()
  await expect(page.getByText('Albany, NY 12207')).toBeVisible()

  // The bank's page follows directly after this reload, so the saved address must not be asked for
  // again.
  await page.reload()
  await button(page, 'Link a bank account').click()
  await linkBank(page)
  await expect(page.getByRole('heading', { name: "You're verified" })).toBeVisible()
  await button(page, 'Go to my wallet').click()
  await expect(page.getByTestId('available-to-trade')).toHaveText('$0.00')

  await page.reload()
  await expect(page.getByTestId('available-to-trade')).toBeVisible()
  // Spreading turns the stored entries into plain properties, which can be written out as one text
  // and searched.
  const stored = await page.evaluate(() => JSON.stringify({ ...localStorage, ...sessionStorage }))
  expect(stored + page.url()).not.toContain(PIN)
})

test('the photo ID check runs in a frame that can’t read the app’s storage', async ({ page }) => {
  await openAs(page, await newcomer(), '/verify-identity')
  const check = page.frameLocator('iframe[title="Photo ID check"]')
  // The frame may use the camera, but can't read what the app has stored.
  const allowsCamera = 'document.featurePolicy.allowsFeature("camera")'
  // The expression runs inside the frame, so localStorage is the frame's own. The expected result
  // is that the camera is allowed and that there are no entries.
  expect(await check.locator('html').evaluate(`[${allowsCamera}, localStorage.length]`)).toEqual([
    true,
    0,
  ])
  await button(check, 'Finish the check').click()
  await expect(page).toHaveURL('/account')
  await expect(page.getByText('Verified — deposits and payouts are open.')).toBeVisible()
})

test('only the photo ID check itself can report that it failed, and it can be retried', async ({
  page,
}) => {
  await openAs(page, await newcomer(), '/verify-identity')
  const check = page.frameLocator('iframe[title="Photo ID check"]')
  // The frame has to be there before messages are sent, because sendMessage takes its window as
  // their source.
  await expect(button(check, 'Finish the check')).toBeVisible()
  const sendMessage = (type: string, from: 'app' | 'check', origin: string) =>
    page.evaluate(
      ([data, from, origin]) => {
        // A window can't be passed in from the test, so only the word “app” or “check” is, and the
        // window is looked up in the page.
        const source = from === 'check' ? document.querySelector('iframe')?.contentWindow : window
        window.dispatchEvent(new MessageEvent('message', { data, source, origin }))
      },
      [JSON.stringify({ type }), from, origin] as const,
    )
  // This message and the next are each right in one respect only: the first has the service's
  // origin but comes from the app's window, the second comes from the frame but has another
  // origin. The app must ignore both, and accept the third, where both are right.
  await sendMessage('done', 'app', SERVICE)
  await sendMessage('done', 'check', 'https://elsewhere.example')
  await sendMessage('script_error', 'check', SERVICE)
  await expect(page.getByText('The verification service did not load.')).toBeVisible()
  await button(page, 'Try again').click()
  // The locator looks the frame up anew each time, so it also finds the one that is loaded by the
  // retry.
  await expect(button(check, 'Finish the check')).toBeVisible()
})

test('the pages for setting up the wallet are accessible', async ({ page }) => {
  await openAs(page, await newcomer(), '/wallet')
  // Each step is awaited before it is checked, or the check could still run on the step before.
  await expect(page.getByRole('checkbox')).toBeVisible()
  await expectAccessible(page)
  await agree(page)
  await expect(page.getByLabel('Choose a PIN')).toBeVisible()
  await expectAccessible(page)
  await choosePin(page)
  await expect(button(page, 'Link a bank account')).toBeEnabled()
  await expectAccessible(page)
  await button(page, 'Link a bank account').click()
  // The form is sent empty, so that it is checked together with its error messages.
  await button(page, 'Save and continue').click()
  await expectAccessible(page)
  await page.goto('/verify-identity')
  // Chromium forgets the emulated colour scheme while a frame of another site is loading.
  const check = page.frameLocator('iframe[title="Photo ID check"]')
  await expect(check.getByRole('button').first()).toBeVisible()
  await expect(page.getByText('Loading verification…')).toBeHidden()
  await expectAccessible(page)
})
