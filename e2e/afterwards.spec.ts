/*
 * Follows players through the moment after a write, when the page has its answer but not yet a new
 * read of the data. Games, contests and players are made at the service first; then requests of
 * the page are held, the player acts, and the page is checked before and after they are let go.
 * The plays share no contest or player, which lets `playSideBySide` run them together in a single
 * test.
 */
import { expect, test } from '@playwright/test'
import { bid, gameOnBoard, newGame } from './games'
import { hold, holdReads } from './hold'
import { button, confirmOrder } from './roles'
import { control, newPlayer, openAs, sendAs, writeAnswered } from './service'
import { type Plays, playSideBySide } from './sideBySide'

// Real money may be spent there.
test.use({
  geolocation: { latitude: 39.74, longitude: -104.99 },
  permissions: ['geolocation'],
})

type Contest = { engagement_key: string; title: string }

const openContest = async (settings: object): Promise<Contest> => {
  const title = `Friends ${crypto.randomUUID().slice(0, 8)}`
  // The title is put last so that the caller gets the one made here, by which a play finds its
  // contest in the list.
  return { ...(await control<Contest>('/contests', { title, ...settings })), title }
}
/**
 * The key is encoded because it has to stay a single segment of the path, whatever characters it
 * contains.
 */
const addressOf = ({ engagement_key }: Contest) => `/contests/${encodeURIComponent(engagement_key)}`
const CONTEST = '/v2/engagements/entry/'

/** What players see between the answer to what they did and the next read, which is late or fails. */
const PLAYS: Plays = {
  'an order is paid from the balance that was chosen just before': async page => {
    const { game, away, board } = await gameOnBoard()
    await bid(game, 'Winner', 'home', 0.6)
    await openAs(page, await newPlayer({ cash: 50, practice: 50 }), board)
    await expect(page.getByTestId('balance-pill')).toContainText('$50.00')
    // Taken hold of once the balance is shown and before another is chosen: earlier, the page
    // might not load; later, the new settings might slip through.
    const settings = await holdReads(page, '/settings/player/me')
    await page.getByTestId('balance-pill').click()
    const choice = writeAnswered(page, '/settings/player/update')
    await page.getByTestId('balance-zelto').click()
    await choice
    await button(page.getByRole('dialog'), 'Close').click()
    await button(page, `${away} to win at 40 cents`).click()
    await button(page, /^1x your unit size/).click()
    // Listening begins before the order is confirmed, since the request may leave at once.
    const order = page.waitForRequest(/order\/place$/)
    await confirmOrder(page)
    // The balance chosen last has to decide the market type, although the settings read before it
    // are all the page has been sent.
    expect((await order).postDataJSON()).toMatchObject({ market_type: 'FREE' })
    await settings.letGo()
  },

  'a bracket comes with joining: it isn’t sold again, and has the picks made meanwhile':
    async page => {
      const contest = await openContest({ engagement_type: 'bracket', buy_in: 10 })
      await openAs(page, await newPlayer({ cash: 50 }), addressOf(contest))
      const join = page.getByTestId('join-contest')
      await expect(join).toBeEnabled()
      const reads = await holdReads(page, CONTEST)
      await join.click()
      // Joining has already paid for the bracket, so the page must not offer it for a second 10
      // while its data is old.
      await expect(page.getByTestId('bracket-enter')).toBeDisabled()
      await page
        .getByTestId(/^bracket-\d+-home$/)
        .first()
        .click()
      await expect(page.getByTestId('bracket-save')).toBeDisabled()
      await reads.letGo()
      await page.getByTestId('bracket-save').click()
      // Shows that the early pick was kept through the read and then saved: it is the only one
      // made, hence 1 of 7.
      await expect(page.getByText('1 / 7')).toBeVisible()
      await expect(page.getByTestId('bracket-save')).toBeHidden()
    },

  'whoever comes back to a bracket that they have just paid for isn’t sold it again':
    async page => {
      const player = await newPlayer({ cash: 50 })
      const players = [player.player_id]
      // The limit of three leaves room for a second bracket, so the offer must return once the
      // first has been read.
      const settings = { buy_in: 10, max_brackets_per_player: 3 }
      const contest = await openContest({ engagement_type: 'bracket', players, ...settings })
      await openAs(page, player, '/contests')
      const card = page.getByRole('link', { name: new RegExp(contest.title) })
      await card.click()
      await page.getByTestId('bracket-enter').click()
      const payment = await hold(page, '/brackets/enter')
      await page.getByTestId('bracket-pay').click()
      // The dialog may be closed only when the payment is on its way. Closing it earlier could
      // mean that nothing was bought.
      await payment.isSent()
      await button(page.getByRole('dialog'), 'Close').click()
      await button(page, 'Back').click()
      const reads = await holdReads(page, CONTEST)
      payment.letGo()
      // Waits for the answer before the player returns, as the page can't know of the purchase
      // sooner.
      await payment.answered().toHaveLength(1)
      await card.click()
      await expect(page.getByTestId('bracket-enter')).toBeDisabled()
      await reads.letGo()
      await expect(page.getByRole('tab', { name: 'Bracket 2' })).toBeVisible()
      await expect(page.getByTestId('bracket-enter')).toBeEnabled()
    },

  'a pick counts with its answer, however late the picks are read': async page => {
    const games = await Promise.all([newGame(), newGame()])
    const player = await newPlayer({ cash: 50 })
    const contest = await openContest({
      engagement_type: 'competition',
      contest_ids: games.map(({ contest_id }) => contest_id),
      players: [player.player_id],
    })
    await openAs(page, player, addressOf(contest))
    const cells = page.getByTestId(/^pick-/)
    await expect(cells.first()).toBeEnabled()
    const reads = await holdReads(page, '/competition/picks/')
    // No read gets through during the loop, so the counts 1 and 2 must come from the answers to
    // the picks.
    for (const [place, count] of [
      [0, '1'],
      [2, '2'],
    ] as const) {
      await cells.nth(place).click()
      await expect(page.getByTestId('entries-made')).toHaveText(count)
    }
    await reads.letGo()
    await expect(cells.first()).toBeEnabled()
  },

  'a sealed bid that is being withdrawn takes no raise along': async page => {
    const player = await newPlayer({ cash: 50 })
    const contest = await openContest({ engagement_type: 'squares', auction_type: 'silent' })
    const { engagement_key } = contest
    const path = `/competitions${CONTEST}${encodeURIComponent(engagement_key)}`
    const { squares } = (await sendAs(player, 'GET', path)).detail
    // Bidding 20 here rather than on the page leaves the play with just the withdrawal to act out.
    await sendAs(player, 'POST', '/competitions/v2/engagements/squares/bid', {
      engagement_key,
      bids: [{ square_v2_id: squares[0].square_v2_id, amount: 20 }],
    })
    await openAs(page, player, addressOf(contest))
    const square = page.getByTestId('square-0-0')
    await square.click()
    const withdrawal = await hold(page, '/bid/withdraw')
    await button(page, 'Withdraw').click()
    await withdrawal.isSent()
    // While the withdrawal is held, a raise could cross it at the service. Both ways to one are
    // therefore checked: the open dialog, and the square that opens it.
    await expect(button(page, 'Add to bids')).toBeDisabled()
    await button(page.getByRole('dialog'), 'Close').click()
    await expect(square).toBeDisabled()
    withdrawal.letGo()
    await expect(square).toBeEnabled()
  },

  'a contest that couldn’t be read for a moment can be tried again': async page => {
    const contest = await openContest({ engagement_type: 'poll' })
    await openAs(page, await newPlayer(), '/contests')
    const reads = await holdReads(page, CONTEST, 'failing')
    await page.goto(addressOf(contest))
    const retry = button(page, 'Try again')
    // Seeing the button first proves that loading failed. The reads then work again before it is
    // pressed, so that its request can succeed.
    await expect(retry).toBeVisible()
    await reads.letGo()
    await retry.click()
    await expect(page.getByTestId('join-contest')).toBeVisible()
  },
}

test('what was just done is there, and isn’t offered again', async ({ browser }) =>
  playSideBySide(browser, PLAYS))
