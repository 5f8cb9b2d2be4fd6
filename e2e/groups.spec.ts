import { expect, type Page, test } from '@playwright/test'
import { button } from './roles'
import { control, newPlayer, openAs, sendAs, type TestPlayer } from './service'

// Joining a contest for real money asks where the player is.
test.use({
  geolocation: { latitude: 39.74, longitude: -104.99 },
  permissions: ['geolocation'],
})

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
  const [ann, bob, cyd] = [await newPlayer(), await newPlayer(), await newPlayer()]
  await openAs(page, ann, '/groups')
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
  await act(cyd, 'POST', '/join', { invite_code: code })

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
  await expect(page.getByText(`@${cyd.username}`)).toBeVisible()

  await visitor.goto(`/join/${code}`)
  await button(visitor, 'Join group').click()
  await expect(visitor.getByText(/^Could not join that group — You were removed/)).toBeVisible()
  await visitor.context().close()
})

test('only the owner finds the danger zone, and a deleted group is gone without a complaint', async ({
  page,
}) => {
  test.slow()
  const [owner, member, admin] = [await newPlayer(), await newPlayer(), await newPlayer()]
  const { group_id } = await newGroup(owner, 'Office Pool', [member, admin])
  const roles = async () => {
    const { members } = await act(owner, 'GET', `/${group_id}/members`)
    return [owner, member, admin].map(
      ({ player_id }) =>
        members.find((each: { player_id: string }) => each.player_id === player_id)?.role,
    )
  }

  await openAs(page, owner, `/groups/${group_id}`)
  for (const [chosen, change, roleOfMember] of [
    [admin, 'Make admin', 'member'],
    [member, 'Make admin', 'admin'],
    [member, 'Remove as admin', 'member'],
  ] as const) {
    await button(page, `Manage @${chosen.username}`).click()
    await button(page, change).click()
    await expect.poll(roles).toEqual(['owner', roleOfMember, 'admin'])
  }

  const other = await opened(page, '/')
  await openAs(other, admin, `/groups/${group_id}`)
  await button(other, 'Settings').click()
  await expect(button(other, 'Save changes')).toBeVisible()
  await expect(other.getByText('Danger zone')).toHaveCount(0)

  await button(page, 'Settings').click()
  await expect(page.getByText('Danger zone')).toBeVisible()
  await page.getByRole('radio', { name: /^No standings/ }).click()
  await expect(page.getByRole('dialog').getByText('Saved')).toBeVisible()
  const settings = async () => (await act(owner, 'GET', `/${group_id}`)).group
  for (const [choice, visibility] of [
    [/^Public/, 'public'],
    [/^Invite only/, 'invite'],
  ] as const) {
    await page.getByRole('radio', { name: choice }).click()
    await expect
      .poll(settings)
      .toMatchObject({ name: 'Office Pool', standings_enabled: false, visibility })
  }
  // The second choice doesn't wait for the answer to the first.
  for (const choice of [/^Public/, /^Keep a running table/]) {
    await page.getByRole('radio', { name: choice }).click()
    await expect(page.getByRole('radio', { name: choice })).toBeChecked()
  }
  await expect
    .poll(settings)
    .toMatchObject({ name: 'Office Pool', standings_enabled: true, visibility: 'public' })

  // Two admins at once: each sends what they changed, and keeps what they are typing.
  await other.getByLabel('Description').fill('Every Friday')
  await page.getByLabel('Name').fill('Friday Pool')
  await button(page, 'Save changes').click()
  await expect(other.getByLabel('Name')).toHaveValue('Friday Pool')
  await expect(other.getByLabel('Description')).toHaveValue('Every Friday')
  await button(other, 'Save changes').click()
  await expect.poll(settings).toMatchObject({ name: 'Friday Pool', description: 'Every Friday' })
  await expect(page.getByLabel('Description')).toHaveValue('Every Friday')

  const refused: string[] = []
  page.on('response', answer => {
    if (answer.status() === 404) refused.push(answer.url())
  })
  await button(page, 'Delete group').click()
  await page.getByRole('dialog', { name: 'Delete Friday Pool?' }).getByText('Delete group').click()
  await expect(page.getByText('No groups yet')).toBeVisible()
  expect(refused).toEqual([])
  await other.context().close()
})

test('ownership goes to the chosen member, and whoever leaves finds the other groups', async ({
  page,
}) => {
  const [owner, member, heir] = [await newPlayer(), await newPlayer(), await newPlayer()]
  const { group_id } = await newGroup(owner, 'Night Shift', [member, heir])
  await newGroup(owner, 'Day Shift', [])
  await openAs(page, owner, `/groups/${group_id}`)
  await button(page, `Manage @${heir.username}`).click()
  await button(page, 'Make owner').click()
  await button(page, 'Transfer ownership').click()
  await expect(page.getByText('Ownership transferred').first()).toBeVisible()
  const { members } = await act(heir, 'GET', `/${group_id}/members`)
  expect(members).toEqual([
    { player_id: heir.player_id, role: 'owner' },
    { player_id: owner.player_id, role: 'admin' },
    { player_id: member.player_id, role: 'member' },
  ])

  // The player has left, though both the answer and its repeat are lost.
  await page.route(`**/groups/${group_id}/leave`, async route => {
    await route.fetch()
    await route.abort()
  })
  await button(page, 'Leave group').click()
  await button(page, 'Leave').click()
  await expect(page.getByRole('link', { name: /Day Shift/ })).toBeVisible()
  await expect(page.getByRole('link', { name: /Night Shift/ })).toHaveCount(0)
})

test('what could not be read says so, and comes with another try', async ({ page }) => {
  const [owner, member] = [await newPlayer(), await newPlayer()]
  const { group_id } = await newGroup(owner, 'Late Game Club', [member])
  const reads = `**/social/v2/social/groups/${group_id}/**`
  await page.route(reads, route => route.abort())
  await openAs(page, owner, `/groups/${group_id}`)
  await expect(page.getByText("Couldn't load the members.")).toBeVisible()
  await expect(page.getByText("Couldn't load the standings.")).toBeVisible()
  await expect(page.getByText("Couldn't load the contests.")).toBeVisible()
  await page.unroute(reads)
  for (let left = 3; left > 0; left--) await button(page, 'Try again').first().click()
  await expect(page.getByText(`@${member.username}`)).toBeVisible()
  await expect(page.getByText('Nothing settled yet')).toBeVisible()
})

test('members find a private contest of their group, join it there, come back, and see it end', async ({
  page,
}) => {
  const [owner, member] = [await newPlayer(), await newPlayer()]
  const { group_id } = await newGroup(owner, 'Quiet Corner', [member])
  const { engagement_key } = await control<{ engagement_key: string }>('/contests', {
    engagement_type: 'competition',
    player_id: owner.player_id,
    title: 'Members only',
    invite_only: true,
    buy_in: 0,
  })
  await act(owner, 'POST', `/${group_id}/engagements`, { engagement_key })
  await openAs(page, member, `/groups/${group_id}`)
  await page.getByRole('link', { name: /Members only/ }).click()
  await expect(page.getByRole('heading', { name: 'Members only' })).toBeVisible()
  await page.getByTestId('join-contest').click()
  await expect(page.getByTestId('leave-contest')).toBeVisible()
  await button(page, 'Back').click()
  await expect(page.getByRole('link', { name: /Members only.*Running/ })).toBeVisible()
  await control(`/contests/${encodeURIComponent(engagement_key)}`, { move: 'cancel' })
  await expect(page.getByRole('link', { name: /Members only.*Cancelled/ })).toBeVisible()
})
