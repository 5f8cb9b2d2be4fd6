import { createPlayer, openSession } from '@quorvex/service/players'
import { type Endpoint, openWithoutControls, type SchemaNode } from '@quorvex/service/testing'
import { purseOf } from '@quorvex/service/world'

/** Fields that some routes read without declaring them in a schema. */
const UNDECLARED = ['contest_type', 'expiration_datetime', 'options', 'orders', 'parlay']

const MALFORMED_VALUES = {
  null: null,
  'an object': {},
  'an array': [null, {}, []],
  true: true,
  'a negative number': -1,
  'a huge number': 1e300,
  'an empty string': '',
  'a string of special characters': '__proto__\u0000%\ud800',
  // Short enough that a body with this text in every field stays below the size limit.
  'a long string': 'x'.repeat(1_000),
}

/** The service refuses larger bodies before any route reads them. */
const MAX_BODY_BYTES = 256 * 1024

// Each test calls every endpoint of the service, which takes a while.
jest.setTimeout(60_000)

/** Returns the names of all fields in a schema, including nested ones. */
function fieldNamesIn({ properties = {}, items }: SchemaNode): string[] {
  const within = Object.values(properties).flatMap(fieldNamesIn)
  return [...Object.keys(properties), ...within, ...(items ? fieldNamesIn(items) : [])]
}

/** Builds input of the shape that the schema describes, with `value` in every plain field. */
function fillSchema({ properties, items }: SchemaNode, value: unknown): unknown {
  if (items) return [fillSchema(items, value)]
  if (!properties) return value
  return Object.fromEntries(
    Object.entries(properties).map(([name, piece]) => [name, fillSchema(piece, value)]),
  )
}

type BackEnds = Awaited<ReturnType<typeof openWithoutControls>>

/**
 * Calls every endpoint, each as a new player. Returns the calls that crashed, were refused without a
 * message or changed the player's balance.
 */
async function callAll(
  { world, app, endpoints }: BackEnds,
  payloadFor: (call: Endpoint) => string | object,
  queryFor: (call: Endpoint) => Record<string, string> = () => ({}),
) {
  const answers = []
  for (const call of endpoints) {
    const { method, url } = call
    const player = createPlayer(world, {
      vouched_status: 'verified',
      role: 'admin',
      dob: '1990-01-01',
    })
    const cash = purseOf(player.player_id, 'cash')
    world.ledger.move('outside', cash, 500, 'Money to lose')
    const answer = await app.inject({
      method: method as 'POST',
      url: url.replace(/:\w+/g, 'senseless'),
      query: queryFor(call),
      headers: {
        'x-api-key': 'test',
        distinctid: 'test',
        sessionid: 'test',
        'content-type': 'application/json',
        authorization: `Bearer ${openSession(world, player, 'test').access_token}`,
      },
      payload: method === 'GET' ? undefined : payloadFor(call),
    })
    const refused = answer.statusCode >= 400
    const fault =
      answer.statusCode >= 500 ||
      (refused && !answer.json().message) ||
      world.ledger.balance(cash) !== 500
    if (fault) answers.push(`${method} ${url}: ${answer.statusCode} ${answer.body.slice(0, 200)}`)
  }
  return answers
}

test.each(Object.entries(MALFORMED_VALUES))(
  '%s in every field crashes no endpoint and moves no money',
  async (_name, value) => {
    const service = await openWithoutControls()
    const names = service.endpoints.flatMap(({ body, query }) => [
      ...fieldNamesIn(body),
      ...fieldNamesIn(query),
    ])
    const everywhere = Object.fromEntries([...names, ...UNDECLARED].map(name => [name, value]))
    const written = typeof value === 'string' ? value : JSON.stringify(value)
    const asked = ({ query }: Endpoint) =>
      Object.fromEntries(fieldNamesIn(query).map(name => [name, written]))
    expect(JSON.stringify(everywhere).length).toBeLessThan(MAX_BODY_BYTES)
    expect(await callAll(service, () => everywhere, asked)).toEqual([])

    const deepDown = ({ body }: Endpoint) => ({ ...everywhere, ...Object(fillSchema(body, value)) })
    expect(await callAll(service, deepDown)).toEqual([])
    expect(service.world.ledger.audit().balanced).toBe(true)
    await service.app.close()
  },
)

test.each([
  ['incomplete JSON', '{"a":'],
  ['an array', '[]'],
  ['null', 'null'],
  ['no characters', ''],
  ['a million characters', 'x'.repeat(1_000_000)],
])('a request body of %s is refused with a message or ignored', async (_name, payload) => {
  const service = await openWithoutControls()
  expect(await callAll(service, () => payload)).toEqual([])
  await service.app.close()
})
