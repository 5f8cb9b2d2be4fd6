import { expect, test } from '@playwright/test'
import { button } from './roles'
import { control, newPlayer, openAs, sendAs, signIn, writeAnswered } from './service'

test('a changed password counts from then on, also when nobody heard that it was changed', async ({
  page,
}) => {
  const player = await newPlayer()
  await openAs(page, player, '/change-password')
  await page.getByLabel('Current password').fill('not this one')
  await page.getByLabel('New password').fill('my 2nd one!')
  await button(page, 'Update password').click()
  await expect(page.getByText('That current password isn’t right.').last()).toBeVisible()

  const path = '/players/v1/players/player/password/create'
  // A browser sends a call again by itself before it gives up.
  await control('/faults', { player_id: player.player_id, path, drop: 'answer', times: 4 })
  await page.getByLabel('Current password').fill(player.password)
  await button(page, 'Update password').click()
  await expect(page.getByText('Password updated.')).toBeVisible()
  await expect(page).toHaveURL('/account')

  await page.getByTestId('account-sign-out').click()
  await expect(page).toHaveURL('/markets')
  await signIn(page, { ...player, password: 'my 2nd one!' })
})

test('every tab shows who is signed in, and nothing of the player before', async ({
  page,
  context,
}) => {
  const rival = await newPlayer()
  await openAs(page, await newPlayer({ cash: 77.25 }), `/h2h/${rival.player_id}`)
  await button(page, /^Challenge /).click()
  const dare = page.getByText(/^Pick a market to challenge/)
  await expect(dare).toBeVisible()
  await button(page, 'You').click()
  await page.getByText('Account', { exact: true }).click()
  const [other, form] = [await context.newPage(), await context.newPage()]
  await other.goto('/portfolio')
  await expect(other.getByTestId('balance-pill')).toHaveText('$77.25')
  await page.getByTestId('account-sign-out').click()
  await expect(button(other, 'Sign in')).toBeVisible()
  await expect(page).toHaveURL('/markets')
  await expect(dare).toHaveCount(0)
  await expect(other.getByText('77.25')).toHaveCount(0)

  await form.goto('/sign-in?next=%2Fgroups')
  await expect(form.getByLabel('Password', { exact: true })).toBeVisible()
  await signIn(page, await newPlayer({ cash: 41.5 }))
  await expect(other.getByTestId('balance-pill')).toHaveText('$41.50')
  await expect(form).toHaveURL('/groups')
})

const SETTING = '/players/v1/settings/player/update'

test('on a slow line the last press stands, however soon it came', async ({ page }) => {
  const player = await newPlayer()
  await openAs(page, player, '/account/privacy')
  await control('/faults', {
    player_id: player.player_id,
    path: SETTING,
    delay_ms: 2_000,
    times: 1,
  })
  const everyone = writeAnswered(page, SETTING, '"public"')
  const nobody = writeAnswered(page, SETTING, '"private"')
  for (const name of ['Everyone', 'Nobody']) {
    const choice = page.getByRole('radio', { name })
    await choice.click()
    await expect(choice).toBeChecked({ timeout: 1_000 })
  }
  await everyone
  await expect(page.getByRole('radio', { name: 'Nobody' })).toBeChecked()
  await nobody
  await page.reload()
  await expect(page.getByRole('radio', { name: 'Nobody' })).toBeChecked()
})

test('a setting that is changed leaves the others as they were', async ({ page }) => {
  const player = await newPlayer()
  await openAs(page, player, '/account')
  const saved = writeAnswered(page, SETTING)
  await button(page, '5%').click()
  await expect(button(page, '5%')).toHaveAttribute('aria-pressed', 'true')
  await saved
  const { player_settings, settings } = await sendAs(
    player,
    'GET',
    '/players/v1/settings/player/me',
  )
  const collar = settings.find(({ setting }: { setting: string }) => setting === 'collar_pct')
  expect(player_settings).toMatchObject([
    { setting_id: collar.setting_id, selected_option: '0.05' },
  ])
})

test('each choice about privacy is kept for what it was made for, and for nothing else', async ({
  page,
}) => {
  const player = await newPlayer()
  for (const name of ['Night owls', 'Early birds']) {
    await sendAs(player, 'POST', '/social/v2/social/groups', { name })
  }
  await openAs(page, player, '/account/privacy')
  const share = (group: string) =>
    page
      .getByText(group, { exact: true })
      .locator('xpath=ancestor::*[.//button][1]')
      .getByRole('button')
  const saved = [SETTING, '/engagements/privacy'].map(path => writeAnswered(page, path))
  await page.getByRole('radio', { name: 'Nobody' }).click()
  await expect(page.getByRole('radio', { name: 'Nobody' })).toBeChecked()
  await page.getByTestId('privacy-squares-anon').click()
  await expect(page.getByTestId('privacy-squares-anon')).toHaveAttribute('aria-pressed', 'true')
  for (const [group, state] of [
    ['Early birds', 'Sharing'],
    ['Night owls', 'Sharing'],
    ['Night owls', 'Not sharing'],
  ] as const) {
    const shared = writeAnswered(page, '/privacy/groups/')
    await share(group).click()
    await expect(share(group)).toHaveText(state)
    await shared
  }
  await Promise.all(saved)

  await page.reload()
  await expect(page.getByRole('radio', { name: 'Nobody' })).toBeChecked()
  await expect(page.getByTestId('privacy-squares-anon')).toHaveAttribute('aria-pressed', 'true')
  await expect(page.getByTestId('privacy-bracket-named')).toHaveAttribute('aria-pressed', 'true')
  await expect(share('Night owls')).toHaveText('Not sharing')
  await expect(share('Early birds')).toHaveText('Sharing')
})
