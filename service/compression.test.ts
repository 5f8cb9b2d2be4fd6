/*
 * Fetches one market listing through the service's in-process `inject` with a chosen
 * `accept-encoding`, and compares raw size and decoded text. `get` unzips a gzip payload itself,
 * so both forms can be compared as plain text. Each test opens its own service into the shared
 * variable, which `afterEach` closes.
 */
import { gunzipSync } from 'node:zlib'
import { sendSparseResponses } from '@quorvex/service/http'
import { openService, type TestService } from '@quorvex/service/testing'

let service: TestService
afterEach(() => service.close())

const LONG = '/markets/v1/markets/all'
const SHORT = '/markets/v1/markets/all?status=closed'

async function get(url: string, encoding: string) {
  const headers = {
    'x-api-key': 'test',
    distinctid: 'test-install',
    sessionid: 'test-session',
    'accept-encoding': encoding,
  }
  const { headers: received, rawPayload } = await service.app.inject({ url, headers })
  const isCompressed = received['content-encoding'] === 'gzip'
  const text = String(isCompressed ? gunzipSync(rawPayload) : rawPayload)
  return { isCompressed, size: rawPayload.length, text }
}

test('only long responses are compressed, and only for clients that accept it', async () => {
  service = await openService()
  const plain = await get(LONG, 'identity')
  const compressed = await get(LONG, 'gzip, deflate, br')
  expect([plain.isCompressed, compressed.isCompressed]).toEqual([false, true])
  expect(compressed.text).toBe(plain.text)
  expect(compressed.size).toBeLessThan(plain.size / 4)
  expect((await get(SHORT, 'gzip')).isCompressed).toBe(false)
})

test('test controls and the sparse mode change a response before it is compressed', async () => {
  service = await openService(undefined, sendSparseResponses)
  // The compressed size can't be known beforehand, so it is copied from the result itself. The
  // text must still equal the uncompressed one.
  const sparse = await get(LONG, 'gzip')
  expect(sparse).toEqual({
    ...(await get(LONG, 'identity')),
    isCompressed: true,
    size: sparse.size,
  })

  const body = { markets: Array(1_000).fill('7') }
  await service.call('/control/faults', { body: { path: LONG, works: true, body } })
  // The unzipped text is exactly the JSON of the body set above, so the replacement happens before
  // compression.
  expect(await get(LONG, 'gzip')).toMatchObject({ isCompressed: true, text: JSON.stringify(body) })
})
