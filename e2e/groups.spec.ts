import { expect, type Page, test } from '@playwright/test'
import { button } from './roles'
import { control, newPlayer, sendAs, signIn, type TestPlayer } from './service'

const act = (player: TestPlayer, method: string, path: string, body?: object) =>
  sendAs(player, method, `/social/v2/social/groups${path}`, body)

type Group = { group_id: string; invite_code: string }

async function newGroup(owner: TestPlayer, name: string, members: TestPlayer[]): Promise<Group> {
  const { group } = await act(owner, 'POST', '', { name })
  for (const member of members) {
    await act(member, 'POST', '/join', { invite_code: group.invite_code })
  }
  return group
}

/** Somebody else's browser. */
async function opened(page: Page, address: string) {
  const browser = page.context().browser()
  const other = await (await browser?.newContext())?.newPage()
  if (!other) throw new Error('There is no browser')
  await other.goto(address)
  return other
}

test('a new group’s link leads a visitor through sign-in back to the invite, and in', async ({
  page,
}) => {
  const [ann, bob] = [await newPlayer(), await newPlayer()]
  await signIn(page, ann, '/groups')
  await expect(page.getByText('No groups yet')).toBeVisible()
  await button(page, 'New group').first().click()
  // The group is made, but its answer is lost.
  await page.route('**/social/groups', async route => {
    await route.fetch()
    await route.abort()
  })
  await page.getByRole('dialog').getByLabel('Name').fill('  Sunday Regulars ')
  await page.keyboard.press('Enter')
  const invite = page.getByRole('dialog', { name: 'Invite to Sunday Regulars' })
  const code = (await invite.getByText(/^[A-Z2-9]{8}$/).textContent()) ?? ''

  const visitor = await opened(page, `/join/${code.toLowerCase()}`)
  await expect(visitor.getByRole('heading', { name: 'Sunday Regulars' })).toBeVisible()
  await expect(visitor).toHaveTitle('Join Sunday Regulars')
  await button(visitor, 'Sign in to join').click()
  await visitor.getByLabel('Username, email or phone').fill(bob.username)
  await visitor.getByLabel('Password', { exact: true }).fill(bob.password)
  await visitor.keyboard.press('Enter')
  await button(visitor, 'Join group').click()
  await expect(visitor.getByText(`@${bob.username} (you)`)).toBeVisible()
  await expect(button(visitor, 'Leave group')).toBeVisible()
  await expect(button(visitor, 'Settings')).toHaveCount(0)

  // The owner finds the newcomer in the group, and no way to leave it.
  await invite.getByRole('button', { name: 'Close' }).click()
  await page.getByRole('link', { name: /Sunday Regulars/ }).click()
  await button(page, `Manage @${bob.username}`).click()
  await expect(button(page, 'Leave group')).toHaveCount(0)
  await button(page, 'Remove from group').click()
  await button(page, 'Remove').click()
  await expect(page.getByText(`@${bob.username}`)).toHaveCount(0)

  await visitor.goto(`/join/${code}`)
  await button(visitor, 'Join group').click()
  await expect(visitor.getByText(/^Could not join that group — You were removed/)).toBeVisible()
  await visitor.context().close()
})

test('only the owner finds the danger zone, and a deleted group is gone without a complaint', async ({
  page,
}) => {
  const [owner, admin] = [await newPlayer(), await newPlayer()]
  const { group_id } = await newGroup(owner, 'Office Pool', [admin])
  await act(owner, 'PUT', `/${group_id}/members/${admin.player_id}/role`, { role: 'admin' })

  const other = await opened(page, '/')
  await signIn(other, admin, `/groups/${group_id}`)
  await button(other, 'Settings').click()
  await expect(button(other, 'Save changes')).toBeVisible()
  await expect(other.getByText('Danger zone')).toHaveCount(0)
  await other.context().close()

  await signIn(page, owner, `/groups/${group_id}`)
  await button(page, 'Settings').click()
  await expect(page.getByText('Danger zone')).toBeVisible()
  await page.getByRole('radio', { name: /^No standings/ }).click()
  await expect(page.getByRole('dialog').getByText('Saved')).toBeVisible()
  const refused: string[] = []
  page.on('response', answer => {
    if (answer.status() === 404) refused.push(answer.url())
  })
  await button(page, 'Delete group').click()
  await page.getByRole('dialog', { name: 'Delete Office Pool?' }).getByText('Delete group').click()
  await expect(page.getByText('No groups yet')).toBeVisible()
  expect(refused).toEqual([])
})

test('what could not be read says so, and comes with another try', async ({ page }) => {
  const [owner, member] = [await newPlayer(), await newPlayer()]
  const { group_id } = await newGroup(owner, 'Late Game Club', [member])
  const down = { player_id: owner.player_id, path: '/social/v2/social/groups', status: 503 }
  await control('/faults', { ...down, path: `${down.path}/${group_id}/`, times: 6 })
  await signIn(page, owner, `/groups/${group_id}`)
  await expect(page.getByText('We couldn’t load the members.')).toBeVisible()
  await expect(page.getByText('We couldn’t load the standings.')).toBeVisible()
  await expect(page.getByText('We couldn’t load the contests.')).toBeVisible()
  for (let left = 3; left > 0; left--) await button(page, 'Try again').first().click()
  await expect(page.getByText(`@${member.username}`)).toBeVisible()
  await expect(page.getByText('Nothing settled yet')).toBeVisible()
})
