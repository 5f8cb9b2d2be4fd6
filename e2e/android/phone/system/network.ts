/**
 * The app's calls: Expo's own `fetch` runs, above what its Kotlin part and OkHttp do. It looks for them
 * when it is first used, so this comes before all else.
 */
import http from 'node:http'
import { device } from '../device'
import { pause } from './clock'

type Header = [name: string, value: string]
type Stage = 'waiting' | 'answered' | 'failed' | 'complete'

class NativeResponse extends globalThis.expo.SharedObject {
  error = new Error('Unknown')
  private answer?: http.IncomingMessage
  private stage: Stage = 'waiting'
  private parts: Buffer[] = []
  private waiting: { stages: Stage[]; go: (stage: Stage) => void }[] = []

  // Expo's response reads these from its parent's getters.
  get status() {
    return this.answer?.statusCode ?? -1
  }
  get statusText() {
    return this.answer?.statusMessage ?? ''
  }
  get _rawHeaders() {
    // Time that only the walk has led on has passed for the service, too.
    return Object.entries({ ...this.answer?.headers, date: new Date().toUTCString() })
  }

  enter(stage: Stage) {
    this.stage = stage
    for (const { stages, go } of this.waiting) if (stages.includes(stage)) go(stage)
  }
  reached(...stages: Stage[]): Promise<Stage> {
    if (stages.includes(this.stage)) return Promise.resolve(this.stage)
    return new Promise(go => this.waiting.push({ stages, go }))
  }
  receive(answer: http.IncomingMessage, breaksOff: boolean) {
    this.answer = answer
    this.enter('answered')
    answer.on('data', (part: Buffer) =>
      this.parts.push(breaksOff ? part.subarray(0, part.length / 2) : part),
    )
    // Kotlin calls a body complete, too, whose connection was lost.
    answer.on('close', () => this.enter('complete'))
  }
  async text(): Promise<string> {
    await this.reached('complete')
    return Buffer.concat(this.parts).toString()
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
    // The layout's own code comes as a `data:` address.
    if (url.startsWith('http')) device.underWay.add(response)
    while (device.silence?.test(`${method} ${url}`)) await pause(50)
    const foreign = headers.find(([, value]) => /[^\t -~]/.test(value))
    if (foreign) throw new Error(`Unexpected char in ${foreign[0]} value`)
    if (body && method === 'GET') throw new Error('method GET must not have a request body.')
    const length = body || method !== 'GET' ? { 'content-length': body?.byteLength ?? 0 } : {}
    this.call = http.request(url, {
      method,
      headers: { ...Object.fromEntries(headers), ...length },
    })
    void response.reached('complete', 'failed').then(() => device.underWay.delete(response))
    this.call.on('response', answer =>
      response.receive(answer, device.breaksOff?.test(`${method} ${url}`) ?? false),
    )
    this.call.on('error', error => {
      response.error = error
      response.enter('failed')
    })
    this.call.end(body ?? undefined)
    if ((await response.reached('answered', 'failed')) === 'failed') throw response.error
  }
  cancel() {
    this.call?.destroy()
  }
}

/** React Native's own calls, which tell how far they are. */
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
      const answer = await fetch(url, { method, body })
      this.upload.onprogress?.()
      this.responseText = await answer.text()
      this.status = answer.status
    } catch {
      // Whoever called sees it by the status.
    }
    this.onloadend?.()
  }
}

Object.assign(globalThis, { XMLHttpRequest })
Object.assign(globalThis.expo.modules, {
  ExpoFetchModule: { NativeRequest, NativeResponse },
})
