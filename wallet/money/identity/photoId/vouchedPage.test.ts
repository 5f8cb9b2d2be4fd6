/*
 * Checks that player data reaches the provider's page unchanged without breaking out of its
 * script, and that missing data leaves no trace in the options.
 */
import { vouchedCallbackUrl, vouchedConfig, vouchedHtml } from './vouchedPage'

const CALLBACK = 'https://auth.example/v1/players/vouch/hook'

test('a player’s name can’t inject code into the page', () => {
  const first_name = '</script><script>alert(1)</script>\u2028\u2029<!--'
  const config = vouchedConfig({ player_id: '1', first_name }, CALLBACK)
  const html = vouchedHtml(config)
  // The two matches are the page's own opening and closing tags; a third would come from the name.
  expect(html.match(/<\/?script/g)).toHaveLength(2)
  expect(html).not.toMatch(/[\u2028\u2029]|<!--/)
  // The JSON stands on one line, so the pattern captures all of it. Parsing it shows that the
  // escapes lose nothing.
  const [, literal = ''] = /const config = (.*)/.exec(html) ?? []
  expect(JSON.parse(literal)).toEqual(config)
})

test('the options of the identity check leave out missing player data', () => {
  expect(vouchedConfig({ player_id: '1', last_name: 'Delmar' }, CALLBACK)).toMatchObject({
    callbackURL: CALLBACK,
    verification: { lastName: 'Delmar', enableIPAddress: true },
  })
  expect(vouchedConfig({ player_id: '1' }, CALLBACK).verification).toEqual({
    enableIPAddress: true,
  })
  expect(vouchedCallbackUrl('https://auth.example')).toBe(CALLBACK)
  expect(vouchedCallbackUrl(undefined)).toBeUndefined()
})
