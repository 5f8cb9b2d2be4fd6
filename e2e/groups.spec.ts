/*
 * Follows one group through three players: its owner creates it on one page, a second player joins
 * by a direct call to the service, and a third goes through the invite link in a browser context
 * of their own. Both pages stay open, joined only by the invite code read from the owner's dialog.
 * The order matters, because the last join must come after the removal.
 */
import { expect, type Page, test } from '@playwright/test'
import { button } from './locators'
import { newPlayer, openAs, sendAs, type TestPlayer } from './service'

const sendToGroups = (player: TestPlayer, method: string, path: string, body?: object) =>
  sendAs(player, method, `/social/v2/social/groups${path}`, body)

/** Opens a page in a browser context of its own, for another player. */
async function openInOtherBrowser(page: Page, url: string) {
  const browser = page.context().browser()
  // A new context shares no cookies or storage with the owner's, so this page starts signed out.
  // The caller closes it.
  const other = await (await browser?.newContext())?.newPage()
  if (!other) throw new Error('There is no browser')
  await other.goto(url)
  return other
}

test('a visitor can open the invite link of a new group, sign in and join, and the owner can remove them', async ({
  page,
}) => {
  const [ann, bob, cyd] = [await newPlayer(), await newPlayer(), await newPlayer()]
  await openAs(page, ann, '/groups')
  await expect(page.getByText('No groups yet')).toBeVisible()
  await button(page, 'New group').first().click()
  await page.getByRole('dialog').getByLabel('Name').fill('  Sunday Regulars ')
  await page.keyboard.press('Enter')
  const invite = page.getByRole('dialog', { name: 'Invite to Sunday Regulars' })
  const code = (await invite.getByText(/^[A-Z2-9]{8}$/).textContent()) ?? ''
  // Keeps a second member in the group, to show later that removing one leaves the other.
  await sendToGroups(cyd, 'POST', '/join', { invite_code: code })

  const visitor = await openInOtherBrowser(page, `/join/${code.toLowerCase()}`)
  await expect(visitor.getByRole('heading', { name: 'Sunday Regulars' })).toBeVisible()
  await expect(visitor).toHaveTitle('Join Sunday Regulars')
  await button(visitor, 'Sign in to join').click()
  await visitor.getByLabel('Username, email or phone').fill(bob.username)
  await visitor.getByLabel('Password', { exact: true }).fill(bob.password)
  await visitor.keyboard.press('Enter')
  await button(visitor, 'Join group').click()
  await expect(visitor.getByText(`@${bob.username} (you)`)).toBeVisible()
  await expect(button(visitor, 'Leave group')).toBeVisible()
  // A missing button proves little while the page is still loading, so the check for “Leave group”
  // comes first.
  await expect(button(visitor, 'Settings')).toHaveCount(0)

  // The owner can remove the new member, but can't leave their own group.
  await invite.getByRole('button', { name: 'Close' }).click()
  await page.getByRole('link', { name: /Sunday Regulars/ }).click()
  await button(page, `Manage @${bob.username}`).click()
  await expect(button(page, 'Leave group')).toHaveCount(0)
  await button(page, 'Remove from group').click()
  await button(page, 'Remove').click()
  await expect(page.getByText(`@${bob.username}`)).toHaveCount(0)
  await expect(page.getByText(`@${cyd.username}`)).toBeVisible()

  // This context is still signed in, so “Join group” shows at once.
  await visitor.goto(`/join/${code}`)
  await button(visitor, 'Join group').click()
  await expect(visitor.getByText(/^Could not join that group — You were removed/)).toBeVisible()
  await visitor.context().close()
})
