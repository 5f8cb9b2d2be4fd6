/*
 * One long test follows a new player from signing in, through an order and the portfolio, to
 * signing out. Every step starts on the screen that the step before it left, so their order
 * matters. Along the way, overflowingTexts must find nothing on the screens where it is called.
 */
import { screen } from '@testing-library/react-native'
import {
  device,
  followLink,
  goBack,
  openApp,
  overflowingTexts,
  screenText,
  see,
  swipe,
  switchAppAndBack,
  tap,
  type,
} from './phone'
import { bid, gameOnBoard, newPlayer } from './service'
import { fillTicket } from './steps'

test('a player can sign in, place an order and sign out', async () => {
  const { username, password } = await newPlayer({ cash: 100 })
  const { game, board } = await gameOnBoard()
  await bid(game, 'Winner', 'home', 0.6)
  await openApp()
  // The pattern spans the whole text: 40¢ matches, but a sentence that mentions a price doesn't.
  await see(/^\d+¢$/)
  expect(overflowingTexts()).toEqual([])

  await tap('Sign in')
  await type('Username, email or phone', username)
  await type('Password', password)
  await tap('Sign in')
  await see('Cash, $100.00 available. Open your wallet')
  expect([...device.secureStore.keys()]).toContain('refresh_token')

  // Don't trade on the first game of the board: late in the evening, it may start during the test.
  await followLink(`quorvex:/${board}`)
  await tap('View game')
  await see('Winner')
  expect(overflowingTexts()).toEqual([])

  await tap(/ to win/)
  await fillTicket()
  expect(overflowingTexts()).toEqual([])

  // Shows that this ID finds the ticket; otherwise its absence after the swipe would prove
  // nothing.
  expect(screen.queryByTestId('ticket-confirm')).not.toBeNull()
  await swipe('ticket-confirm')
  await see('View this order')
  // Screen readers must not find the ticket beneath the result.
  expect(screen.queryByTestId('ticket-confirm')).toBeNull()
  await tap('View this order')
  await see('Order placed')
  expect(overflowingTexts()).toEqual([])

  await tap('Portfolio')
  await see('Positions')
  expect(overflowingTexts()).toEqual([])
  // Matches “You” and “You, …”, but not a longer word such as “Your”.
  await tap(/^You(,|$)/)
  await goBack()
  expect(screenText()).toContain('Positions')

  await switchAppAndBack()
  await tap(/^You(,|$)/)
  await tap(/^Account/)
  await see('Identity verification')
  expect(overflowingTexts()).toEqual([])
  await tap('Sign out')
  await see('Sign in')
  // Checks the size rather than one key, so nothing else that was stored may outlast the session
  // either.
  expect(device.secureStore.size).toBe(0)
  expect(device.log).toContain('dismissed notifications')
  expect(device.log).toContain('cleared cookies')
})
