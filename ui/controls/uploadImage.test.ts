/*
 * Tests `uploadImage` against a fake request and fake timers, so that minutes of waiting pass at
 * once. Each test starts an upload, then drives the latest request by hand before it awaits the
 * promise.
 */
import { uploadImage } from './uploadImage'

/** A mock of the request to the image host. */
class FakeRequest {
  static latest: FakeRequest

  upload: { onprogress?: () => void } = {}
  onloadend?: () => void
  status = 0
  responseText = ''

  constructor() {
    // `uploadImage` creates its request before it first waits, so `latest` is already set when
    // `upload()` returns.
    FakeRequest.latest = this
  }

  open = () => undefined
  send = () => undefined
  /**
   * Leaves `status` at 0, which `uploadImage` rejects like any other status outside 200 to 299.
   */
  abort = () => this.onloadend?.()

  respond(status: number, body: object) {
    Object.assign(this, { status, responseText: JSON.stringify(body) })
    this.onloadend?.()
  }
}

beforeEach(() => {
  jest.useFakeTimers()
  Object.assign(globalThis, { XMLHttpRequest: FakeRequest })
})

const upload = () => uploadImage({ mimeType: 'image/png', base64: 'AAAA' }, 'feedback')
const REFUSED = 'The image host did not take the picture'

test('an upload may take minutes if it makes progress', async () => {
  const stored = upload()
  // Five waits of 59 seconds make 295 in total, but each progress event restarts the 60-second
  // timer just before it fires.
  for (let minutes = 0; minutes < 5; minutes++) {
    jest.advanceTimersByTime(59_000)
    FakeRequest.latest.upload.onprogress?.()
  }
  FakeRequest.latest.respond(200, { secure_url: 'https://host/a.png', width: 4 })
  await expect(stored).resolves.toMatchObject({ url: 'https://host/a.png', width: 4 })
})

test('an upload fails after a minute without progress', async () => {
  const stored = upload()
  FakeRequest.latest.upload.onprogress?.()
  jest.advanceTimersByTime(60_000)
  await expect(stored).rejects.toThrow(REFUSED)
})

test.each([
  ['refuses the image', 400, { secure_url: 'https://host/a.png' }],
  ['returns no URL', 200, {}],
])('an upload fails if the image host %s', async (_what, status, body) => {
  const stored = upload()
  FakeRequest.latest.respond(status, body)
  await expect(stored).rejects.toThrow(REFUSED)
})
