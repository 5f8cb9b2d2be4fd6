/*
 * Checks that a control that has just moved under the player's pointer ignores a press, and works
 * again soon after. Each entry of `CASES` prepares a page and returns the control with a function
 * that moves it. The loop below the table turns the entries into tests: it stops the page's clock,
 * moves the control, presses at its new position and watches for requests. Then it lets the clock
 * run and expects a normal press to send one request. The separate tests at the end cover controls
 * that must stay in place or be usable at once.
 */
import { expect, type Locator, type Page, test } from '@playwright/test'
import { fillInDeposit } from './deposits'
import { buy, newGame } from './games'
import { holdWrite } from './heldRequests'
import { button, tab } from './locators'
import { waitToRead } from './readingTime'
import { control, newPlayer, openAs, sendAs, type TestPlayer } from './service'

const DEVICE = { location: { permission: 'granted', latitude: 39.74, longitude: -104.99 } }
const ENGAGEMENTS = '/competitions/v2/engagements'

// Both steps must come before the first navigation. The app then starts with the controllable
// clock, and the init script fills `localStorage` before the page's own scripts run.
test.beforeEach(async ({ page }) => {
  await page.clock.install()
  const device = JSON.stringify(DEVICE)
  await page.addInitScript(script => localStorage.setItem('scripted-device', script), device)
})

type Case = {
  /**
   * Opens a page with a control that pays or deletes at once. `move` moves it to another place, where the
   * player may be about to press something else.
   */
  openPage: (
    page: Page,
    player: TestPlayer,
  ) => Promise<{ target: Locator; move: () => Promise<unknown> }>
  /** Part of the URL to which a press sends its request. */
  path: string
}

type Contest = { engagement_key: string }

/**
 * Serves as the path of the page and also as the path for `control`. The key contains a colon,
 * which is encoded as `%3A`.
 */
const urlOf = ({ engagement_key }: Contest) => `/contests/${encodeURIComponent(engagement_key)}`

/** Opens the second of two questions. The third one isn't open yet. */
async function openQuestion(page: Page, player: TestPlayer) {
  const options = ['Foxes', 'Comets'].map(label => ({ label }))
  const url = urlOf(
    await control('/contests', {
      engagement_type: 'poll',
      players: [player.player_id],
      questions: [
        { prompt: 'Who scores?', options },
        { prompt: 'Who wins?', options },
        { prompt: 'Who kicks?', options, status: 'draft' },
      ],
    }),
  )
  await openAs(page, player, url)
  await button(page, /^Who wins/).click()
  return { url, target: button(page, 'Comets') }
}

/** Opens a board on which the owner can sell a square. */
async function openResale(owner: TestPlayer) {
  const contest = await control<Contest>('/contests', {
    engagement_type: 'squares',
    secondary_market: true,
  })
  const { engagement_key } = contest
  const readSquares = async () =>
    (await sendAs(owner, 'GET', `${ENGAGEMENTS}/entry/${engagement_key}`)).detail.squares
  // The owner buys the first square and a new player the second one. Both purchases come before
  // the lock.
  const [{ square_v2_id }, other] = await readSquares()
  const buySquare = (buyer: TestPlayer, id: string) =>
    sendAs(buyer, 'POST', `${ENGAGEMENTS}/squares/buy`, {
      engagement_key,
      player_squares: [{ square_v2_id: id, amount: 1 }],
    })
  await buySquare(owner, square_v2_id)
  await buySquare(await newPlayer({ cash: 9 }), other.square_v2_id)
  await control(urlOf(contest), { move: 'lock' })
  // Reads the squares again after the lock and takes the scores of the first one, which is the
  // owner's. The test id of its cell is built from them: scores 3 and 7 give `square-3-7`. This
  // relies on the service listing the squares in the same order both times.
  const [{ score_x, score_y }] = await readSquares()
  // Offers concern the owner's square unless `isForOther` is set. The board's id is the part of
  // the key after the colon.
  const offer = (from: TestPlayer, offer_type: 'ask' | 'bid', amount: number, isForOther = false) =>
    sendAs(from, 'POST', '/competitions/v2/squares/offer', {
      board_id: engagement_key.split(':')[1],
      square_v2_id: isForOther ? other.square_v2_id : square_v2_id,
      offer_type,
      amount,
    })
  return { url: urlOf(contest), cell: `square-${score_x}-${score_y}`, offer }
}

/**
 * The keys are the titles of the tests. `openPage` gets a player with $9, and the amounts in the
 * cases are chosen to fit that.
 */
const CASES: Record<string, Case> = {
  'an answer ignores a press just after one question has closed and another has opened': {
    openPage: async (page, player) => {
      const { url, target } = await openQuestion(page, player)
      // "Leave" has moved the answers too, when it disappeared.
      await expect(button(page, 'Leave')).toBeHidden()
      // Closing the first question takes a row away above the answers, and opening the third one
      // adds a row. The clock already stands still when this runs, so without the jump of 30 s the
      // app wouldn't poll and nothing would move.
      const move = async () => {
        await control(url, { move: 'close_question', prompt: 'Who scores?' })
        await control(url, { move: 'open_question', prompt: 'Who kicks?' })
        // The app polls the contest.
        await page.clock.fastForward(30_000)
      }
      return { target, move }
    },
    path: '/polls/answer',
  },
  'an answer ignores a press just after “Leave” has disappeared above it': {
    openPage: async (page, player) => {
      // High enough that the page doesn't scroll: browsers keep what they show in place on a scrolled page.
      await page.setViewportSize({ width: 1440, height: 1200 })
      // Must be in place before the page opens, or the request could get through. While its answer
      // is held back, "Leave" stays above the answers; `move` releases it.
      const serving = await holdWrite(page, '/polls/question/serve')
      const { target } = await openQuestion(page, player)
      await serving.waitUntilSent()
      return { target, move: async () => serving.release() }
    },
    path: '/polls/answer',
  },
  '“Cancel” of an asking price ignores a press just after somebody has bid': {
    openPage: async (page, player) => {
      const { url, offer } = await openResale(player)
      await offer(player, 'ask', 50)
      await openAs(page, player, url)
      await page.getByText('Your squares').click()
      // Created here and not in `move`, so that `move` consists of nothing but the bid.
      const bidder = await newPlayer({ cash: 9 })
      return { target: button(page, 'Cancel'), move: () => offer(bidder, 'bid', 1) }
    },
    path: '/squares/offer/',
  },
  '“Cancel” of a bid ignores a press just after the owner has named a price': {
    openPage: async (page, player) => {
      // The roles are the reverse of the case above: here the player bids, and a new player owns
      // the square and names the price.
      const owner = await newPlayer({ cash: 9 })
      const { url, cell, offer } = await openResale(owner)
      await offer(player, 'bid', 1)
      await openAs(page, player, url)
      await page.getByTestId(cell).click()
      const target = button(page.getByRole('dialog'), 'Cancel')
      return { target, move: () => offer(owner, 'ask', 9) }
    },
    path: '/squares/offer/',
  },
  '“Withdraw” of a bracket ignores a press just after another bracket was withdrawn': {
    openPage: async (page, player) => {
      const contest = await control<Contest>('/contests', {
        engagement_type: 'bracket',
        players: [player.player_id],
        max_brackets_per_player: 2,
        buy_in: 0,
      })
      const competition_id = contest.engagement_key.split(':')[1]
      // Adds a second bracket for the player, which the limit of 2 allows. It is the one whose
      // button moves when the first is gone.
      await sendAs(player, 'POST', '/competitions/v2/brackets/enter', { competition_id })
      const answer = await holdWrite(page, '/brackets/withdraw')
      await openAs(page, player, urlOf(contest))
      // A locator is looked up again at each use. So the same `target` can stand for the first
      // bracket's button now and for the remaining one's later.
      const target = button(page, 'Withdraw')
      await target.click()
      await answer.waitUntilSent()
      return { target, move: async () => answer.release() }
    },
    path: '/brackets/withdraw',
  },
  '“Delete” of a comment ignores a press just after another comment was deleted': {
    openPage: async (page, player) => {
      const contest = await control<Contest>('/contests', {
        engagement_type: 'flash',
        outcomes: ['They go', 'They punt'],
      })
      await openAs(page, player, urlOf(contest))
      await page.getByTestId('thread-preview').click()
      const sheet = page.getByRole('dialog')
      for (const text of ['First', 'Second']) {
        await sheet.getByRole('textbox').fill(text)
        await sheet.getByRole('textbox').press('Enter')
        await expect(sheet.getByText(text, { exact: true })).toBeVisible()
      }
      // Set up after both comments have been posted, so that the request it holds is the deletion.
      // The first comment goes away when `move` releases the answer.
      const answer = await holdWrite(page, '/comments/**')
      const remove = button(sheet, 'Delete comment')
      await remove.first().click()
      await answer.waitUntilSent()
      return { target: remove.last(), move: async () => answer.release() }
    },
    path: '/comments/',
  },
  '“Accept for $5.00” ignores a press just after the missing money has arrived': {
    openPage: async (page, player) => {
      await page.setViewportSize({ width: 1440, height: 900 })
      const rival = await newPlayer({ cash: 50 })
      const [game, other] = [await newGame(), await newGame()]
      // Takes the player's whole $9, so the $5 for the rival's challenge in the other game is
      // missing. `move` ends this game 3:1 for the home side, which the player has backed, and
      // settles it. That brings in the money.
      await buy(player, game, ['Winner', 'home'], 0.5, 9)
      await buy(rival, game, ['Winner', 'away'], 0.5, 9)
      await buy(rival, other, ['Winner', 'away'], 0.5, 5, { h2h_id: player.player_id })
      await openAs(page, player, '/portfolio')
      await button(page, 'Accept').click()
      const result = { status: 'final', home_score: 3, away_score: 1, settle: true }
      return {
        target: button(page, 'Accept for $5.00'),
        move: () => control(`/games/${game.contest_id}`, result),
      }
    },
    path: '/h2h/accept',
  },
  '“Cancel this deposit” ignores a press just after it has taken the place of “Deposit”': {
    openPage: async (page, player) => {
      const deposit = await fillInDeposit(page, player)
      await waitToRead(deposit)
      const move = async () => {
        await deposit.click()
        // Longer than the time between the two presses of a double press, which the app ignores anyway.
        await page.waitForTimeout(1_500)
      }
      return { target: button(page, 'Cancel this deposit'), move }
    },
    path: '/transaction/cancel',
  },
}

for (const [description, { openPage, path }] of Object.entries(CASES)) {
  test(description, async ({ page }) => {
    const { target, move } = await openPage(page, await newPlayer({ cash: 9 }))
    // `evaluateAll` neither waits nor fails if nothing matches. The text it returns then differs
    // from any position, so a control that first appears during the move counts as moved.
    const top = () =>
      target.evaluateAll(([element]) => element?.getBoundingClientRect().top ?? 'not on the page')
    // The clock can only be paused at a time that hasn't passed yet. The extra second covers the
    // time that the call itself takes.
    await page.clock.pauseAt((await page.evaluate(() => Date.now())) + 1_000)
    const before = await top()
    await move()
    // Advances the page in small steps, so that the press below comes 20 to 40 ms of page time
    // after the control has moved. If the control never moves, the test runs into its timeout.
    while ((await top()) === before) await page.clock.runFor(20)
    await page.clock.runFor(20)
    const sent: string[] = []
    // Starts listening only now, because some cases send a request to the same path while they
    // prepare the page, such as the first "Withdraw" of a bracket.
    page.on('request', request => {
      if (request.url().includes(path)) sent.push(request.url())
    })
    const { x = 0, y = 0, height = 0 } = (await target.boundingBox()) ?? {}
    // Presses at bare coordinates, as a player's finger would. `target.click()` would first wait
    // until the control is enabled and uncovered, and so would hide what is tested here.
    await page.mouse.click(x + 20, y + height / 2)
    // Gives the app half a second of its own time, so that a request sent with a delay would be
    // noticed, too.
    await page.clock.runFor(500)
    expect(sent).toEqual([])
    await page.clock.resume()
    // Shows that the control isn't ignoring presses for good, and that `path` really matches its
    // request. Otherwise the empty list above would prove nothing.
    await target.click()
    await expect.poll(() => sent).toHaveLength(1)
  })
}

test('“Withdraw challenge” keeps its place when somebody offers a price', async ({ page }) => {
  const [player, rival, game] = [await newPlayer({ cash: 9 }), await newPlayer(), await newGame()]
  await buy(player, game, ['Winner', 'home'], 0.4, 5, { h2h_id: rival.player_id })
  await openAs(page, player, '/portfolio')
  const withdraw = page.getByTestId('withdraw-challenge')
  await withdraw.hover()
  const before = await withdraw.boundingBox()
  await buy(await newPlayer({ cash: 20 }), game, ['Winner', 'away'], 0.5, 10)
  // Waits until the new price is displayed. Measured earlier, the button would be in its old place
  // simply because nothing had changed yet.
  await expect(page.getByText('Market now')).toBeVisible()
  expect(await withdraw.boundingBox()).toEqual(before)
})

test('“Decline” keeps its place when another invitation has been answered', async ({ page }) => {
  const [player, organiser] = [await newPlayer(), await newPlayer()]
  for (const title of ['First', 'Second']) {
    const { engagement_key } = await control<Contest>('/contests', {
      engagement_type: 'flash',
      player_id: organiser.player_id,
      title,
      outcomes: ['They go', 'They punt'],
    })
    const invitation = { engagement_key, player_ids: [player.player_id] }
    await sendAs(organiser, 'POST', `${ENGAGEMENTS}/invite`, invitation)
  }
  await openAs(page, player, '/contests')
  await tab(page, 'Invites 2').click()
  const decline = (title: string) =>
    button(page.getByTestId('invitation').filter({ hasText: title }), 'Decline')
  const before = await decline('Second').boundingBox()
  await decline('First').click()
  // The first invitation must be gone before the second one is measured. Its "Decline" is then
  // pressed without any pause.
  await expect(decline('First')).toBeHidden()
  expect(await decline('Second').boundingBox()).toEqual(before)
  await decline('Second').click()
  await expect(page.getByText('No invitations')).toBeVisible()
})

test('“Cancel” works as soon as the offer above has been cancelled', async ({ page }) => {
  const player = await newPlayer({ cash: 9 })
  const { url, offer } = await openResale(player)
  await offer(player, 'ask', 50)
  // A bid for the other player's square gives the player a second offer, and so a second "Cancel".
  await offer(player, 'bid', 1, true)
  await openAs(page, player, url)
  const [first, second] = [button(page, 'Cancel').first(), button(page, 'Cancel').last()]
  const cancelled = page.getByText('Not open any more')
  await expect(second).toBeVisible()
  await page.clock.pauseAt((await page.evaluate(() => Date.now())) + 1_000)
  await first.click()
  // Runs the clock just until the first offer shows as cancelled and the other button is enabled.
  // From then on no page time passes before the second press.
  while (!(await cancelled.isVisible()) || (await second.isDisabled())) await page.clock.runFor(20)
  // Would fail if anything covered the button, because the clock stands still.
  await second.click({ timeout: 2_000 })
  await page.clock.resume()
  await expect(cancelled).toHaveCount(2)
})
