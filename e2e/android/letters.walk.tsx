/*
 * Enlarges the phone's letters and checks that figures stay readable on the market, portfolio,
 * board and ticket pages. `look` is expected to return no complaints, and of the words that are
 * cut off, those with figures count as failures.
 */
import { cutWords, device, followLink, look, openApp, see, tap } from './phone'
import { bid, gameOnBoard } from './service'
import { openAppAs } from './steps'

/** Prices, amounts and lines. */
const FIGURES = /\d¢|[$Z] ?\d|\d\.\d/

test('prices are whole on a small phone with large letters', async () => {
  device.screen = { width: 360, height: 640 }
  device.letters = 1.3
  await openApp('/markets')
  await tap('Pro Football')
  await see('View game')
  expect(look('large-letters')).toEqual([])
  // Cut names are tolerated here; a cut text with a digit is not.
  expect(cutWords().filter(text => /\d/.test(text))).toEqual([])
})

test('with letters twice as large every price and amount can be read', async () => {
  device.letters = 2
  // Tall, so that much of a page is on the screen.
  device.screen = { width: 360, height: 1500 }
  await openAppAs({ username: 'testplayer', password: 'Kickoff-26' }, '/portfolio')
  const unread = (page: string) => [...look(page), ...cutWords().filter(text => FIGURES.test(text))]
  await see('At stake')
  expect(unread('largest-letters-portfolio')).toEqual([])
  const { game, away, board } = await gameOnBoard()
  // A bid of 60¢ on the home team is what offers the away team at 40.
  await bid(game, 'Winner', 'home', 0.6)
  await followLink(`quorvex:/${board}`)
  await see(`${away} to win at 40 cents`)
  expect(unread('largest-letters-board')).toEqual([])
  await tap(`${away} to win at 40 cents`)
  await see('Swipe to place market order')
  await tap(/^Amount/)
  await tap('5')
  expect(unread('largest-letters-ticket')).toEqual([])
})
