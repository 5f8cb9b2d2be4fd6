/*
 * Takes an unverified player through the terms, a PIN, an address and the bank's page to an open
 * wallet. Each screen leads to the next, so the steps can't be reordered. The bank's page is
 * answered by a plain request, not through the app.
 */
import { device, look, lookAway, see, tap, type } from './phone'
import { newPlayer } from './service'
import { openAppAs } from './steps'

test('a new player gets into the wallet by way of the bank', async () => {
  device.location = 'granted'
  await openAppAs(await newPlayer({ verified: false }), '/wallet')
  await tap(/^I have read and agree/)
  expect(look('terms')).toEqual([])
  await tap('Agree and continue')
  await type('Choose a PIN', '7351')
  await type('Enter it again', '7351')
  expect(look('PIN')).toEqual([])
  await tap('Set my PIN')

  await tap('Link a bank account')
  await tap('Use my location')
  // It said "Locating…" until the fields were filled in.
  await see('Use my location')
  await type('ZIP code', '10007')
  expect(look('address')).toEqual([])
  await tap('Save and continue')
  await see('New York, NY 10007')
  expect(look('bank')).toEqual([])
  await tap('Continue to your bank')
  await see('Waiting for your bank')

  // The device logs a page that the app opens as “opened ” and its address. The first such entry
  // is the bank's page.
  const page = device.log.find(deed => deed.startsWith('opened '))?.slice('opened '.length) ?? ''
  const headers = { 'content-type': 'application/x-www-form-urlencoded' }
  await fetch(page, { method: 'POST', headers, body: 'answer=yes&report=same' })
  // The bank has answered by now, so the return to the app is when it can find the player
  // verified.
  await lookAway()
  await see("You're verified")
  expect(look('verified')).toEqual([])
  await tap('Go to my wallet')
  await see('Available to trade')
})
