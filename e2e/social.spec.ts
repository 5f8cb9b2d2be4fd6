/*
 * Checks what players see of one another: messages on walls and games, likes, follows, blocks,
 * contacts and trades. One player uses the test's page. The others act directly through the local
 * service or, where their own view matters, in a second browser context. Some tests make the
 * service fail or lose its answers, to check that the app neither drops a player's words nor
 * offers them for posting twice.
 */
import { createHash } from 'node:crypto'
import { expect, type Page, test } from '@playwright/test'
import { bid, gameOnBoard, newGame } from './games'
import { button } from './roles'
import { control, newPlayer, openAs, sendAs, type TestPlayer } from './service'

const wallOf = ({ player_id }: TestPlayer) => `/player/${player_id}`

/**
 * Acts for a player without opening a page. The path starts after the shared prefix, and requests
 * such as a follow need no body.
 */
const act = (player: TestPlayer, method: string, path: string, body?: object) =>
  sendAs(player, method, `/social/v2/social${path}`, body)

async function post(page: Page, text: string) {
  // Needs an open dialog with exactly one text field, since Playwright refuses to fill when
  // several match.
  await page.getByRole('dialog').getByRole('textbox').fill(text)
  await button(page, 'Post').click()
}

test('what one player writes stands in the preview on the other’s next visit', async ({
  page,
  browser,
}) => {
  const [ann, bob] = [await newPlayer(), await newPlayer()]
  const game = await newGame()
  const address = `/markets/${game.contest_id}?contest_type=team`
  await openAs(page, ann, address)
  await button(page, 'Discussion, start the conversation').click()
  await page.getByRole('dialog').getByRole('textbox').fill('Home all the way')
  await page.keyboard.press('Enter')
  await expect(page.getByRole('dialog').getByText('Home all the way')).toBeVisible()

  // A context has storage of its own, so Bob's session doesn't replace Ann's in the first page.
  const other = await (await browser.newContext()).newPage()
  await openAs(other, bob, address)
  const preview = other.getByTestId('thread-preview')
  await expect(preview).toContainText(`@${ann.username}`)
  await expect(preview).toContainText('Home all the way')
  // The test made this context itself, so it has to close it; Playwright's `page` fixture takes
  // care of its own context only.
  await other.context().close()
})

test('with the service down a like jumps back, and unsent words stay in their field', async ({
  page,
}) => {
  const [ann, bob] = [await newPlayer(), await newPlayer()]
  const wall = `/threads/post/player:${bob.player_id}/comments`
  // Gives the wall a message to like, written while the service still works.
  await act(bob, 'POST', wall, { body: 'Hello there' })
  await openAs(page, ann, wallOf(bob))
  await button(page, 'Wall, 1 message').click()
  await expect(button(page, 'Like')).toBeVisible()

  // The delay holds back the refusal for half a second, so that the like can be seen before it
  // jumps back. The fault can repeat often enough to hit the later post as well.
  const down = { path: '/social', status: 503, delay_ms: 500, times: 50 }
  // Set after the wall has opened, and for Ann alone, so the page itself loads normally.
  await control('/faults', { player_id: ann.player_id, ...down })
  await button(page, 'Like').click()
  // The like shows at once, before the service has answered; the next line waits for it to be
  // taken back.
  await expect(button(page, 'Remove reaction')).toBeVisible()
  await expect(button(page, 'Like')).toBeVisible()
  await post(page, 'Nice wall')
  await expect(
    page.getByRole('dialog').getByText(/^We couldn’t find out whether it went through/),
  ).toBeVisible()
  await expect(page.getByRole('dialog').getByRole('textbox')).toHaveValue('Nice wall')
})

test('words that were posted after all are never offered for another posting', async ({ page }) => {
  const ann = await newPlayer()
  await openAs(page, ann, wallOf(ann))
  // Each is written, but its answer is lost.
  await page.route(/\/(comments|posts)$/, async route => {
    // The service receives and stores the message, then the page is told that the request failed.
    // The app can't tell this from a message that never arrived unless it looks again.
    await route.fetch()
    await route.abort()
  })
  await button(page, 'Wall, start the conversation').click()
  await post(page, 'Kickoff')
  // Exactly one: the message is neither lost nor posted twice. The empty field then shows that the
  // app knows it was written.
  await expect(page.getByRole('dialog').getByText('Kickoff')).toHaveCount(1)
  await expect(page.getByRole('dialog').getByRole('textbox')).toHaveValue('')

  await page.goto('/activity')
  const field = page.getByRole('textbox', { name: 'What are you seeing?' })
  await field.fill('Touchdown')
  await button(page, 'Post').click()
  await expect(page.getByText('Touchdown')).toHaveCount(1)
  await expect(field).toHaveValue('')
  // Checked last, because before the app has dealt with the lost answer there would be no error to
  // see in either case.
  await expect(page.getByText(/^Could not post that/)).toHaveCount(0)
})

test('neither sees the other once one has blocked', async ({ page, browser }) => {
  const [ann, bob, cyd] = [await newPlayer(), await newPlayer(), await newPlayer()]
  // Both write on Cyd's wall and follow Cyd, which gives two neutral pages where Ann and Bob would
  // normally see each other.
  for (const one of [ann, bob]) {
    await act(one, 'POST', `/threads/post/player:${cyd.player_id}/comments`, {
      body: `Written by ${one.username}`,
    })
    await act(one, 'PUT', `/graph/follow/${cyd.player_id}`)
  }
  await act(ann, 'PUT', `/graph/follow/${bob.player_id}`)
  await openAs(page, ann, wallOf(bob))
  await button(page, 'Following').click()
  // The name must match exactly, so the former label “Following” can't pass for “Follow”.
  await expect(button(page, 'Follow')).toBeVisible()
  // Starts listening before the report is sent, and is awaited after the reason has been chosen.
  const sent = page.waitForRequest(request => request.url().endsWith('/reports'))
  await button(page, 'Report').click()
  await button(page, 'Spam or scams').click()
  const report = { target_type: 'player', target_id: bob.player_id, reason: 'spam' }
  expect((await sent).postDataJSON()).toEqual(report)
  await button(page, 'Block').click()
  // Looks inside the dialog, because the button that opened it has the same name.
  await page.getByRole('dialog').getByRole('button', { name: 'Block' }).click()
  await expect(button(page, 'Unblock')).toBeVisible()
  await expect(button(page, 'Head to head')).toHaveCount(0)
  await expect(page.getByTestId('thread-preview')).toHaveCount(0)

  const others = await (await browser.newContext()).newPage()
  await openAs(others, bob, wallOf(ann))
  await expect(others.getByText('We couldn’t find that player')).toBeVisible()
  // Runs the same checks from both sides, since the block has to work in both directions although
  // Ann alone set it.
  for (const [view, me, other] of [
    [page, ann, bob],
    [others, bob, ann],
  ] as const) {
    await view.goto(wallOf(cyd))
    await expect(view.getByTestId('thread-preview')).toContainText(`Written by ${me.username}`)
    // The viewer's own message is found first, so the page has loaded and the other's absence
    // means something. The list of followers below is checked in the same order.
    await expect(view.getByText(`Written by ${other.username}`)).toHaveCount(0)
    await view.goto(`/network/${cyd.player_id}`)
    await expect(view.getByRole('link', { name: `@${me.username}` })).toBeVisible()
    await expect(view.getByRole('link', { name: `@${other.username}` })).toHaveCount(0)
  }
  // Ann can still open Bob's page while Bob can't find hers; otherwise she would have no way to
  // unblock him here.
  await page.goto(wallOf(bob))
  await button(page, 'Unblock').click()
  await expect(button(page, 'Block')).toBeVisible()
  await others.context().close()
})

test('a contact check that fails says so, and then finds the friend by a digest alone', async ({
  page,
}) => {
  const [ann, bob] = [await newPlayer(), await newPlayer()]
  // Two contacts, of whom Bob alone has an account, hence “1 of your contacts” below. Access is
  // denied at first, and the answer to the request shares a part of them.
  const device = {
    contacts: {
      permission: 'denied',
      answer: 'limited',
      contacts: [{ phones: [`+1 ${bob.phone}`] }, { emails: ['nobody@quorvex.example'] }],
    },
  }
  // Stored before the app's scripts run, so the app finds it on its first load. The text is passed
  // as an argument because the function can't reach `device` from inside the page.
  await page.addInitScript(
    script => localStorage.setItem('scripted-device', script),
    JSON.stringify(device),
  )
  const match = '/players/v2/contacts/match'
  // Fails one time only, so the first check shows the error and “Try again” succeeds.
  await control('/faults', { player_id: ann.player_id, path: match, status: 503, times: 1 })
  await openAs(page, ann, '/activity')
  await button(page, 'Find friends from your contacts').click()
  await button(page, 'Continue').click()
  await expect(page.getByText('Could not check your contacts')).toBeVisible()
  // Created after the failed check, so it catches the second request and not the first.
  const sent = page.waitForRequest(request => request.url().includes(match))
  await button(page, 'Try again').click()
  await expect(
    page.getByText('1 of your contacts is here · from the contacts you shared'),
  ).toBeVisible()
  // The number is hashed as digits with the country code, without the plus sign and the space. The
  // list must hold this digest alone: the contact with just an email adds none.
  const digest = createHash('sha256').update(`1${bob.phone}`).digest('hex')
  expect((await sent).postDataJSON().phone_hashes).toEqual([digest])

  const found = page.getByRole('dialog')
  await button(found, 'Follow').click()
  await expect(button(found, 'Following')).toBeVisible()
  // Opens the list afresh, which shows that the follow was stored and didn't merely change the
  // button.
  await page.goto(`/network/${ann.player_id}?tab=following`)
  await expect(page.getByRole('link', { name: `@${bob.username}` })).toBeVisible()
})

test('a player hears where those they follow have traded', async ({ page }) => {
  const [ann, bob] = [await newPlayer(), await newPlayer({ cash: 100 })]
  const { game, away, board } = await gameOnBoard()
  await bid(game, 'Winner', 'home', 0.6)
  const outcome = game.outcomes.find(({ market, side }) => market === 'Winner' && side === 'away')
  const order_context_hash = outcome?.order_context_hash
  // Bob's 40¢ on the away side meets the 60¢ bid on the home side. Together they make 100¢, so the
  // order trades instead of waiting.
  await control('/orders', { player_id: bob.player_id, order_context_hash, price: 0.4, amount: 4 })
  // Ann follows Bob after his trade, so trades made before the follow count too.
  await act(ann, 'PUT', `/graph/follow/${bob.player_id}`)
  await openAs(page, ann, board)
  await expect(page.getByText(away).first()).toBeVisible()
  await expect(page.getByText('1 you follow')).toBeVisible()
  await page.getByRole('link', { name: /View game/ }).click()
  await expect(page.getByText(`@${bob.username} traded this`)).toBeVisible()
})

test('a shared offer that is gone says so, and leads on to the markets', async ({ page }) => {
  // Nobody has signed in, so the message and the way on to the markets must work for a visitor.
  await page.goto('/s/order/987654321')
  await expect(page.getByText('This offer is no longer available')).toBeVisible()
  await button(page, 'Browse markets').click()
  await expect(page).toHaveURL('/markets')
})
