import { vouchedCallbackUrl, vouchedConfig, vouchedHtml } from './vouchedPage'

const CALLBACK = 'https://auth.example/v1/players/vouch/hook'

test('a player’s name stays a name, whatever signs it holds', () => {
  const first_name = '</script><script>alert(1)</script>\u2028\u2029<!--'
  const config = vouchedConfig({ player_id: '1', first_name }, CALLBACK)
  const html = vouchedHtml(config)
  expect(html.match(/<\/?script/g)).toHaveLength(2)
  expect(html).not.toMatch(/[\u2028\u2029]|<!--/)
  const [, literal = ''] = /const config = (.*)/.exec(html) ?? []
  expect(JSON.parse(literal)).toEqual(config)
})

test('what the player has not told is left out', () => {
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
