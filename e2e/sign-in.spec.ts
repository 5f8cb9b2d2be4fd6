/*
 * Takes players through the app's own forms for signing up, signing in, recovering a password and
 * signing out. The tests check what must outlast these forms, such as a copied trade, a selected
 * price or a session, and what must not, such as the former player's data. Accounts are created in
 * the local service, and the codes are read back from it. Where a test has to know who is signed
 * in, it gives the player an unusual cash balance and looks for that on the page.
 */
import { expect, type Page, test } from '@playwright/test'
import { bid, gameOnBoard, newGame, place } from './games'
import { holdWrite } from './heldRequests'
import { button, confirmOrder } from './locators'
import { control, latestCode, newPlayer, signIn, type TestPlayer } from './service'

const codeField = (page: Page) => page.getByLabel('5-digit code')

/** Returns a phone number that no other test uses. */
async function unknownPhone(): Promise<string> {
  // The player is created just for the id. An id of 42 gives 5560000042, and of a longer id the
  // last seven digits are kept, so numbers differ as long as those digits do.
  const { player_id } = await newPlayer()
  return `556${player_id.padStart(7, '0').slice(-7)}`
}

/**
 * Returns the code without entering it. The caller types it in, or ignores it if the request
 * itself is what matters.
 */
async function askForCode(page: Page, phone: string) {
  await page.getByLabel('Phone number').fill(phone)
  await button(page, 'Send code').click()
  // Once the field for the code shows, the code has been sent.
  await expect(codeField(page)).toBeVisible()
  return latestCode(phone)
}

test('a visitor can copy a trade from a friend’s link, sign up and place the order', async ({
  page,
}) => {
  const { outcomes } = await newGame()
  const friend = await newPlayer({ cash: 100 })
  const order = { price: 0.4, amount: 10 }
  // The friend's 40¢ is the price that the visitor's own order must have at the end of the test.
  const orderId = await place(friend, outcomes[0]?.order_context_hash ?? '', order)
  await page.goto(`/s/order/${orderId}`)
  await button(page, 'Copy this trade').click()
  // This amount is chosen before there is an account. It has to last through the whole sign-up and
  // reappear in the slip as “Amount 20 dollars”.
  await button(page, '2x your unit size, $20').click()
  await button(page, 'Get started').click()

  const phone = await unknownPhone()
  const code = await askForCode(page, phone)
  await codeField(page).fill(code)

  await page.getByLabel('First name').fill('Ana')
  await page.getByLabel('Last name').fill('Reyes')
  await button(page, 'Continue').click()

  // Month, day, year: 30 February 1990. Keys are pressed one by one, as a person types, and the
  // error must show without a press of “Continue”.
  await page.getByLabel('Date of birth').pressSequentially('02301990')
  await expect(page.getByText('That date doesn’t exist')).toBeVisible()
  await page.getByLabel('Date of birth').fill('02281990')
  await button(page, 'Continue').click()

  // Built from the unique phone number, so the address is unique too, as is the username below.
  const email = `ana${phone}@quorvex.example`
  await page.getByLabel('Email').fill(email)
  await button(page, 'Send code').click()
  await expect(page.getByText(`Enter the code we sent to ${email}.`)).toBeVisible()
  await codeField(page).fill(await latestCode(email))
  await button(page, 'Continue').click()

  // A second account is created so that its username is certain to be taken.
  const { username: taken } = await newPlayer()
  await page.getByLabel('Username').fill(taken)
  await expect(page.getByText('That username is taken. Try another.')).toBeVisible()
  await expect(button(page, 'Continue')).toBeDisabled()
  await page.getByLabel('Username').fill(`ana_${phone}`)
  await button(page, 'Continue').click()

  await page.getByLabel('New password').fill('10€ a day')
  await expect(page.getByText('A password can’t have “€” in it.')).toBeVisible()
  await page.getByLabel('New password').fill('10 dollars a day')
  await button(page, 'Continue').click()

  await button(page, 'Podcast').click()
  await button(page, 'Finish').click()
  await expect(page.getByText("You're in, Ana")).toBeVisible()
  await button(page, 'Start playing').click()
  await expect(page).toHaveURL('/markets')
  // Hidden tab bars count as well, so a second copy of the tabs left beneath the current screen
  // would fail this.
  await expect(page.getByRole('tablist', { includeHidden: true })).toHaveCount(1)
  await button(page, 'Skip').click()
  await button(page, 'Review slip, 1 selection').click()
  await expect(button(page, 'Amount 20 dollars')).toBeVisible()
  // The new player's identity isn't verified yet, so they can trade only with practice money.
  await page.getByTestId('ticket-balance').click()
  await page.getByTestId('balance-zelto').click()
  // The choice must have taken effect before Escape closes the list, or the order could still use
  // the former balance.
  await expect(page.getByTestId('balance-zelto')).toBeChecked()
  await page.keyboard.press('Escape')
  await confirmOrder(page)
  await expect(page.getByText('Unfilled — working at 40¢').first()).toBeVisible()
})

/**
 * Doesn't wait for the outcome, so it serves for refused sign-ins as well as for successful ones.
 */
async function fillPassword(page: Page, player: TestPlayer) {
  await page.getByLabel('Username, email or phone').fill(player.username)
  // Labels match by substring unless `exact` is set, so other labels that contain this word would
  // match too.
  await page.getByLabel('Password', { exact: true }).fill(player.password)
  await page.getByLabel('Password', { exact: true }).press('Enter')
}

test('a player who signs in with a code returns to the game, with the price that they had selected', async ({
  page,
}) => {
  const { game, away, board } = await gameOnBoard()
  // A bid of 60¢ on the home side leaves the away side at 100 − 60 = 40 cents, the price that is
  // pressed below.
  await bid(game, 'Winner', 'home', 0.6)
  await page.goto(board)
  await page.getByRole('link', { name: 'View game' }).click()
  // The address is read only after the navigation, because it's compared with the one after
  // signing in.
  await page.waitForURL('**/markets/*')
  const url = page.url()
  await button(page, `${away} to win at 40 cents`).click()
  await button(page, 'I already have an account').click()
  await button(page, 'Use a phone code instead').click()
  // This phone number already belongs to an account, so the code signs the player in instead of
  // starting a sign-up.
  const { phone } = await newPlayer({ cash: 31.25 })
  await codeField(page).fill(await askForCode(page, phone))
  await expect(page.getByRole('button', { name: /\$31\.25 available/ })).toBeVisible()
  await expect(page).toHaveURL(url)
  await expect(button(page, 'Review slip, 1 selection')).toBeVisible()
  // “Forward” must not lead back to the finished forms.
  await page.evaluate(() => history.forward())
  // Going forward does nothing if no later entry exists, so one step back reaches the board. Had a
  // form remained ahead, this step would end on the game instead.
  await page.goBack()
  await expect(page).toHaveURL(board)
})

test('a link’s referral code isn’t sent if the player has cleared its field', async ({ page }) => {
  await page.goto('/phone?ref=tidewater')
  await page.getByLabel('Referral code').fill('')
  // Starts listening before the form is sent, as requests made earlier wouldn't be noticed. The
  // field's name must be absent from the body, not merely have an empty value.
  const sent = page.waitForRequest(/\/strategy\/try$/)
  await askForCode(page, await unknownPhone())
  expect((await sent).postData()).not.toContain('referral_code')
})

// A trial click checks that the field could be pressed, without pressing it. It keeps failing
// while another element would receive the click, so it passes only once nothing covers the field.
test('the error of a refused sign-in doesn’t cover the username', async ({ page }) => {
  await page.goto('/sign-in')
  await fillPassword(page, { ...(await newPlayer()), password: 'not mine' })
  await expect(page.getByText(/^Couldn't sign you in/)).toBeVisible()
  // Shorter than the error's toast stays, which must not cover the field.
  await page.getByLabel('Username, email or phone').click({ trial: true, timeout: 7_000 })
})

// Each entry completes a test's title and gives a function to run in the page. Playwright sends
// the function there as source text, so it can't use variables of this module.
for (const [kept, refuse] of [
  [
    'has no storage',
    () => {
      // `localStorage` has a getter but no setter, so a plain assignment wouldn't replace it.
      Object.defineProperty(window, 'localStorage', { value: undefined })
      // Throws at once instead of reporting through the request's error event, so the app has to
      // handle an exception from the call itself.
      IDBFactory.prototype.open = () => {
        throw new DOMException('Access is denied for this document.', 'SecurityError')
      }
    },
  ],
  [
    'can’t store keys',
    () => {
      // Here the database opens normally, and the failure comes later, when something is added to
      // a store.
      IDBObjectStore.prototype.add = () => {
        throw new DOMException('CryptoKey object could not be cloned.', 'DataCloneError')
      }
    },
  ],
] as const) {
  test(`a player can sign in for one visit if the browser ${kept}`, async ({ page }) => {
    await page.addInitScript(refuse)
    await signIn(page, await newPlayer({ cash: 64.5 }))
    await expect(page.getByRole('button', { name: /\$64\.50 available/ })).toBeVisible()
    // The init script runs again on reload, so storage is refused for both loads. The session
    // lived in the first page alone, hence the “Sign in” button.
    await page.reload()
    await expect(button(page, /^Sign in/).first()).toBeVisible()
  })
}

test('a player stays signed in after a reload, even if the browser had deleted the app’s database', async ({
  page,
}) => {
  await page.goto('/sign-in')
  const player = await newPlayer({ cash: 64.5 })
  const browser = await page.context().newCDPSession(page)
  const origin = new URL(page.url()).origin
  // Cleared after the app has loaded but before the player signs in, so the session has to be
  // saved although the database is gone. Other kinds of storage are left alone.
  await browser.send('Storage.clearDataForOrigin', { origin, storageTypes: 'indexeddb' })
  await fillPassword(page, player)
  await expect(page).toHaveURL('/markets')
  await page.reload()
  await expect(page.getByRole('button', { name: /\$64\.50 available/ })).toBeVisible()
})

test('a player can set a new password with a code from an email, and sign in with it', async ({
  page,
}) => {
  const player = await newPlayer()
  await page.goto('/recover')
  await page.getByLabel('Email or phone', { exact: true }).fill(player.email)
  await button(page, 'Send me a code').click()
  await page.getByLabel('Code', { exact: true }).fill('1')

  // If a second code can't be sent, the app must not claim that it was.
  await page.goBack()
  // Set up before the button is pressed, so that it catches the request of this press. The next
  // press goes through again.
  const request = await holdWrite(page, '/forgot/password')
  await button(page, 'Send me a code').click()
  request.refuse('Too many codes.')
  await expect(page.getByText('Too many codes.', { exact: true })).toBeVisible()
  await button(page, 'Send me a code').click()
  await expect(page.getByLabel('Code', { exact: true })).toBeVisible()
  // More than one code has gone to this address by now. The field shows first, so the newest code
  // is the one read.
  await page.getByLabel('Code', { exact: true }).fill(await latestCode(player.email))
  await page.getByLabel('New password', { exact: true }).fill('my second one')
  await page.getByLabel('Confirm new password').fill('my second one')
  await button(page, 'Set new password').click()
  await expect(page.getByText('Password updated.')).toBeVisible()
  // There is no navigation before this: the app itself must have led to the sign-in form.
  await fillPassword(page, { ...player, password: 'my second one' })
  await expect(page).toHaveURL('/markets')
})

test('after signing out, nothing of the player shows to the next one, even if the service fails', async ({
  page,
}) => {
  const first = await newPlayer({ cash: 4321.09 })
  const second = await newPlayer({ cash: 55.5 })
  await signIn(page, first, '/account')
  await expect(page.getByRole('button', { name: /\$4,321\.09 available/ })).toBeVisible()

  const path = '/players/v2/notifications/devices'
  // Makes a request of this one player fail, and signing out must still finish.
  await control('/faults', { player_id: first.player_id, path, status: 500 })
  await page.getByTestId('account-sign-out').click()
  await expect(page).toHaveURL('/markets')

  // Starts once the first player's page has been left. From here on the test moves by clicks
  // alone, because loading a new document would discard the record.
  const seen = await watchFor(page, [first.username, '4,321.09'])
  // The welcome for visitors has a second “Sign in” button.
  await button(page, 'Sign in').first().click()
  await page.getByLabel('Username, email or phone').fill(second.username)
  await page.getByLabel('Password', { exact: true }).fill(second.password)
  await page.getByLabel('Password', { exact: true }).press('Enter')
  await expect(page.getByRole('button', { name: /\$55\.50 available/ })).toBeVisible()
  expect(await seen()).toEqual([])
  await expect(page.getByRole('tablist', { includeHidden: true })).toHaveCount(1)
})

/**
 * Records which of the texts appear on the page from now on, even for a moment. Returns a function that reads
 * the record.
 */
async function watchFor(page: Page, texts: string[]): Promise<() => Promise<string[]>> {
  // A handle keeps the set inside the page, where the observer can go on adding to it.
  const watch = await page.evaluateHandle(wanted => {
    const seen = new Set<string>()
    const recordVisible = () => {
      // Searches the markup, not just the rendered text, so attributes and hidden elements count
      // too.
      for (const text of wanted) if (document.body.innerHTML.includes(text)) seen.add(text)
    }
    // The observer reports later changes only, so what is already there has to be checked once by
    // hand.
    recordVisible()
    // The callback runs right after the script that made a change, before the browser paints, so
    // even a text shown for a single frame is caught.
    new MutationObserver(recordVisible).observe(document.body, {
      subtree: true,
      childList: true,
      characterData: true,
      attributes: true,
    })
    return seen
  }, texts)
  // Copies the set into an array, which can be passed from the page to the test.
  return () => watch.evaluate(seen => [...seen])
}
