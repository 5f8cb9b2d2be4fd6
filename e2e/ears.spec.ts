/*
 * Plays the part of a screen reader while one player signs in, creates a group and visits the
 * wallet. `listen` has to run before the first page loads, because its script only takes effect in
 * pages opened later. The script passes each announcement from the browser to the array `heard`,
 * which keeps growing across page loads, and the test compares it with everything expected so far.
 */
import { expect, type Page, test } from '@playwright/test'
import { button } from './roles'
import { control, enterPassword, newPlayer } from './service'

/**
 * What a screen reader tells by itself: only what comes into a live place that stood there before, and that no
 * open window covers.
 */
async function listen(page: Page) {
  const heard: string[] = []
  await page.exposeFunction('hear', (words: string) => heard.push(words))
  await page.addInitScript(() => {
    const attach = Element.prototype.attachShadow
    // An observer outside a shadow root doesn't see changes in it, so every root gets its own as
    // it is created.
    Element.prototype.attachShadow = function (options) {
      const root = attach.call(this, options)
      let stands = false
      // Observers report before a timer fires, so what is put into the root as it is created
      // doesn't count as news.
      setTimeout(() => {
        stands = true
      })
      new MutationObserver(changes => {
        // The last open modal stands for the topmost one. Without any, the whole body can be
        // heard.
        const window = [...document.querySelectorAll('dialog:modal')].at(-1) ?? document.body
        if (!stands || !this.ariaLive || !window.contains(this)) return
        for (const { addedNodes } of changes) {
          for (const { textContent } of addedNodes) Reflect.get(globalThis, 'hear')(textContent)
        }
      }).observe(root, { childList: true })
      return root
    }
  })
  return heard
}

test('what comes or happens is read aloud, once each time', async ({ page }) => {
  const heard = await listen(page)
  const player = await newPlayer()
  await control('/payments', { player_id: player.player_id, pin: '2468', methods: ['card'] })
  await page.setViewportSize({ width: 390, height: 844 })
  const steps: [words: RegExp[], step: () => Promise<unknown>][] = [
    [[/^Sign in$/], () => page.goto('/sign-in')],
    // Beside the field it stands, too.
    [[/^Couldn't sign you in/], () => enterPassword(page, { ...player, password: 'not mine' })],
    [[/^Couldn't sign you in/], () => enterPassword(page, { ...player, password: 'nor this' })],
    [[/^Markets$/, /^Signed in\.$/], () => enterPassword(page, player)],
    [
      [/^Groups$/],
      async () => {
        await button(page, 'You').click()
        await page.getByRole('dialog').getByText('Groups', { exact: true }).click()
      },
    ],
    [
      // The sheet that opens next shows it, too.
      [/^Group created$/],
      async () => {
        await button(page, 'New group').first().click()
        await page.getByRole('dialog').getByRole('textbox').first().fill('Listeners')
        await button(page.getByRole('dialog'), 'Create group').click()
        await expect(button(page, 'Copy link')).toBeVisible()
      },
    ],
    [[/^Wallet$/], () => page.goto('/wallet')],
    [[/^Add Account$/], () => button(page, 'Add').click()],
    [[/^Wallet$/], () => button(page, 'Back to the wallet').click()],
    [
      // The sheet itself is read as it opens.
      [/^Pay with$/],
      async () => {
        await button(page, 'Deposit').click()
        await button(page.getByRole('dialog'), /^Pay with/).click()
      },
    ],
  ]
  const told: unknown[] = []
  for (const [words, step] of steps) {
    await step()
    // The list is never reset: after the fourth step it holds five announcements, so a late repeat
    // from one step fails the next.
    told.push(...words.map(each => expect.stringMatching(each)))
    await expect.poll(() => heard).toEqual(told)
  }
})
