/*
 * Seeds a complete world and checks the inboxes that result, for variety in the test player's and
 * for order in everybody's.
 */
import { openGame } from '@quorvex/service/exchange'
import { createPlayer } from '@quorvex/service/players'
import { createWorld } from '@quorvex/service/world'
import { seedPeople } from './people'
import { seedSocial } from './seedSocial'

test('the seed data fills the inbox with varied notifications, newest first', () => {
  const world = createWorld()
  const player = createPlayer(world, { username: 'testplayer' })
  const people = seedPeople(world)
  for (let game = 0; game < 60; game++) openGame(world, {})
  seedSocial(world, player, people)
  const { notifications } = player.notifications
  const titles = new Set(notifications.map(({ title }) => title))
  expect(titles.size).toBeGreaterThan(6)
  // More than half of the titles must differ: 20 notifications need at least 11 titles.
  expect(titles.size).toBeGreaterThan(notifications.length / 2)
  for (const { notifications: inbox } of [player, ...people]) {
    const dates = inbox.notifications.map(({ created_at }) => created_at)
    // Sorts a copy, because sort works in place and would otherwise compare the list with itself.
    expect(dates).toEqual([...dates].sort((a, b) => b.localeCompare(a)))
  }
  world.clock.stop()
})
