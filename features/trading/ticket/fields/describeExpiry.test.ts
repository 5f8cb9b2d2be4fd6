import { DEFAULT_EXPIRY_CONFIG } from '@quorvex/exchange/orders'
import type { ExpiryConfig } from '@quorvex/exchange/slip'
import { describeExpiry } from './describeExpiry'

const NOW = new Date(2026, 2, 3, 18, 0)
const at = (day: number, hour: number) => new Date(2026, 2, day, hour, 30).toISOString()

test.each([
  ['game', at(3, 19), 'at contest start · today at 7:30 PM'],
  ['game', at(4, 19), 'at contest start · Mar 4, 7:30 PM'],
  ['game', undefined, 'today at 6:05 PM'],
  ['1h', undefined, 'today at 7:00 PM'],
  ['gtc', undefined, 'when you cancel it'],
  // 99,999 days are limited to a year, the longest that an order may stay on the book.
  ['custom', undefined, 'Mar 3, 2027, 6:00 PM'],
] as const)(
  'an order with the expiry "%s" on a contest that starts at %s ends %s',
  (preset, start, expected) => {
    const config: ExpiryConfig = {
      ...DEFAULT_EXPIRY_CONFIG,
      preset,
      customValue: 99_999,
      customUnit: 'day',
    }
    // Some versions of the JavaScript engine put a narrow space before "PM".
    expect(describeExpiry(config, start, NOW).replace(/\s/g, ' ')).toBe(expected)
  },
)
