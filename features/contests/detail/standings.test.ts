import { standingsOf } from './standings'

test.each([
  ['a wager’s returns are play money until the pot is paid', 0, 'Returned', '$370.00'],
  ['then the winnings show', 20, 'Won', '$20.00'],
])('%s', (_promise, winnings, secondaryLabel, secondary) => {
  const row = { entry_id: 1, score: 270, winnings, entry_detail: { settled_winnings: 370 } }
  const page = { rows: [row], score_label: 'Net' }
  const standings = standingsOf(page, 'FOR_MONEY', () => ({ name: 'Ann' }))
  expect(standings).toMatchObject({ secondaryLabel, rows: [{ secondary }] })
})
