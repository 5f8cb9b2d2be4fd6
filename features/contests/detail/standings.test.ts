/*
 * Checks how `formatStandings` turns one raw row into a leaderboard entry under different score
 * labels. Each case gives only the fields that matter, and `toMatchObject` ignores the others.
 */
import type { StandingsRow } from '@quorvex/api'
import { formatStandings } from './standings'

test.each<[string, string, Partial<StandingsRow>, object]>([
  [
    'a row ranked by wins shows the wins, losses and draws',
    'Wins',
    { entry_detail: { wins: 5, draws: 1 } },
    { secondary: '5-0-1' },
  ],
  [
    'a row ranked by net returns shows the settled winnings',
    'Net',
    { winnings: 20, score: 7.5, entry_detail: { settled_winnings: 370 } },
    { secondary: '$370.00', secondaryTone: 'positive', score: '7.5' },
  ],
  [
    'a row ranked by points shows the winnings',
    'Points',
    { winnings: 20 },
    { secondary: '$20.00' },
  ],
  [
    'a row with projected winnings of 0 shows a dash',
    'Points',
    { entry_detail: { projected_winnings: 0 } },
    { secondary: '—' },
  ],
  [
    'a row shows how many picks are left',
    'Wins',
    { entry_detail: { picks_remaining: 1 } },
    { meta: '1 pick left' },
  ],
  [
    'the row of an anonymous player hides their name',
    'Wins',
    { anonymous: true, player_id: 3 },
    { name: 'Anonymous', isMe: false },
  ],
  [
    'the player’s own row shows their name even if they are anonymous',
    'Wins',
    { anonymous: true, player_id: 7 },
    { name: 'Ann' },
  ],
])('%s', (_what, score_label, row, expected) => {
  // The player's own row has player ID 7 and another entry ID than the tested row, so a row counts
  // as theirs by player, not by entry.
  const page = {
    rows: [{ entry_id: 1, ...row }],
    my_row: { entry_id: 2, player_id: 7 },
    score_label,
  }
  // The lookup names everyone Ann, so 'Anonymous' shows that the name didn't come from it.
  expect(formatStandings(page, 'FOR_MONEY', () => ({ name: 'Ann' })).rows).toMatchObject([expected])
})
