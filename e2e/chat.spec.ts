/*
 * Checks the chat on a player's wall while comments arrive, while its reader is far back in the
 * list and while requests fail. Comments are mostly posted straight to the service, and the page
 * finds those of others by refetching, which the first test hastens with a fake clock. The other
 * two tests make requests fail, for the comments or for the chat's own code, and expect the chat
 * to work all the same.
 */
import { expect, type Locator, test } from '@playwright/test'
import { button } from './locators'
import { control, newPlayer, openAs, sendAs, type TestPlayer } from './service'

const wallOf = ({ player_id }: TestPlayer) => ({
  address: `/player/${player_id}`,
  thread: `/social/v2/social/threads/post/player:${player_id}/comments`,
})

test('an open chat shows new comments without moving those that are visible', async ({ page }) => {
  const [ann, bob] = await Promise.all([newPlayer(), newPlayer()])
  const { address, thread } = wallOf(ann)
  // The clock has to be replaced before the page is opened, so that the page's timers run on it
  // and `fastForward` can set them off.
  await page.clock.install()
  const postComments = async (...words: string[]) => {
    // Each comment is sent after the one before it has been answered, so they are posted in the
    // order of `words`.
    for (const body of words) await sendAs(bob, 'POST', thread, { body })
    // The page refetches the comments within 30 s.
    await page.clock.fastForward(30_000)
  }
  await openAs(page, ann, address)
  const preview = page.getByTestId('thread-preview')
  await expect(preview).toContainText('No messages yet')

  await postComments('One')
  await expect(button(page, 'Wall, 1 message')).toBeVisible()
  await expect(preview).toContainText('One')
  await preview.click()
  const chat = page.getByRole('dialog')
  // Hovering waits until the sheet has stopped moving.
  await button(chat, 'Like').hover()
  // The set lives in the page, and the test holds a handle to it. Positions are recorded in each
  // frame, also between the test's steps, so even a brief jump leaves a second value behind.
  const seenTops = await chat.evaluateHandle(sheet => {
    const seen = new Set<number>()
    const recordTop = () => {
      // A long list reuses its rows for other comments, so this looks for the text instead of a row.
      const comment = [...sheet.querySelectorAll('div')].find(
        ({ childElementCount, textContent }) => childElementCount === 0 && textContent === 'One',
      )
      // If the comment isn't found, 0 is recorded, so losing it counts as a move too. Rounding
      // keeps tiny fractions of a pixel from counting as one.
      seen.add(Math.round(comment?.getBoundingClientRect().top ?? 0))
      requestAnimationFrame(recordTop)
    }
    recordTop()
    return seen
  })
  const getSeenTops = () => seenTops.evaluate(seen => [...seen])

  // New comments don't move those that are visible, in a short chat and in a long one.
  for (const words of [['Two'], ['Three', 'Four']]) {
    await postComments(...words)
    await expect(chat.getByText(words.at(-1) ?? '', { exact: true }).first()).toBeInViewport()
    expect(await getSeenTops()).toHaveLength(1)
  }
  await postComments(...Array.from({ length: 25 }, (_, index) => `Word ${index + 1}`))
  await expect(chat.getByText('Word 25').first()).toBeInViewport()
  expect(await getSeenTops()).toHaveLength(1)

  // Until it is pressed, `Word 25` is also the text of a button that leads to the new comments.
  // That is why `Word 24` is used to prove that the list itself has moved.
  await button(chat, /Word 25/).click()
  await expect(chat.getByText('Word 24')).toBeInViewport()
  await expect(button(chat, /Word 25/)).toHaveCount(0)

  // New comments also show while the player is writing one.
  await chat.getByRole('textbox').fill('What a')
  await postComments('Really?', 'Really!')
  await expect(chat.getByText('Really?')).toBeInViewport()
  await page.keyboard.press('Enter')
  await expect(chat.getByRole('textbox')).toHaveValue('')
  await button(chat, 'Close').click()
  // Bob's 1 + 1 + 2 + 25 + 2 comments and the one by Ann make 32.
  await expect(button(page, 'Wall, 32 messages')).toBeVisible()
})

test('a player who has scrolled far back sees their own new comment at once, even if comments can’t be refetched', async ({
  page,
}) => {
  const ann = await newPlayer()
  const { address, thread } = wallOf(ann)
  for (let number = 1; number <= 50; number++) {
    await sendAs(ann, 'POST', thread, { body: `Word ${number}` })
  }
  await openAs(page, ann, address)
  await page.getByTestId('thread-preview').click()
  const chat = page.getByRole('dialog')
  // The wheel acts on what is under the mouse, so the mouse has to rest on the chat before
  // `scrollTo` is used.
  await chat.getByText('Word 50', { exact: true }).hover()
  const scrollTo = (target: Locator) =>
    expect(async () => {
      await page.mouse.wheel(0, 10_000)
      await expect(target).toBeInViewport({ timeout: 1_000 })
    }).toPass()
  // The two presses must reach back to comments 11 and 1, which fits pages of 20: 31–50 at first,
  // then 11–30, then 1–10.
  for (const oldest of ['Word 11', 'Word 1']) {
    await scrollTo(button(chat, 'Show older'))
    // Not inside `toPass`, where a repeated press could load a page too many.
    await button(chat, 'Show older').click()
    await scrollTo(chat.getByText(oldest, { exact: true }))
  }

  const path = thread.replace('/comments', '')
  // The fault is limited to GET, so the comment can still be posted. It has to appear, and raise
  // the count from 50 to 51, without a successful refetch.
  await control('/faults', {
    player_id: ann.player_id,
    method: 'GET',
    path,
    status: 503,
    times: 99,
  })
  await chat.getByRole('textbox').fill('Still here')
  await button(chat, 'Post').click()
  await expect(chat.getByText('Still here', { exact: true })).toBeInViewport()
  await expect(chat.getByText('51', { exact: true })).toBeVisible()
})

test('a chat opens even if the first request for its code fails', async ({ page }) => {
  const ann = await newPlayer()
  await openAs(page, ann, wallOf(ann).address)
  // One request is aborted and later ones pass. The preview is pressed only once, so the dialog
  // can appear only if the page asks for the code again by itself.
  await page.route('**/ChatSheet-*', route => route.abort(), { times: 1 })
  await page.getByTestId('thread-preview').click()
  await expect(page.getByRole('dialog')).toBeVisible()
})
