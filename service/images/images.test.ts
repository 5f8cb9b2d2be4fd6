/*
 * Checks uploads, the refusal of foreign picture addresses and the drawn pictures by sending
 * requests to a service that is opened before each test and closed after it. The sample headers go
 * through the upload helper as data URLs, and the answer's secure_url leads back to the stored
 * bytes. Drawings are reached through the addresses that the events endpoints hand out.
 */
import { openService, type TestService } from '@quorvex/service/testing'

let service: TestService

beforeEach(async () => {
  service = await openService()
})
afterEach(() => service.close())

/** The first bytes of a picture of each type, up to its size: 320 by 240 pixels. */
const PICTURES = {
  png: ['89504e470d0a1a0a0000000d49484452', '00000140000000f0'],
  gif: ['474946383961', '4001f000'],
  webp: ['524946460000000057454250565038580a00000000000000', '3f0100ef0000'],
  jpeg: ['ffd8ffe000104a46494600010100000100010000ffc0001108', '00f00140'],
}

/**
 * Sends a hand-written multipart body. The file part has no filename, so it arrives as text and
 * takes the data URL branch of bytesOf.
 */
function upload(file: string) {
  const form = {
    file,
    cloud_name: 'quorvex',
    upload_preset: 'app',
    public_id: 'feedback_12.3456789',
  }
  const parts = Object.entries(form).map(
    ([name, value]) =>
      `--cut\r\nContent-Disposition: form-data; name="${name}"\r\n\r\n${value}\r\n`,
  )
  return service.app.inject({
    method: 'POST',
    url: '/images/v1_1/quorvex/image/upload',
    headers: { 'content-type': 'multipart/form-data; boundary=cut' },
    payload: `${parts.join('')}--cut--\r\n`,
  })
}

test.each(Object.entries(PICTURES))('an uploaded %s is served unchanged', async (type, hex) => {
  // A header is enough, since readPictureInfo reads nothing past the size. In the WebP sample,
  // 3f0100 is 319 in little-endian order, and the format stores the width minus one, which gives
  // 320.
  const bytes = Buffer.from(hex.join(''), 'hex')
  const answer = (await upload(`data:image/${type};base64,${bytes.toString('base64')}`)).json()
  expect(answer).toMatchObject({
    public_id: 'feedback_12.3456789',
    width: 320,
    height: 240,
    bytes: bytes.length,
  })

  const served = await service.app.inject(new URL(answer.secure_url).pathname)
  expect(served.headers['content-type']).toBe(`image/${type}`)
  expect(served.rawPayload).toEqual(bytes)
})

// The first two decode to bytes without a complete signature, so readPictureInfo finds no type.
test.each([
  [
    'a file that isn’t an image',
    `data:image/png;base64,${Buffer.from('<svg onload=alert(1)>').toString('base64')}`,
  ],
  [
    'an incomplete image',
    `data:image/png;base64,${Buffer.from('89504e47', 'hex').toString('base64')}`,
  ],
  ['an empty file', ''],
])('the upload of %s is refused', async (_what, file) => {
  const answer = await upload(file)
  expect(answer.statusCode).toBe(400)
  expect(answer.json().message).toBeTruthy()
})

test('players and contests can only have pictures that were uploaded to this service', async () => {
  const { token } = service.join()
  const bytes = Buffer.from(PICTURES.png.join(''), 'hex')
  const uploaded = (await upload(`data:image/png;base64,${bytes.toString('base64')}`)).json()
  const { origin } = new URL(uploaded.secure_url)
  const draft = { engagement_type: 'competition', title: 'Derby', scoring_mode: 'wins' }

  const statusesOf = async (url: string) => {
    const calls = [
      ['/players/v1/players/player/pic/update', { profile_pic: url }],
      ['/competitions/v2/engagements/create', { ...draft, image: { url } }],
    ] as const
    const answers = await Promise.all(calls.map(([to, body]) => service.call(to, { token, body })))
    return answers.map(({ status }) => status)
  }
  expect(await statusesOf(uploaded.secure_url)).toEqual([200, 200])
  // In the second address, the service's origin ends up before the @ as credentials, and the host
  // is tracker.example. The third begins like an address of this service, but parsing resolves its
  // dots to /site/terms, outside /images/.
  for (const url of [
    'https://tracker.example/images/a.png',
    `${origin}@tracker.example/images/a.png`,
    `${origin}/images/../site/terms`,
    '//tracker.example/images/a.png',
    'data:image/png;base64,AAAA',
  ]) {
    expect(await statusesOf(url)).toEqual([422, 422])
  }
  // The refused updates must leave the accepted picture in place.
  const { player } = (await service.call('/players/v1/players/player/me', { token })).body
  expect(player.profile_pic).toBe(uploaded.secure_url)
})

test('every team, athlete and league has a picture of its own', async () => {
  const read = async (url: string) => (await service.call(url)).body
  const { leagues } = await read('/events/v1/leagues')
  const addresses: string[] = []
  for (const { league_id, league_image } of leagues) {
    const { teams } = await read(`/events/v1/teams/league/${league_id}`)
    addresses.push(league_image, ...teams.map(({ image }: { image: { url: string } }) => image.url))
  }
  const drawn = await Promise.all(
    addresses.map(async address => {
      const served = await service.app.inject(new URL(address).pathname)
      expect(served.headers['content-type']).toBe('image/svg+xml')
      return served.body
    }),
  )
  // Guards against empty lists, with which the comparison below would pass without checking
  // anything.
  expect(addresses.length).toBeGreaterThan(150)
  expect(new Set(drawn).size).toBe(addresses.length)
})

// The first lacks the .svg ending. The others use names that plain objects inherit, so they get
// 404 only because Object.hasOwn looks at own keys.
test.each(['crests/1001', 'leagues/constructor.svg', 'toString/1001.svg'])(
  'the unknown picture %s gets 404',
  async path => {
    expect((await service.app.inject(`/images/${path}`)).statusCode).toBe(404)
  },
)
