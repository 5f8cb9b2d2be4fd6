/*
 * Holds back the service's answer to a write, lets the player carry on, then releases or refuses
 * the answer and checks that it disturbs nothing done in the meantime. Each entry of TESTS creates
 * its own players and sets up the hold before the action that sends the write, since a later hold
 * could miss the request. The checks look at the page and, where it matters what was stored, ask
 * the service as well. The helpers above TESTS create contests and groups, read stored settings
 * and type into fields that may be locked.
 */
import { expect, type Locator, type Page, test } from '@playwright/test'
import { bid, newGame } from './games'
import { holdWrite } from './heldRequests'
import { button } from './locators'
import { type ParallelTests, runInParallel } from './parallelTests'
import { control, enterPassword, newPlayer, openAs, sendAs, type TestPlayer } from './service'

// Real money is allowed at this location.
test.use({
  geolocation: { latitude: 39.74, longitude: -104.99 },
  permissions: ['geolocation'],
})

type Contest = { engagement_key: string }

const openContest = (settings: object) => control<Contest>('/contests', settings)
const urlOf = ({ engagement_key }: Contest) => `/contests/${encodeURIComponent(engagement_key)}`

/**
 * Types with the mouse and the keyboard alone, because the locator's methods would wait until a locked field
 * is editable again.
 */
async function tryToType(field: Locator, text: string) {
  // A field that isn't visible has no box. The zeros then send the click to the top left corner of
  // the page instead of throwing an error.
  const { x, y, width, height } = (await field.boundingBox()) ?? { x: 0, y: 0, width: 0, height: 0 }
  await field.page().mouse.click(x + width / 2, y + height / 2)
  // The click lands in the middle of the field and may put the caret between two letters; End
  // makes sure that the text is appended.
  await field.page().keyboard.press('End')
  await field.page().keyboard.type(text)
}

type Setting = { setting_id: string; setting: string }

/** Returns the player's choice for a setting, as the service has stored it. */
async function readSetting(player: TestPlayer, name: string) {
  const path = '/players/v1/settings/player/me'
  const { settings, player_settings } = await sendAs(player, 'GET', path)
  // The name leads to an id, and the id to the player's choice, because the choices are looked up
  // by id. An unknown name, or a setting for which the player has no stored choice, ends in a
  // TypeError.
  const { setting_id } = settings.find(({ setting }: Setting) => setting === name)
  return player_settings.find((choice: Setting) => choice.setting_id === setting_id).selected_option
}

const GROUPS = '/social/v2/social/groups'

/** Creates a group with members, and opens its page as the owner. */
async function openGroup(page: Page, memberCount = 0) {
  const owner = await newPlayer()
  const { group } = await sendAs(owner, 'POST', GROUPS, { name: 'Sunday Regulars' })
  const path = `${GROUPS}/${group.group_id}`
  const members = await Promise.all(Array.from({ length: memberCount }, () => newPlayer()))
  // The players are created at the same time, but they join one after the other, and all before
  // the page opens, so its first load can already list them.
  for (const member of members) {
    await sendAs(member, 'POST', `${GROUPS}/join`, { invite_code: group.invite_code })
  }
  await openAs(page, owner, `/groups/${group.group_id}`)
  return { owner, members, path }
}

/** What players do while a response is pending, and what must be true once it arrives. */
const TESTS: ParallelTests = {
  'each press on an answer stakes the amount that was selected at that moment': async page => {
    const outcomes = ['They go', 'They punt']
    const contest = await openContest({ engagement_type: 'flash', outcomes, max_stake: 50 })
    await openAs(page, await newPlayer({ practice: 100 }), urlOf(contest))
    // The first stake stays pending while the other two are pressed.
    const first = await holdWrite(page, '/flash/stake')
    for (const stake of ['Z10', 'Z10', 'Z25']) {
      await button(page, stake).click()
      await button(page, /^They go/).click()
    }
    first.release()
    // 10 + 10 + 25 = 45. If waiting presses took the amount selected last, the sum would be 10 +
    // 25 + 25 = 60.
    await expect(page.getByText('Staked Z45.00')).toBeVisible()
  },

  'a player who selects “Everyone” and then “Nobody” is visible to nobody': async page => {
    const player = await newPlayer()
    await openAs(page, player, '/account/privacy')
    const choice = await holdWrite(page, '/settings/player/update')
    const nobody = page.getByRole('radio', { name: 'Nobody' })
    await page.getByRole('radio', { name: 'Everyone' }).click()
    await nobody.click()
    // Much sooner than the pending request would time out.
    await expect(nobody).toBeChecked({ timeout: 10_000 })
    choice.release()
    // Both choices must have been answered before the final checks, or the late answer to
    // “Everyone” could still arrive after them.
    await choice.expectAnswered().toHaveLength(2)
    await expect(nobody).toBeChecked()
    // The page could show the right choice while the service keeps the wrong one, so the stored
    // value is read too. “Nobody” is stored as private.
    expect(await readSetting(player, 'share_orders')).toBe('private')
  },

  'a setting that is changed twice ends up with the last choice': async page => {
    const player = await newPlayer()
    await openAs(page, player, '/account')
    const choice = await holdWrite(page, '/settings/player/update')
    for (const format of ['American', 'Percent']) await button(page, format).click()
    choice.release()
    // Two answers are expected: the first choice is sent as well, although the second replaces it.
    await choice.expectAnswered().toHaveLength(2)
    await expect(button(page, 'Percent')).toHaveAttribute('aria-pressed', 'true')
    expect(await readSetting(player, 'price_preference')).toBe('percent')
  },

  'a group whose visibility is changed three times ends up with the last choice': async page => {
    const { owner, path } = await openGroup(page)
    await button(page, 'Settings').click()
    const choice = await holdWrite(page, path)
    for (const name of [/^Public/, /^Invite only/, /^Public/]) {
      await page.getByRole('radio', { name }).click()
    }
    choice.release()
    // The last choice equals the first, so the result would look right even if the two later
    // changes had been dropped. The three answers rule that out.
    await choice.expectAnswered().toHaveLength(3)
    await expect(page.getByRole('radio', { name: /^Public/ })).toBeChecked()
    expect(await sendAs(owner, 'GET', path)).toMatchObject({ group: { visibility: 'public' } })
  },

  'two members of a group can be removed in quick succession': async page => {
    const { members, owner, path } = await openGroup(page, 2)
    const names = members.map(({ username }) => `@${username}`)
    // The asterisk stands for the member's part of the path, so one hold covers the removal of
    // either member.
    const removal = await holdWrite(page, `${path}/members/*`)
    for (const name of names) {
      await button(page, `Manage ${name}`).click()
      await button(page, 'Remove from group').click()
      await button(page, 'Remove').click()
    }
    removal.release()
    for (const name of names) await expect(page.getByText(name)).toHaveCount(0)
    const { members: left } = await sendAs(owner, 'GET', `${path}/members`)
    // An array has to match in length too, so this also proves that nobody but the owner is left.
    expect(left).toMatchObject([{ player_id: owner.player_id }])
  },

  'a refused spending limit is reported even if the player has returned to the wallet':
    async page => {
      const player = await newPlayer()
      await control('/payments', { player_id: player.player_id, methods: ['card'] })
      await openAs(page, player, '/wallet')
      await button(page, /^VISA/).click()
      await button(page, /^Set Limit/).click()
      for (const choice of ['$50', 'Daily']) await button(page, choice).click()
      await page.getByRole('checkbox').click()
      const limit = await holdWrite(page, '/limits/account/create')
      await button(page, 'Set Limit').click()
      // The player leaves the form while the request is pending, so the refusal arrives on a page
      // that didn't send it.
      await button(page, 'Back to the wallet').click()
      await expect(page.getByTestId('available-to-trade')).toBeVisible()
      limit.refuse('Not for this card.')
      await expect(page.getByText(/Not for this card\./)).toBeVisible()
      // Checked again after the message, because the refusal must not take the player back to the
      // form.
      await expect(page.getByTestId('available-to-trade')).toBeVisible()
    },

  'a new PIN can’t be edited while it is being saved': async page => {
    const player = await newPlayer()
    await openAs(page, player, '/wallet')
    await page.getByRole('checkbox').click()
    await button(page, 'Agree and continue').click()
    const pin = await holdWrite(page, '/settings/pin/set')
    const fields = [page.getByLabel('Choose a PIN'), page.getByLabel('Enter it again')] as const
    for (const field of fields) await field.fill('2468')
    await fields[1].press('Enter')
    // Typing any earlier could reach the fields before they are locked.
    await pin.waitUntilSent()
    // In a field that still took input, these digits would change the 2468 that is being saved.
    await tryToType(fields[0], '13')
    for (const field of fields) await expect(field).toHaveValue('2468')
    pin.release()
    await expect(page.getByTestId('available-to-trade')).toBeVisible()
  },

  'the response to a parlay doesn’t change the next one that the player has started':
    async page => {
      const player = await newPlayer({ cash: 50 })
      const games = await Promise.all([newGame(), newGame()])
      // The home bids at 0.60 are there for the away picks to trade against, at 0.40 each.
      for (const game of games) await bid(game, 'Winner', 'home', 0.6)
      const contest = await openContest({
        engagement_type: 'competition',
        contest_ids: games.map(({ contest_id }) => contest_id),
        players: [player.player_id],
        scoring_mode: 'net',
        starting_balance: 100,
      })
      await openAs(page, player, urlOf(contest))
      const [first, second] = games.map(({ outcomes }) => {
        const away = outcomes.find(({ market, side }) => market === 'Winner' && side === 'away')
        return page.getByTestId(`pick-${away?.order_context_hash}`)
      })
      const build = async () => {
        // The question marks satisfy the type checker, as the list might be shorter than two. They
        // would also skip a missing pick silently, and the failure would show up later.
        await first?.click()
        await page.getByTestId('wager-add-leg').click()
        await second?.click()
        await page.getByTestId('parlay-review').click()
      }
      const parlay = await holdWrite(page, '/competition/parlay')
      await build()
      // The same button is pressed twice, and the words in the list merely say what each press
      // does.
      for (const _tap of ['names the amount', 'places it']) {
        await page.getByTestId('wager-place').click()
      }
      await parlay.waitUntilSent()
      const sheet = page.getByRole('dialog')
      await button(sheet, 'Close').click()
      await button(page, 'Cancel').click()
      // The second parlay has the same two legs as the first, and stands in the sheet before the
      // first is answered.
      await build()
      parlay.release()
      // The contest began with a balance of 100, so 90 shows that the first parlay's stake of 10
      // has been deducted and its answer has arrived. The checks that follow therefore see the
      // sheet after the late answer.
      await expect(sheet.getByText('$90.00 available')).toBeVisible()
      await expect(sheet.getByText('Parlay · 2 legs')).toBeVisible()
      await expect(page.getByTestId('wager-place')).toBeEnabled()
    },

  'the response to joining a group doesn’t take the player away from another page': async page => {
    const owner = await newPlayer()
    const { group } = await sendAs(owner, 'POST', GROUPS, { name: 'Sunday Regulars' })
    await openAs(page, await newPlayer(), '/groups')
    await button(page, 'Join').click()
    const code = page.getByLabel('Invite code')
    await code.fill(group.invite_code)
    const joinRequest = await holdWrite(page, `${GROUPS}/join`)
    await code.press('Enter')
    await joinRequest.waitUntilSent()
    await button(page.getByRole('dialog'), 'Close').click()
    await button(page, 'You').click()
    // The player has moved on to another page before the answer to joining is released.
    await button(page.getByRole('dialog'), /^Notifications/).click()
    await expect(page).toHaveURL('/notifications')
    joinRequest.release()
    const toast = page.getByText('You are in')
    await expect(toast).toBeVisible()
    // If the response opened another page, that would have happened before the toast disappears.
    await expect(toast).toBeHidden()
    await expect(page).toHaveURL('/notifications')
  },

  'a refused comment is back in its field when the player opens the chat again': async page => {
    const player = await newPlayer()
    await openAs(page, player, `/player/${player.player_id}`)
    const chat = page.getByRole('dialog')
    await page.getByTestId('thread-preview').click()
    await chat.getByRole('textbox').fill('See you on Sunday')
    const comment = await holdWrite(page, '/comments')
    await button(chat, 'Post').click()
    await comment.waitUntilSent()
    await button(chat, 'Close').click()
    // The chat must be closed before the refusal arrives. Otherwise the text might simply have
    // stayed in an open field.
    await expect(chat).toBeHidden()
    comment.refuse('Not so fast.')
    await expect(page.getByText(/Not so fast\./)).toBeVisible()
    await page.getByTestId('thread-preview').click()
    await expect(chat.getByRole('textbox')).toHaveValue('See you on Sunday')
  },

  'a player who cancels signing in and uses another account stays signed in with that one':
    async page => {
      // Different balances let the pill tell which of the two accounts is signed in.
      const [first, second] = [await newPlayer({ cash: 11 }), await newPlayer({ cash: 22 })]
      await page.goto('/sign-in')
      const signInRequest = await holdWrite(page, '/authenticate/login')
      await enterPassword(page, first)
      await signInRequest.waitUntilSent()
      // Going back while the first sign-in is pending is how the player cancels it; the request
      // itself is still on its way.
      await button(page, 'Back').click()
      await button(page, 'Sign in').first().click()
      await enterPassword(page, second)
      const pill = page.getByTestId('balance-pill').first()
      await expect(pill).toContainText('22.00')
      signInRequest.release()
      // Once both answers are in, the late one has had its chance to replace the second account.
      await signInRequest.expectAnswered().toHaveLength(2)
      await button(page, 'You').click()
      await expect(page.getByRole('dialog').getByText(`@${second.username}`)).toBeVisible()
      // Reloading makes the app start again from what it has stored, which must belong to the
      // second account too.
      await page.reload()
      await expect(pill).toContainText('22.00')
    },

  'a form can’t be edited while it is being sent, but can be edited again once it is refused':
    async page => {
      const player = await newPlayer()
      await openAs(page, player, '/change-password')
      const wanted = page.getByLabel('New password', { exact: true })
      await page.getByLabel('Current password').fill(player.password)
      await wanted.fill('my 2nd one')
      const change = await holdWrite(page, '/password/create')
      await wanted.press('Enter')
      await change.waitUntilSent()
      await tryToType(wanted, '!')
      await expect(wanted).toHaveValue('my 2nd one')
      change.refuse('No.')
      // The password filled in was the right one; the refusal comes from the test. The page shows
      // a sentence of its own instead of the “No.” that it was sent.
      await expect(page.getByText('That current password isn’t right.').first()).toBeVisible()
      await tryToType(wanted, '!')
      await expect(wanted).toHaveValue('my 2nd one!')
      // This attempt is no longer held or refused, so the service itself accepts the password with
      // the added exclamation mark.
      await wanted.press('Enter')
      await expect(page.getByText('Password updated.')).toBeVisible()
    },
}

test('a late response affects only what was sent, and nothing that the player has started since', async ({
  browser,
}) => {
  await runInParallel(browser, TESTS)
})
