/*
 * Checks what a page shows between a player's write and the refetch after it. The tests set up
 * games, contests and players through the service, then hold or fail chosen requests of the page
 * and look at it while the fresh data is missing. The order of steps matters: a hold that is to
 * delay a refetch goes in after the page has loaded what it needs, and before the action. One
 * Playwright test runs the whole table through `runInParallel`.
 */
import { expect, test } from '@playwright/test'
import { bid, gameOnBoard, newGame, place } from './games'
import { holdReads, holdWrite } from './heldRequests'
import { button, confirmOrder } from './locators'
import { type ParallelTests, runInParallel } from './parallelTests'
import { control, newPlayer, openAs, sendAs, waitForWrite } from './service'

// Real money is allowed at this location.
test.use({
  geolocation: { latitude: 39.74, longitude: -104.99 },
  permissions: ['geolocation'],
})

type Contest = { engagement_key: string; title: string }

const openContest = async (settings: object): Promise<Contest> => {
  // The random part keeps the contests of parallel tests apart, so that a test can find its own
  // card by the title. It holds only hexadecimal digits, which are safe in a regular expression.
  const title = `Friends ${crypto.randomUUID().slice(0, 8)}`
  // The settings must not contain a title: it would replace the one that is sent, but not the one
  // that is returned.
  return { ...(await control<Contest>('/contests', { title, ...settings })), title }
}
const urlOf = ({ engagement_key }: Contest) => `/contests/${encodeURIComponent(engagement_key)}`
/**
 * Part of the path under which a contest is read. It picks the reads to hold, and also builds the
 * path of a direct request to the service.
 */
const CONTEST = '/v2/engagements/entry/'

/** What players see after a write, while the refetch that follows is late or fails. */
const TESTS: ParallelTests = {
  'an order is paid from the balance that was selected just before, even if the settings aren’t refetched yet':
    async page => {
      const { game, away, board } = await gameOnBoard()
      // A bid of 0.60 on the home side is what offers the away side at 1 − 0.60 = 0.40, the "40
      // cents" pressed below.
      await bid(game, 'Winner', 'home', 0.6)
      await openAs(page, await newPlayer({ cash: 50, practice: 50 }), board)
      await expect(page.getByTestId('balance-pill')).toContainText('$50.00')
      // Held before the choice is made, so that the page can't learn of the new balance from a
      // refetch.
      const settings = await holdReads(page, '/settings/player/me')
      await page.getByTestId('balance-pill').click()
      // The wait starts before the click, because an answer that came in between would be missed.
      const choice = waitForWrite(page, '/settings/player/update')
      await page.getByTestId('balance-zelto').click()
      await choice
      await button(page.getByRole('dialog'), 'Close').click()
      await button(page, `${away} to win at 40 cents`).click()
      await button(page, /^1x your unit size/).click()
      const order = page.waitForRequest(/order\/place$/)
      await confirmOrder(page)
      // Both balances are 50, so the amount on the page couldn't tell which one pays. Only the
      // market type in the request does, and it is checked while the settings are still held.
      expect((await order).postDataJSON()).toMatchObject({ market_type: 'FREE' })
      await settings.release()
    },

  'the bracket that comes with joining a contest isn’t offered again, and keeps the picks made before the refetch':
    async page => {
      const contest = await openContest({ engagement_type: 'bracket', buy_in: 10 })
      await openAs(page, await newPlayer({ cash: 50 }), urlOf(contest))
      const join = page.getByTestId('join-contest')
      await expect(join).toBeEnabled()
      // The hold has to wait until the join button is enabled, as the page needs its first read of
      // the contest to get there.
      const reads = await holdReads(page, CONTEST)
      await join.click()
      await expect(page.getByTestId('bracket-enter')).toBeDisabled()
      await page
        .getByTestId(/^bracket-\d+-home$/)
        .first()
        .click()
      // The pick is made while the contest is still the one read before joining. It can't be saved
      // yet, but must survive the refetch.
      await expect(page.getByTestId('bracket-save')).toBeDisabled()
      await reads.release()
      await page.getByTestId('bracket-save').click()
      // The one pick of seven is the one made before the release, since nothing was picked after
      // it.
      await expect(page.getByText('1 / 7')).toBeVisible()
      await expect(page.getByTestId('bracket-save')).toBeHidden()
    },

  'a bracket that was just paid for isn’t offered again when the player returns to the contest':
    async page => {
      const player = await newPlayer({ cash: 50 })
      const players = [player.player_id]
      // With three brackets allowed and one paid for, another may be sold. That is why the button
      // has to be enabled again at the end, and disabled only until the refetch shows the first
      // purchase.
      const settings = { buy_in: 10, max_brackets_per_player: 3 }
      const contest = await openContest({ engagement_type: 'bracket', players, ...settings })
      await openAs(page, player, '/contests')
      const card = page.getByRole('link', { name: new RegExp(contest.title) })
      await card.click()
      await page.getByTestId('bracket-enter').click()
      const payment = await holdWrite(page, '/brackets/enter')
      await page.getByTestId('bracket-pay').click()
      await payment.waitUntilSent()
      await button(page.getByRole('dialog'), 'Close').click()
      await button(page, 'Back').click()
      // The reads are held before the payment is released. Otherwise a refetch set off by its
      // answer could arrive first, and the stale state would never be seen.
      const reads = await holdReads(page, CONTEST)
      payment.release()
      // The contest is opened again only after the payment was answered, so that the test covers a
      // finished purchase and not one still on its way.
      await payment.expectAnswered().toHaveLength(1)
      await card.click()
      await expect(page.getByTestId('bracket-enter')).toBeDisabled()
      await reads.release()
      await expect(page.getByRole('tab', { name: 'Bracket 2' })).toBeVisible()
      await expect(page.getByTestId('bracket-enter')).toBeEnabled()
    },

  'a pick counts as soon as the service has accepted it, before the picks are refetched':
    async page => {
      const games = await Promise.all([newGame(), newGame()])
      const player = await newPlayer({ cash: 50 })
      const contest = await openContest({
        engagement_type: 'competition',
        contest_ids: games.map(({ contest_id }) => contest_id),
        players: [player.player_id],
      })
      await openAs(page, player, urlOf(contest))
      const cells = page.getByTestId(/^pick-/)
      await expect(cells.first()).toBeEnabled()
      const reads = await holdReads(page, '/competition/picks/')
      // The count goes from 1 to 2 while the reads are held, so the second pick has to add to the
      // first without either having been refetched.
      for (const [place, count] of [
        [0, '1'],
        [2, '2'],
      ] as const) {
        await cells.nth(place).click()
        await expect(page.getByTestId('entries-made')).toHaveText(count)
      }
      await reads.release()
      await expect(cells.first()).toBeEnabled()
    },

  'a sealed bid can’t be raised while it is being withdrawn': async page => {
    const player = await newPlayer({ cash: 50 })
    const contest = await openContest({ engagement_type: 'squares', auction_type: 'silent' })
    const { engagement_key } = contest
    const path = `/competitions${CONTEST}${encodeURIComponent(engagement_key)}`
    const { squares } = (await sendAs(player, 'GET', path)).detail
    // The bid is placed directly at the service, so that the page opens with something to
    // withdraw. The first square in the answer has to be the one shown as `square-0-0`.
    await sendAs(player, 'POST', '/competitions/v2/engagements/squares/bid', {
      engagement_key,
      bids: [{ square_v2_id: squares[0].square_v2_id, amount: 20 }],
    })
    await openAs(page, player, urlOf(contest))
    const square = page.getByTestId('square-0-0')
    await square.click()
    const withdrawal = await holdWrite(page, '/bid/withdraw')
    await button(page, 'Withdraw').click()
    await withdrawal.waitUntilSent()
    await expect(button(page, 'Add to bids')).toBeDisabled()
    await button(page.getByRole('dialog'), 'Close').click()
    // With the dialog closed, the square itself must be blocked as well, or the player could open
    // it again and bid during the withdrawal.
    await expect(square).toBeDisabled()
    withdrawal.release()
    await expect(square).toBeEnabled()
  },

  'a contest that couldn’t be loaded can be retried': async page => {
    const contest = await openContest({ engagement_type: 'poll' })
    await openAs(page, await newPlayer(), '/contests')
    const reads = await holdReads(page, CONTEST, 'failing')
    await page.goto(urlOf(contest))
    const retry = button(page, 'Try again')
    // The page also retries by itself, in case the request that this press sends still fails.
    await retry.click()
    await reads.release()
    await expect(page.getByTestId('join-contest')).toBeVisible()
  },

  'the page of a cancelled order shows that it is over, even if the order can’t be refetched':
    async page => {
      const player = await newPlayer({ cash: 50 })
      const { game } = await gameOnBoard()
      const [{ order_context_hash } = { order_context_hash: '' }] = game.outcomes
      // The test places no order on the other side, so this one stays open and can be cancelled.
      const order = await place(player, order_context_hash, { price: 0.4, amount: 10 })
      await openAs(page, player, `/portfolio/order/${order}`)
      await expect(button(page, 'Cancel order')).toBeVisible()
      // Reads fail from here to the end, so the page can know of the cancellation only from the
      // answer to it.
      await holdReads(page, '', 'failing')
      await button(page, 'Cancel order').click()
      await button(page.getByRole('dialog'), 'Cancel order').click()
      await expect(page.getByText('Never filled')).toBeVisible()
      await expect(button(page, 'Cancel order')).toBeHidden()
    },

  'a player can open a new group and rejoin one that they left, even if groups can’t be refetched':
    async page => {
      const owner = await newPlayer()
      const { group } = await sendAs(owner, 'POST', '/social/v2/social/groups', {
        name: 'Old Pals',
      })
      await openAs(page, await newPlayer(), `/join/${group.invite_code}`)
      await button(page, 'Join group').click()
      await button(page, 'Leave group').click()
      await button(page.getByRole('dialog'), 'Leave').click()
      await expect(page.getByText('No groups yet')).toBeVisible()
      await holdReads(page, '', 'failing')
      await button(page, 'New group').first().click()
      await page.getByLabel('Name').fill('New Pals')
      await page.getByLabel('Name').press('Enter')
      await button(page.getByRole('dialog', { name: 'Invite to New Pals' }), 'Close').click()
      await expect(page.getByRole('link', { name: 'New Pals' })).toBeVisible()
      // The code belongs to the group that the player has just left. Having left must not keep it
      // hidden once the service accepts the player again.
      await button(page, 'Join').click()
      await page.getByLabel('Invite code').fill(group.invite_code)
      await page.getByLabel('Invite code').press('Enter')
      await expect(button(page, 'Leave group')).toBeVisible()
    },

  'a player who has just linked a bank isn’t asked to link one again': async page => {
    const player = await newPlayer({ verified: false })
    await control('/payments', { player_id: player.player_id, pin: '2468' })
    const address = {
      name: 'Sam',
      street: '1 Pier Road',
      city: 'Albany',
      state: 'NY',
      zip: '12207',
    }
    await sendAs(player, 'POST', '/players/v2/verification/address', address)
    await openAs(page, player, '/wallet')
    await button(page, 'Link a bank account').click()
    const opened = page.waitForEvent('popup')
    await button(page, 'Continue to your bank').click()
    const bank = await opened
    // The reads start to fail only when the bank's page is open, because the wallet needs them to
    // get that far.
    await holdReads(page, '/players/', 'failing')
    await bank.getByLabel('The account is in my name').check()
    await button(bank, 'Link this account').click()
    await expect(page.getByRole('heading', { name: "You're verified" })).toBeVisible()
  },

  'a page that opened while its event couldn’t be loaded shows by itself that the game is over':
    async page => {
      const game = await newGame({ starts_in_minutes: -60 })
      await bid(game, 'Winner', 'home', 0.6)
      await control(`/games/${game.contest_id}`, { status: 'final', away_score: 3, home_score: 2 })
      const events = await holdReads(page, '/events/', 'failing')
      await openAs(page, await newPlayer(), `/markets/${game.contest_id}`)
      // The offer is still shown although the game is already final, which proves that the page
      // opened without its event. Nothing is pressed or reloaded after this.
      await expect(button(page, /at 40 cents/).first()).toBeVisible()
      await events.release()
      await expect(page.getByText(/^This contest is closed/)).toBeVisible()
    },

  'an open order ticket shows that its game has ended, and can’t send the order': async page => {
    const game = await newGame()
    await bid(game, 'Winner', 'home', 0.6)
    await openAs(page, await newPlayer({ cash: 100 }), `/markets/${game.contest_id}`)
    await button(page, / to win at 40 cents$/).click()
    await expect(page.getByText(/^Expires at contest start/)).toBeVisible()
    // The game ends while the ticket is open. The page isn't reloaded, so the ticket has to learn
    // of it by itself.
    await control(`/games/${game.contest_id}`, { status: 'final', away_score: 3, home_score: 2 })
    await expect(page.getByText('This market is closed')).toBeVisible()
    await expect(page.getByText(/^Expires at contest start/)).toBeHidden()
    await expect(page.getByTestId('ticket-confirm')).toBeDisabled()
  },
}

test('pages show the result of a write even before they have refetched their data', async ({
  browser,
}) => runInParallel(browser, TESTS))
