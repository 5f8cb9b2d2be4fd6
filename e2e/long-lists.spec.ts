/*
 * Fills a service with more contests and players than a page shows at once, then presses "Show
 * more" until the rest has appeared. The first half counts the cards of the list, the second the
 * places within one contest. The exact counts depend on the contests and players created here.
 */
import { expect } from '@playwright/test'
import { test } from './ownService'
import { button, tab } from './roles'
import { openAs } from './service'

test.use({ viewport: { width: 1440, height: 900 } })

test('more contests and places than one answer holds are shown step by step', async ({
  page,
  service,
}) => {
  const players = await Promise.all(Array.from({ length: 130 }, () => service.newPlayer()))
  const [me, ...others] = players
  if (!me) throw new Error('There are no players')
  const open = (title: string, more: object = {}) =>
    service.control<{ engagement_key: string }>('/contests', {
      engagement_type: 'flash',
      title,
      outcomes: ['Yes', 'No'],
      ...more,
    })
  for (let number = 1; number <= 105; number++) await open(`Question ${number}`)
  // `more` is spread last, so the poll replaces the flash type and stays out of the Flash list
  // counted below. The player is put last, far behind the places shown first.
  const { engagement_key } = await open('Everybody is in', {
    engagement_type: 'poll',
    players: [...others, me].map(({ player_id }) => player_id),
  })

  await openAs(page, me, '/contests')
  await tab(page, 'Discover').click()
  await button(page, 'Flash').click()
  const cards = page.getByTestId(/^engagement-card-/)
  await expect(cards).toHaveCount(100)
  await button(page, 'Show more').click()
  await expect(cards.filter({ hasText: 'Question ' })).toHaveCount(105)
  await expect(button(page, 'Show more')).toHaveCount(0)

  await page.goto(`/contests/${encodeURIComponent(engagement_key)}`)
  const places = page.getByText(/^@player\d+( \(you\))?$/)
  // The player's own place follows the others while it isn't among them.
  for (const count of [8, 50, 100]) {
    // The one extra is the player's own place: 9, 51 and 101. At the end it is among the 130 and
    // no longer added.
    await expect(places).toHaveCount(count + 1)
    await button(page, 'Show more').click()
  }
  await expect(places).toHaveCount(130)
  await expect(button(page, 'Show more')).toHaveCount(0)
})
