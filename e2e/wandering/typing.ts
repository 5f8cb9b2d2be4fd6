/*
 * Picks the text for a form field by testing its name against patterns in order, where the first
 * match decides. All randomness comes from the given `Chance`, so the same seed and calls repeat
 * the same texts.
 */
import type { Chance } from './random'

const AMOUNTS = [
  '5',
  '12.50',
  '1',
  '25',
  '0',
  '-3',
  '1e9',
  '.',
  '99999999999',
  '0.001',
  '12,5',
  '٣٤',
]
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

/** What a player may type into a field of that name: mostly what is asked for, sometimes nonsense. */
export function textFor(name: string, chance: Chance): string {
  if (/pin\b/i.test(name)) return chance.happens(0.8) ? '2468' : '1111'
  if (/e-?mail/i.test(name)) return chance.pick(['sam@quorvex.example', 'not an address'])
  if (/phone/i.test(name)) return chance.pick(['5555550177', '12'])
  if (/password/i.test(name)) return chance.pick(['Kickoff-26', 'short'])
  if (/amount|stake|price|bid|\$|¢|contracts|odds|limit|fee|buy-in/i.test(name)) {
    // Seven of the twelve amounts are plain decimals, even 0 and 99999999999, so they get 28 of 33
    // shares. `\d` matches only ASCII digits, so “٣٤” weighs 1.
    return chance.pick(AMOUNTS, amount => (/^\d+(\.\d+)?$/.test(amount) ? 4 : 1))
  }
  if (/search|find/i.test(name)) return chance.pick(['her', 'a', 'zzzz', '🏈', 'Alder'])
  // No weights here: malformed amounts are as likely as plain ones.
  return chance.pick(chance.happens(0.3) ? AMOUNTS : WORDS)
}
