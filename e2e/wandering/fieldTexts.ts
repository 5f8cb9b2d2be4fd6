/*
 * Makes up what a player types into a field, judging only by the field's label. textFor() tries
 * its patterns from top to bottom and the first match decides, so their order matters: "Username
 * or email" gets a username, not an address.
 */
import type { TestPlayer } from '../controls'
import type { Chance } from './random'

const SENSIBLE_AMOUNTS = ['5', '12.50', '10', '25', '30']
const AMOUNTS = ['0', '-3', '1e9', '.', '99999999999', '0.001', '12,5', '٣٤']
const WORDS = [
  'Sunday pool',
  'Good game',
  'a',
  ' ',
  'Ünïcödé 🏈🏆',
  '<b>bold</b> & "quoted"',
  "Robert'); --",
  'W'.repeat(120),
  'two\nlines',
]

/** Returns a text for a field with this label: mostly a sensible one, sometimes nonsense. */
export function textFor(name: string, account: TestPlayer, chance: Chance): string {
  if (/pin\b/i.test(name)) return chance.happens(0.9) ? '2468' : '1111'
  if (/security code/i.test(name)) return chance.happens(0.85) ? '123' : '1'
  if (/^username/i.test(name)) return chance.happens(0.85) ? account.username : 'nobody'
  if (/e-?mail/i.test(name)) return chance.pick(['sam@quorvex.example', 'not an address'])
  if (/phone/i.test(name)) return chance.pick([account.phone, '12'])
  if (/password/i.test(name)) return chance.happens(0.85) ? account.password : 'short'
  if (/amount|stake|price|bid|\$|¢|contracts|odds|limit|fee|buy-in/i.test(name)) {
    // The inner draw chooses the list and the outer one an entry from it, so about one amount in
    // five comes from AMOUNTS.
    return chance.pick(chance.happens(0.8) ? SENSIBLE_AMOUNTS : AMOUNTS)
  }
  if (/search|find/i.test(name)) return chance.pick(['her', 'a', 'zzzz', '🏈', 'Alder'])
  return chance.pick(chance.happens(0.2) ? AMOUNTS : WORDS)
}
