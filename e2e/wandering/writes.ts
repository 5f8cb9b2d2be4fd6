import type { BrowserContext, Request, Response } from '@playwright/test'
import { type Refusal, refusalReason } from './refusals'
import { nameControls } from './visiblePage'

type WriteKind = {
  /** The name under which these writes are counted. */
  name: string
  endpoint: RegExp
  /** The labels of the controls that send the write. */
  labels: RegExp
  /** Part of the request's body, where other writes use the same endpoint. */
  body?: RegExp
  /** Whether the same write can succeed only once. */
  isFinal?: true
}

/** Writes that move money or promise it. */
const WRITE_KINDS: WriteKind[] = [
  {
    name: 'challenges',
    endpoint: /\/orders\/order\/place$/,
    body: /"h2h_id":"?\w/,
    labels: /swipe to challenge/i,
  },
  { name: 'orders', endpoint: /\/orders\/order\/place$/, labels: /swipe to place|accept|match/i },
  { name: 'sales', endpoint: /\/orders\/order\/sell$/, labels: /swipe to (sell|place)/i },
  {
    name: 'cancellations',
    endpoint: /\/orders\/(order|bulk)\/cancel$/,
    labels: /cancel|withdraw|take back|yes/i,
    isFinal: true,
  },
  {
    name: 'accepted challenges',
    endpoint: /\/orders\/h2h\/accept$/,
    labels: /accept|take|match/i,
    isFinal: true,
  },
  {
    name: 'parlays',
    endpoint: /\/parlay\/(take|make|create)$/,
    labels: /(take|house) it|create parlay/i,
  },
  {
    name: 'entries',
    endpoint: /\/engagement\w*\/join$/,
    labels: /join|enter|pay|accept/i,
    isFinal: true,
  },
  {
    name: 'created contests',
    endpoint: /\/engagement\w*\/create$/,
    labels: /create|open|pay|save|publish|retry/i,
  },
  {
    name: 'opened contests',
    endpoint: /\/engagement\w*\/activate$/,
    labels: /open|pay|activate|publish|retry/i,
  },
  { name: 'bids for squares', endpoint: /\/squares\/(buy|bid)$/, labels: /buy|bid|pay|confirm/i },
  { name: 'flash stakes', endpoint: /\/flash\/stake$/, labels: /returns/ },
  { name: 'calcutta bids', endpoint: /\/calcutta\/bid$/, labels: /bid|confirm/i },
  { name: 'brackets', endpoint: /\/brackets?\/enter$/, labels: /pay|enter|bracket/i },
  {
    name: 'withdrawals',
    endpoint: /\/payments\/v1\/orders\/order\/create$/,
    body: /"transaction_type":"credit"/,
    labels: /withdraw|confirm/i,
  },
  {
    name: 'deposits',
    endpoint: /\/payments\/v1\/orders\/order\/create$/,
    labels: /deposit|add|confirm|pay/i,
  },
]

/** How often each kind of write succeeded, for all simulated players together. */
export type WriteCounts = Map<string, number>

export const describeCounts = (writeCounts: WriteCounts) =>
  [...WRITE_KINDS.map(({ name }) => name), REFUSALS]
    .map(name => `${writeCounts.get(name) ?? 0} ${name}`)
    .join(', ')

const REFUSALS = 'refusals'

/** What the app says about a write, and whether the service must have done the write in that case. */
const CLAIMS: { wording: RegExp; endpoint: RegExp; isDone: boolean }[] = [
  {
    wording: /get through\. Nothing was spent\./,
    endpoint: /\/orders\/order\/(place|sell)$/,
    isDone: false,
  },
  { wording: /Order cancelled\./, endpoint: /\/orders\/(order|bulk)\/cancel$/, isDone: true },
  { wording: /You[’']re in\./, endpoint: /\/join$/, isDone: true },
  {
    wording: /is ready to trade/,
    endpoint: /\/payments\/v1\/orders\/order\/create$/,
    isDone: true,
  },
]

type Press = { at: number; name: string; x: number; y: number }

/** Longer than it takes from a press to its write, including the location check and other requests in between. */
const MAX_DELAY_MS = 30_000

/** A press that follows another at the same position sooner than this was meant for what was there before. */
const DOUBLE_PRESS_MS = 350

/** Records what one player presses, and checks the writes that their pages send. */
export class Writes {
  private presses: Press[] = []
  private sent = new Map<Press, string>()
  /** The latest writes, and whether the service has done them, as far as that is known. */
  private writes: {
    request: Request
    path: string
    sent: string
    name: string
    hasResponse?: boolean
    isDone?: boolean
    /** Whether the page has received a successful response. */
    isPageInformed?: boolean
  }[] = []
  private textBefore = ''
  private refused: Refusal | undefined

  constructor(
    private report: (rule: string, details: string) => void,
    private writeCounts: WriteCounts,
  ) {}

  async watch(context: BrowserContext) {
    await context.exposeBinding(
      'wandererPressed',
      (_source, name: string, x: number, y: number) => {
        this.presses.push({ at: Date.now(), name, x, y })
        if (this.presses.length > 200) this.presses.shift()
      },
    )
    await context.addInitScript(nameControls)
    await context.addInitScript(reportPresses)
    context.on('request', request => this.checkWrite(request))
    context.on('response', response => {
      const write = this.writes.find(({ request }) => request === response.request())
      if (write) write.isPageInformed = response.ok()
      void this.recordResponse(response.request(), response)
      void this.recordRefusal(response)
    })
  }

  private async recordRefusal(response: Response) {
    const request = response.request()
    const sentAt = request.timing().startTime
    const name = this.presses.findLast(({ at }) => at <= sentAt)?.name ?? ''
    const reason = await refusalReason(response)
    if (!reason) return
    this.refused = { name, endpoint: new URL(request.url()).pathname, reason }
    this.count(REFUSALS)
  }

  private count = (name: string) =>
    this.writeCounts.set(name, (this.writeCounts.get(name) ?? 0) + 1)

  /** Returns the last refusal, and forgets it. */
  takeRefused() {
    const refused = this.refused
    this.refused = undefined
    return refused
  }

  /** Records whether the service has done a write. A fault may hide the real response from the page. */
  recordResponse = async (request: Request, response?: Pick<Response, 'ok' | 'text'>) => {
    const write = this.writes.find(each => each.request === request)
    if (!write || write.hasResponse) return
    write.hasResponse = true
    if (!response?.ok()) {
      write.isDone = false
      return
    }
    // The body can't be read if the page has been closed meanwhile.
    const text = await response.text().catch(() => undefined)
    // The response to a refused order has a successful status.
    write.isDone = text === undefined ? undefined : !text.includes('"placement_status":"failed"')
    if (write.isDone) this.count(write.name)
  }

  /** Checks that what the page says about a write is true. */
  checkText(text: string) {
    for (const { wording, endpoint, isDone } of CLAIMS) {
      if (!wording.test(text) || wording.test(this.textBefore)) continue
      // The text may be about any of the latest writes, so it is false only if it is false for all of them.
      // The result of a pending write is unknown.
      const claimed = this.writes.filter(({ path }) => endpoint.test(path))
      if (claimed.length === 0 || claimed.some(write => write.isDone !== !isDone)) continue
      const details = `“${wording.exec(text)}”, but the service ${isDone ? 'did not do' : 'did'} ${claimed.at(-1)?.path}`
      this.report('What the app says about a write is true', details)
    }
    this.textBefore = text
  }

  private checkWrite(request: Request) {
    if (request.method() === 'GET' || request.method() === 'OPTIONS') return
    const path = new URL(request.url()).pathname
    const sent = request.postData() ?? ''
    // Players may join a contest again after they have left it.
    if (path.endsWith('/leave')) this.writes = this.writes.filter(({ name }) => name !== 'entries')
    const kind = WRITE_KINDS.find(
      ({ endpoint, body }) => endpoint.test(path) && (!body || body.test(sent)),
    )
    if (!kind) return
    const isSame = (write: (typeof this.writes)[0]) => write.path === path && write.sent === sent
    if (
      kind.isFinal &&
      this.writes.some(write => isSame(write) && write.isDone && write.isPageInformed)
    ) {
      this.report(
        'The app doesn’t offer a write again that can succeed only once',
        `${path} ${sent}`,
      )
    }
    this.writes = [...this.writes.slice(-20), { request, path, sent, name: kind.name }]
    const recent = this.presses.filter(({ at }) => Date.now() - at < MAX_DELAY_MS)
    const matching = recent.filter(({ name }) => kind.labels.test(name))
    // A press that has sent no write yet, and that the app shouldn't have ignored.
    const isFree = (press: Press) => !this.sent.has(press) && !this.quickPressBefore(press)
    // A press that has sent a write to another endpoint: some presses send two writes, one after the other.
    const hasSentOther = (press: Press) => this.sent.get(press)?.startsWith(`${path} `) === false
    const press = matching.findLast(isFree) ?? matching.findLast(hasSentOther) ?? matching.at(-1)
    if (!press) {
      const names = recent.slice(-4).map(({ name }) => `“${name}”`)
      const details = `${path} was sent without such a press\nThe last presses were ${names.join(', ')}`
      return this.report(
        'A write that moves money follows a press on a control that says so',
        details,
      )
    }
    const firstPress = this.quickPressBefore(press)
    if (firstPress && !this.sent.has(press)) {
      const details = `“${press.name}” was hit by the second press on “${firstPress.name}”, and sent ${path}`
      this.report(
        'The second of two quick presses doesn’t hit a control that has just appeared',
        details,
      )
    }
    const body = `${path} ${sent}`
    if (this.sent.get(press) === body) {
      this.report(
        'One press doesn’t send the same write twice',
        `“${press.name}” sent ${path} twice`,
      )
    }
    this.sent.set(press, body)
  }

  /** Returns the press just before this one, if it hit another control at the same position. */
  private quickPressBefore(press: Press): Press | undefined {
    const before = this.presses[this.presses.indexOf(press) - 1]
    const isHasty =
      before &&
      labelWithoutNumbers(before) !== labelWithoutNumbers(press) &&
      press.at - before.at < DOUBLE_PRESS_MS &&
      Math.hypot(press.x - before.x, press.y - before.y) < 20
    return isHasty ? before : undefined
  }
}

/** Returns a control's label without numbers, which may change between two presses. */
const labelWithoutNumbers = ({ name }: Press) => name.replace(/\P{L}+/gu, ' ').slice(0, 20)

/**
 * Runs in the page. Reports the control under the pointer when it comes down, or the focused one when Enter
 * is pressed.
 */
function reportPresses() {
  const reportPress = (target: EventTarget | null, x: number, y: number) => {
    if (!(target instanceof Element)) return
    const control = target.closest('button,a,input,textarea,[role=button],[role=tab],[role=radio]')
    const name: string = control ? Reflect.get(window, 'nameOfControl')(control) : ''
    Reflect.get(window, 'wandererPressed')?.(name, x, y)
  }
  addEventListener(
    'pointerdown',
    event => reportPress(event.target, event.clientX, event.clientY),
    true,
  )
  addEventListener(
    'keydown',
    event => event.key === 'Enter' && reportPress(event.target, 0, 0),
    true,
  )
}
