/*
 * Checks the texts that the account page derives from data: option labels and support messages.
 */
import { optionLabel } from './optionLabel'
import { deletionRequest, supportRequest } from './support'

test.each([
  ['collar_pct', '0', 'Off'],
  ['collar_pct', '0.05', '5%'],
  ['collar_pct', '0.015', '1.5%'],
  ['price_preference', 'american', 'American'],
])('the option of %s with the value "%s" is shown as "%s"', (setting, option, label) => {
  expect(optionLabel(setting, option)).toBe(label)
})

test('a message to support contains the username and the player ID if they are known', () => {
  // Two of the line breaks before the dashes end the question and two begin the signature. Without
  // a username or ID, the signature is left out entirely.
  expect(supportRequest({ username: 'rosa', player_id: 7 }).body).toBe(
    'How can we help?\n\n\n\n---\nUsername: @rosa\nPlayer ID: 7',
  )
  expect(deletionRequest({ player_id: 7 }).body).toMatch(/requires it\.\n\n---\nPlayer ID: 7$/)
  expect(supportRequest({}).body).toBe('How can we help?\n\n')
})
