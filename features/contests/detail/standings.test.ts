import type { StandingsRow } from '@quorvex/api'
import { standingsOf } from './standings'

test.each<[string, string, Partial<StandingsRow>, object]>([
  ['wins', 'Wins', { entry_detail: { wins: 5, draws: 1 } }, { secondary: '5-0-1' }],
  [
    'what stakes have returned',
    'Net',
    { winnings: 20, score: 7.5, entry_detail: { settled_winnings: 370 } },
    { secondary: '$370.00', secondaryTone: 'positive', score: '7.5' },
  ],
  ['what was won', 'Points', { winnings: 20 }, { secondary: '$20.00' }],
  [
    'what would be won now',
    'Points',
    { entry_detail: { projected_winnings: 0 } },
    { secondary: '—' },
  ],
  ['picks to make', 'Wins', { entry_detail: { picks_remaining: 1 } }, { meta: '1 pick left' }],
  [
    'no name that is hidden',
    'Wins',
    { anonymous: true, player_id: 3 },
    { name: 'Anonymous', isMe: false },
  ],
  ['the player’s own all the same', 'Wins', { anonymous: true, player_id: 7 }, { name: 'Ann' }],
])('a row shows %s', (_what, score_label, row, expected) => {
  const page = {
    rows: [{ entry_id: 1, ...row }],
    my_row: { entry_id: 2, player_id: 7 },
    score_label,
  }
  expect(standingsOf(page, 'FOR_MONEY', () => ({ name: 'Ann' })).rows).toMatchObject([expected])
})
