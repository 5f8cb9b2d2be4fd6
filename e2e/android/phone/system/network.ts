/**
 * Mocks the native part of Expo's `fetch`, with the behaviour of its Kotlin code and OkHttp.
 * Expo's JavaScript runs unchanged. It looks for the native module when `fetch` is first used, so
 * this file has to load before that.
 */
import http from 'node:http'
import { device } from '../device'
import { pause } from './clock'

type Header = [name: string, value: string]
type Stage = 'waiting' | 'answered' | 'failed' | 'complete'

class NativeResponse extends globalThis.expo.SharedObject {
  error = new Error('Unknown')
  private incoming?: http.IncomingMessage
  private stage: Stage = 'waiting'
  private chunks: Buffer[] = []
  private waiting: { stages: Stage[]; go: (stage: Stage) => void }[] = []

  // Expo's response class extends this one and reads these getters.
  get status() {
    return this.incoming?.statusCode ?? -1
  }
  get statusText() {
    return this.incoming?.statusMessage ?? ''
  }
  get _rawHeaders() {
    // Tests move the phone's clock forward. With this header, the service's clock seems to have moved, too.
    return Object.entries({ ...this.incoming?.headers, date: new Date().toUTCString() })
  }

  setStage(stage: Stage) {
    this.stage = stage
    for (const { stages, go } of this.waiting) if (stages.includes(stage)) go(stage)
  }
  waitForStage(...stages: Stage[]): Promise<Stage> {
    if (stages.includes(this.stage)) return Promise.resolve(this.stage)
    return new Promise(go => this.waiting.push({ stages, go }))
  }
  receive(incoming: http.IncomingMessage, isTruncated: boolean) {
    this.incoming = incoming
    this.setStage('answered')
    incoming.on('data', (part: Buffer) =>
      this.chunks.push(isTruncated ? part.subarray(0, part.length / 2) : part),
    )
    // Expo's Kotlin code also treats a body as complete when the connection was lost.
    incoming.on('close', () => this.setStage('complete'))
  }
  async text(): Promise<string> {
    await this.waitForStage('complete')
    return Buffer.concat(this.chunks).toString()
  }
}

class NativeRequest extends globalThis.expo.SharedObject {
  private response: NativeResponse
  private call?: http.ClientRequest
  constructor(response: NativeResponse) {
    super()
    this.response = response
  }
  async start(
    url: string,
    { method, headers }: { method: string; headers: Header[] },
    body: Uint8Array | null,
  ) {
    const { response } = this
    // The layout engine loads its code from a `data:` URL, which isn't one of the app's requests.
    if (url.startsWith('http')) device.pendingRequests.add(response)
    while (device.unansweredRequests?.test(`${method} ${url}`)) await pause(50)
    const invalidHeader = headers.find(([, value]) => /[^\t -~]/.test(value))
    if (invalidHeader) throw new Error(`Unexpected char in ${invalidHeader[0]} value`)
    if (body && method === 'GET') throw new Error('method GET must not have a request body.')
    const length = body || method !== 'GET' ? { 'content-length': body?.byteLength ?? 0 } : {}
    this.call = http.request(url, {
      method,
      headers: { ...Object.fromEntries(headers), ...length },
    })
    void response
      .waitForStage('complete', 'failed')
      .then(() => device.pendingRequests.delete(response))
    this.call.on('response', incoming =>
      response.receive(incoming, device.truncatedResponses?.test(`${method} ${url}`) ?? false),
    )
    this.call.on('error', error => {
      response.error = error
      response.setStage('failed')
    })
    this.call.end(body ?? undefined)
    if ((await response.waitForStage('answered', 'failed')) === 'failed') throw response.error
  }
  cancel() {
    this.call?.destroy()
  }
}

/**
 * A minimal version of the class with which the app uploads images. Unlike
 * `fetch`, it reports the progress.
 */
class XMLHttpRequest {
  upload: { onprogress?: () => void } = {}
  onloadend?: () => void
  status = 0
  responseText = ''
  private call = { method: '', url: '' }

  open(method: string, url: string) {
    this.call = { method, url }
  }
  async send(body: FormData) {
    const { method, url } = this.call
    try {
      const incoming = await fetch(url, { method, body })
      this.upload.onprogress?.()
      this.responseText = await incoming.text()
      this.status = incoming.status
    } catch {
      // The caller recognises the failure by the status, which stays 0.
    }
    this.onloadend?.()
  }
}

Object.assign(globalThis, { XMLHttpRequest })
Object.assign(globalThis.expo.modules, {
  ExpoFetchModule: { NativeRequest, NativeResponse },
})
