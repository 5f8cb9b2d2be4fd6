import { uploadImage } from './uploadImage'

/** A mock of the request to the image host. */
class FakeRequest {
  static latest: FakeRequest

  upload: { onprogress?: () => void } = {}
  onloadend?: () => void
  status = 0
  responseText = ''

  constructor() {
    FakeRequest.latest = this
  }

  open = () => undefined
  send = () => undefined
  abort = () => this.onloadend?.()

  answer(status: number, body: object) {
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

test('a large photo on a slow line may take minutes, as long as it moves', async () => {
  const stored = upload()
  for (let minutes = 0; minutes < 5; minutes++) {
    jest.advanceTimersByTime(59_000)
    FakeRequest.latest.upload.onprogress?.()
  }
  FakeRequest.latest.answer(200, { secure_url: 'https://host/a.png', width: 4 })
  await expect(stored).resolves.toMatchObject({ url: 'https://host/a.png', width: 4 })
})

test('one that stands still for a minute has failed', async () => {
  const stored = upload()
  FakeRequest.latest.upload.onprogress?.()
  jest.advanceTimersByTime(60_000)
  await expect(stored).rejects.toThrow(REFUSED)
})

test.each([
  ['refuses it', 400, { secure_url: 'https://host/a.png' }],
  ['doesn’t say where it is', 200, {}],
])('a picture has failed when the host %s', async (_what, status, body) => {
  const stored = upload()
  FakeRequest.latest.answer(status, body)
  await expect(stored).rejects.toThrow(REFUSED)
})
