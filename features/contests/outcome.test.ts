/*
 * Runs outcomeOf over a table of contests, each row giving only the fields that matter to its
 * case. Only the text is compared, not isWon.
 */
import type { EngagementRecord } from '@quorvex/api'
import { outcomeOf } from './outcome'

/**
 * The active status matters: outcomeOf counts a player as having paid only with an active entry,
 * so the row about a paid contest that was called off depends on it.
 */
const entry = (more: object = {}) => ({ player_id: 7, status: 'active' as const, ...more })

test.each<[string, Partial<EngagementRecord>, string | undefined]>([
  ['won', { status: 'settled', my_entry: entry({ winnings: 76 }) }, 'You won $76.00'],
  ['won in part', { my_entry: entry({ winnings: 7 }) }, 'You have won $7.00 so far'],
  [
    'won on a board that wasn’t sold out',
    {
      engagement_type: 'squares',
      status: 'settled',
      my_entry: entry({ winnings: 6.38, entry_detail: { returned_amount: 12.74 } }),
    },
    'You won $6.38. $12.74 that nobody won came back to you.',
  ],
  [
    'got back what was left when the game was called off',
    {
      engagement_type: 'squares',
      status: 'settled',
      my_entry: entry({ entry_detail: { returned_amount: 71.25, game_called_off: true } }),
    },
    'The game was called off. $71.25 that nobody won came back to you.',
  ],
  ['lost', { status: 'settled', my_entry: entry({ winnings: 0 }) }, undefined],
  [
    'got less back than was staked',
    { engagement_type: 'flash', status: 'settled', my_entry: entry({ winnings: 7, score: -3 }) },
    '$7.00 of what you staked came back',
  ],
  [
    'paid for one that was called off',
    { status: 'cancelled', entry_cost: 5, my_entry: entry() },
    'This contest was called off. What you paid is back.',
  ],
  [
    'paid nothing for it',
    { status: 'cancelled', entry_cost: 0, my_entry: entry() },
    'This contest was called off.',
  ],
])('a player who %s reads what it came to', (_who, contest, text) => {
  // The row is spread last, so its fields replace these. "Won in part" sets no status and keeps
  // "open", which is what makes its text end in "so far".
  const engagement: EngagementRecord = {
    engagement_key: 'competition:8',
    engagement_type: 'competition',
    title: 'Pool',
    status: 'open',
    ...contest,
  }
  // A lost contest has no outcome at all, so the optional chaining yields the undefined that its
  // row expects.
  expect(outcomeOf(engagement)?.text).toBe(text)
})
