import { screen } from '@testing-library/react-native'
import {
  device,
  followLink,
  goBack,
  lookAway,
  openApp,
  see,
  spilledWords,
  swipe,
  tap,
  type,
  words,
} from './phone'
import { bid, gameOnBoard, newPlayer } from './service'
import { fillTicket } from './steps'

test('a player can sign in, place an order and sign out', async () => {
  const { username, password } = await newPlayer({ cash: 100 })
  const { game, board } = await gameOnBoard()
  await bid(game, 'Winner', 'home', 0.6)
  await openApp()
  await see(/^\d+¢$/)
  expect(spilledWords()).toEqual([])

  await tap('Sign in')
  await type('Username, email or phone', username)
  await type('Password', password)
  await tap('Sign in')
  await see('Cash, $100.00 available. Open your wallet')
  expect([...device.secrets.keys()]).toContain('refresh_token')

  // Don't trade on the first game of the board: late in the evening, it may start during the test.
  await followLink(`quorvex:/${board}`)
  await tap('View game')
  await see('Winner')
  expect(spilledWords()).toEqual([])

  await tap(/ to win/)
  await fillTicket()
  expect(spilledWords()).toEqual([])

  expect(screen.queryByTestId('ticket-confirm')).not.toBeNull()
  await swipe('ticket-confirm')
  await see('View this order')
  // Screen readers must not find the ticket beneath the result.
  expect(screen.queryByTestId('ticket-confirm')).toBeNull()
  await tap('View this order')
  await see('Order placed')
  expect(spilledWords()).toEqual([])

  await tap('Portfolio')
  await see('Positions')
  expect(spilledWords()).toEqual([])
  await tap(/^You(,|$)/)
  await goBack()
  expect(words()).toContain('Positions')

  await lookAway()
  await tap(/^You(,|$)/)
  await tap(/^Account/)
  await see('Identity verification')
  expect(spilledWords()).toEqual([])
  await tap('Sign out')
  await see('Sign in')
  expect(device.secrets.size).toBe(0)
  expect(device.log).toContain('dismissed notifications')
  expect(device.log).toContain('cleared cookies')
})
