/*
 * Drives the app as a player would and checks the texts that a screen reader would speak by
 * itself. Each test starts the recorder before it opens a page, because the recorder has to patch
 * the browser before the app builds its live regions. The recorder returns one growing list, which
 * the tests poll while they press, type and navigate. Payments, contests and rivals are set up
 * directly in the local service, so the page shows just their effects.
 */
import { expect, type Page, test } from '@playwright/test'
import { newGame, place } from './games'
import { button } from './locators'
import { READING_TIME_MS } from './readingTime'
import { control, enterPassword, newPlayer, openAs, sendAs } from './service'

/**
 * Records what a screen reader announces by itself: text that is added to a live region. Regions that were
 * created together with their text aren't announced, nor are those behind an open dialog.
 */
async function recordAnnouncements(page: Page) {
  // The list lives in the test's process, not in the page, so it survives each `page.goto`.
  // Entries arrive asynchronously, which is why the tests poll it instead of reading it once.
  const announcements: string[] = []
  await page.exposeFunction('recordAnnouncement', (text: string) => {
    // The app announces this only if a response takes long, as on a busy machine.
    if (text !== 'Please wait') announcements.push(text.trim())
  })
  // An init script runs in each new document before the document's own scripts, so no shadow root
  // can be attached before the patch is in place.
  await page.addInitScript(() => {
    const attach = Element.prototype.attachShadow
    // This has to be a `function`, not an arrow function: `this` is the element that gets the
    // shadow root, and the observer below reads its live setting.
    Element.prototype.attachShadow = function (options) {
      const root = attach.call(this, options)
      let wasCreatedEarlier = false
      // A timer runs after the current task, but an observer's callback runs at the end of it.
      // Text added in the same task as its region therefore still finds `false` and isn't
      // recorded.
      setTimeout(() => {
        wasCreatedEarlier = true
      })
      new MutationObserver(changes => {
        // The last modal dialog in document order counts as the one in front. With none open, the
        // whole body can be heard.
        const window = [...document.querySelectorAll('dialog:modal')].at(-1) ?? document.body
        // Checked at the time of the change, not of the creation, so a region that is covered by a
        // dialog later falls silent from then on.
        if (!wasCreatedEarlier || !this.ariaLive || !window.contains(this)) return
        // Only nodes added directly to the shadow root count. A region that edits an existing text
        // node in place would leave no record here.
        for (const { addedNodes } of changes) {
          for (const { textContent } of addedNodes)
            Reflect.get(globalThis, 'recordAnnouncement')(textContent)
        }
      }).observe(root, { childList: true })
      return root
    }
  })
  return announcements
}

test('a screen reader announces each new page, result and error once', async ({ page }) => {
  const announcements = await recordAnnouncements(page)
  const player = await newPlayer()
  await control('/payments', { player_id: player.player_id, pin: '2468', methods: ['card'] })
  await page.setViewportSize({ width: 390, height: 844 })
  // Pairs each action with the texts that it must add, in their order. The wrong password is
  // entered twice because an identical error has to be announced anew.
  const steps: [texts: RegExp[], step: () => Promise<unknown>][] = [
    [[/^Sign in$/], () => page.goto('/sign-in')],
    // The error is also shown beside the field, but must be announced only once.
    [[/^Couldn't sign you in/], () => enterPassword(page, { ...player, password: 'not mine' })],
    [[/^Couldn't sign you in/], () => enterPassword(page, { ...player, password: 'nor this' })],
    [
      [/^Markets$/, /^Signed in\.$/],
      async () => {
        await enterPassword(page, player)
        // The password field is gone, so the focus has to move.
        await expect(page.getByRole('heading', { name: 'Markets' })).toBeFocused()
      },
    ],
    [
      [/^Groups$/],
      async () => {
        await button(page, 'You').click()
        await page.getByRole('dialog').getByText('Groups', { exact: true }).click()
      },
    ],
    [
      // The next sheet shows the same text, which must not be announced twice.
      [/^Group created$/],
      async () => {
        await button(page, 'New group').first().click()
        await page.getByRole('dialog').getByRole('textbox').first().fill('Listeners')
        await button(page.getByRole('dialog'), 'Create group').click()
        // Creating the group has to be finished here, since the next step leaves the page.
        await expect(button(page, 'Copy link')).toBeVisible()
      },
    ],
    [[/^Wallet$/], () => page.goto('/wallet')],
    [[/^Add Account$/], () => button(page, 'Add').click()],
    [[/^Wallet$/], () => button(page, 'Back to the wallet').click()],
  ]
  // Expectations accumulate instead of starting afresh. After three steps the list must be exactly
  // “Sign in” and two errors, so an extra announcement that arrives late from one step fails the
  // next.
  const expected: unknown[] = []
  for (const [texts, step] of steps) {
    await step()
    expected.push(...texts.map(each => expect.stringMatching(each)))
    await expect.poll(() => announcements).toEqual(expected)
  }
})

test('a screen reader announces that a button asks for confirmation before it pays', async ({
  page,
}) => {
  const announcements = await recordAnnouncements(page)
  const [player, rival] = [await newPlayer({ cash: 100 }), await newPlayer({ cash: 100 })]
  const [outcome] = (await newGame()).outcomes
  // The rival's $5 at 40¢ stands for a total of 5 / 0.4 = $12.50. The player's side costs the
  // other 60¢, so 12.5 × 0.6 = $7.50, as the announcement below says.
  await place(rival, outcome?.order_context_hash ?? '', {
    price: 0.4,
    amount: 5,
    h2h_id: player.player_id,
  })
  await page.setViewportSize({ width: 390, height: 844 })
  await openAs(page, player)
  await page.getByTestId('pending-challenge-pill').click()
  await expect
    .poll(() => announcements.at(-1))
    .toMatch(/ challenged you\. .* at 60¢\. You put up \$7\.50 to win \$12\.50\.$/)
  await button(page, 'Accept').focus()
  // A second press interrupts the announcement. It must pay nothing, and the text must be announced again.
  for (let press = 1; press <= 2; press += 1) {
    await page.keyboard.press('Enter')
    await expect(button(page, /^Confirm/)).toBeVisible()
    // Counts the matching texts, because the last one reads the same after either press: one after
    // the first press, two after the second.
    await expect
      .poll(() => announcements.filter(text => /^Confirm · 7\.50$/.test(text)))
      .toHaveLength(press)
  }
  await expect(button(page, /^Confirm/)).toBeEnabled()
})

test('a screen reader announces each raise of a bid, and that the player was outbid', async ({
  page,
  context,
}) => {
  const announcements = await recordAnnouncements(page)
  // Real money is allowed at this location.
  await context.grantPermissions(['geolocation'])
  await context.setGeolocation({ latitude: 39.74, longitude: -104.99 })
  const [player, rival] = [await newPlayer({ cash: 100 }), await newPlayer({ cash: 100 })]
  const { engagement_key } = await control<{ engagement_key: string }>('/contests', {
    engagement_type: 'squares',
    square_price: 5,
  })
  await openAs(page, player, `/contests/${encodeURIComponent(engagement_key)}`)
  await page.getByTestId('square-1-0').click()
  await page.getByTestId('squares-review').click()
  await button(page, /^Bid more/).click()
  await expect.poll(() => announcements.at(-1)).toBe('$5.50')
  await page.getByTestId('squares-buy').click()
  // The purchase must have reached the service before the square's owner is looked up there.
  await expect(page.getByTestId('square-1-0')).toContainText('You')

  const path = `/competitions/v2/engagements/entry/${encodeURIComponent(engagement_key)}`
  const { squares } = (await sendAs(player, 'GET', path)).detail
  // The contest is new and just this player has bought in it, so the first square with an owner is
  // theirs.
  const { square_v2_id } = squares.find(
    (square: { owner_player_id?: string }) => square.owner_player_id,
  )
  // The rival's 9 exceeds the player's 5.50, which makes the player lose the square while the page
  // stays open.
  await sendAs(rival, 'POST', '/competitions/v2/engagements/squares/buy', {
    engagement_key,
    player_squares: [{ square_v2_id, amount: 9 }],
  })

  await expect.poll(() => announcements).toContain('Outbid')
})

test('each new step of a sheet begins with its name for screen readers, and Tab continues where the player left it', async ({
  page,
}) => {
  const announcements = await recordAnnouncements(page)
  const player = await newPlayer()
  await control('/payments', { player_id: player.player_id, pin: '2468', methods: ['card'] })
  await openAs(page, player, '/wallet')
  await button(page, 'Deposit').click()
  const payWith = button(page.getByRole('dialog', { name: 'Add funds' }), /^Pay with/)
  await payWith.focus()
  // The app would ignore a press that comes sooner after the last one.
  await page.waitForTimeout(READING_TIME_MS)
  await page.keyboard.press('Enter')
  await expect(page.getByRole('dialog', { name: 'Pay with' })).toBeFocused()
  await page.keyboard.press('Escape')
  await expect(page.getByRole('dialog', { name: 'Add funds' })).toBeFocused()
  // After going back, the focus is on the dialog itself. Tab must go on from the button that was
  // used before, not from the top of the sheet.
  await page.keyboard.press('Tab')
  await expect(payWith).toBeFocused()

  await button(page, '$50').click()
  // Choosing $50 announces the full charge, here $2.25 more than the amount chosen.
  await expect.poll(() => announcements.at(-1)).toMatch(/^Charged to .*\s\$52\.25$/)
})
