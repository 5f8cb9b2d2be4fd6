/*
 * Checks the pure functions behind the player's data: balances, settings, names and leagues. They
 * take service responses as plain objects, so nothing is mocked. Many cases cover incomplete
 * responses, and ids that come as a number in one place and as text in another.
 */
import { activeBalance } from './activeBalance'
import { identitiesById, identityOf, idsToFetch } from './playerNames'
import { activeLeagues } from './referenceData'
import { applyChoices, quickAmounts, settingRows, tradingSettings } from './settingRules'

// A response without the field of the chosen balance counts as 0: `{ balance: 5 }` leaves promo
// empty. Without a response, the amount stays unknown and `empty` is false.
test.each([
  ['promo', { promo_balance: 12.5 }, { amount: 12.5, label: 'Promo', empty: false }],
  ['promo', undefined, { amount: undefined, empty: false, marketType: 'FOR_MONEY' }],
  ['promo', { balance: 5 }, { amount: 0, empty: true }],
  ['zelto', { free_market_balance: 0, balance: 9 }, { amount: 0, empty: true, marketType: 'FREE' }],
  ['cash', { balance: 0 }, { amount: 0, label: undefined, empty: false, marketType: 'FOR_MONEY' }],
] as const)(
  'the %s balance in %j has the right amount, label and market type',
  (kind, balance, expected) => {
    expect(activeBalance(kind, balance)).toMatchObject({ kind, ...expected })
  },
)

describe('player settings', () => {
  // The setting has the id 4 and the choice the id '4', so each case also needs ids to match
  // across types. The default option is no number, so it can't be the source of the expected 10 or
  // 0.02.
  const chosen = (setting: string, selected_option: string) =>
    tradingSettings({
      settings: [{ setting_id: 4, setting, default_option: 'default' }],
      player_settings: [{ setting_id: '4', selected_option, status: 'active' }],
    })

  // A unit must be above 0, but a collar of 0 is valid. A collar that is too high is capped, so 3
  // becomes 0.05, while a negative or empty one gives 0.02. Letter case is ignored for price
  // formats but counts for balances: "Zelto" falls back to cash.
  test.each([
    ['unit_size', '25', { unitSize: 25 }],
    ['unit_size', '12.5 dollars', { unitSize: 12.5 }],
    ['unit_size', '0', { unitSize: 10 }],
    ['unit_size', '-5', { unitSize: 10 }],
    ['unit_size', 'many', { unitSize: 10 }],
    ['collar_pct', '0.03', { collarPct: 0.03 }],
    ['collar_pct', '0', { collarPct: 0 }],
    ['collar_pct', '3', { collarPct: 0.05 }],
    ['collar_pct', '', { collarPct: 0.02 }],
    ['collar_pct', '-0.01', { collarPct: 0.02 }],
    ['price_preference', 'AMERICAN odds', { pricePreference: 'american' }],
    ['price_preference', 'Implied chance', { pricePreference: 'percent' }],
    ['price_preference', 'Decimal', { pricePreference: 'cents' }],
    ['balance_preference', 'zelto', { balancePreference: 'zelto' }],
    ['balance_preference', 'Zelto', { balancePreference: 'cash' }],
  ])('the setting %s with the option "%s" is parsed as %j', (setting, option, expected) => {
    expect(chosen(setting, option)).toMatchObject(expected)
  })

  test('a withdrawn choice is replaced by the default, and a withdrawn setting applies but has no row', () => {
    const answer = {
      settings: [
        { setting_id: 1, setting: 'unit_size', default_option: '20', status: 'active' },
        {
          setting_id: 2,
          setting: 'balance_preference',
          default_option: 'promo',
          status: 'retired',
        },
      ],
      player_settings: [{ setting_id: 1, selected_option: '50', status: 'inactive' }],
    }
    expect(tradingSettings(answer)).toMatchObject({ unitSize: 20, balancePreference: 'promo' })
    // `toMatchObject` also compares the length of arrays, so a row for the retired setting would
    // fail here.
    expect(settingRows(answer)).toMatchObject([
      { name: 'unit_size', label: 'unit_size', group: 'trading', value: '20', isDefault: true },
    ])
    // Two choices for the same setting: the later one, 25, must win over both 50 and the inactive
    // choice in the response.
    const chosen = ['50', '25'].map(value => ({ setting_id: '1', value }))
    const latest = applyChoices(answer, chosen)
    expect(settingRows(latest)).toMatchObject([{ value: '25', isDefault: false }])
    expect(tradingSettings(latest)).toMatchObject({ unitSize: 25 })
  })

  // The stakes are one, two and three units. A unit of 0 or undefined counts as 10.
  test.each([
    [7.5, [7.5, 15, 22.5]],
    [0, [10, 20, 30]],
    [undefined, [10, 20, 30]],
  ])('a unit of %s offers the stakes %j', (unit, amounts) => {
    expect(quickAmounts(unit).map(({ amount }) => amount)).toEqual(amounts)
  })
})

describe('player names', () => {
  test('each player is looked up once, and anonymous players are not looked up', () => {
    // 42 and '42' merge into one id, and empty ids are dropped. The result is sorted as text,
    // which puts '10' before '9'.
    expect(idsToFetch([9, 42, '42', 10, undefined, '', 'anon:Falcon'])).toEqual(['10', '42', '9'])
  })

  const known = identitiesById([
    { player_id: 10_001, username: 'jo', first_name: 'Jo', last_name: 'Marsh' },
    { player_id: '10002', first_name: 'Ana', last_name: 'Reyes', image: { url: 'ana.png' } },
    { player_id: 10_003 },
  ])

  // A username comes before the full name. Without either, the name ends with the last four digits
  // of the id, whether or not the player has a record.
  test.each([
    [10_001, { name: '@jo', short: 'JO' }],
    ['10002', { name: 'Ana Reyes', short: 'ANA', avatarUrl: 'ana.png' }],
    [10_003, { name: 'Player 0003', short: '100' }],
    [56_789, { name: 'Player 6789', short: '789' }],
    ['anon:Falcon', { name: 'Falcon', short: '—' }],
    ['anon:', { name: 'Anonymous', short: '—' }],
    [undefined, { name: 'Player —', short: '—' }],
  ])('the player id %s is shown as %j', (id, shown) => {
    expect(identityOf(id, known)).toMatchObject(shown)
  })
})

// League 3 has the lowest number but is retired, so it is left out. The others follow by ascending
// priority: 4 with 1, then 1 with 2, then 2 without any.
test('active leagues are sorted by priority, and those without one come last', () => {
  const leagues = activeLeagues([
    { league_id: 1, status: 'active', priority: 2 },
    { league_id: 2, status: 'active' },
    { league_id: 3, status: 'retired', priority: 0 },
    { league_id: 4, status: 'active', priority: 1 },
  ])
  expect(leagues.map(({ league_id }) => league_id)).toEqual([4, 1, 2])
})
