/** @jest-environment jsdom */
import fc from 'fast-check'
import { act, create, type ReactTestRenderer } from 'react-test-renderer'
import { PressGuard } from './PressGuard.web'
import { slideOn } from './standing'

const { SEED = 1, STORIES = 300 } = process.env

const HEIGHT = 30
const FRAME_MS = 16
/** Whoever presses has looked there not later, and not much earlier. */
const AIMS_MS = { atLeast: 250, atMost: 400 }
/** Once a page has been at rest for so long, every press counts. */
const AT_REST_MS = 500

const STEP = fc.record({
  afterMs: fc.constantFrom(5, 40, 110, 260, 700),
  what: fc.constantFrom(
    'press',
    'press',
    'press',
    'row',
    'text',
    'gone',
    'moved',
    'slide',
    'scroll',
  ),
  place: fc.nat(5),
})

/** What a browser tells besides when its player scrolls: nothing of keys, bars and other aids. */
const SCROLLS = ['wheel', 'pointercancel', 'scroll']

const page = document.createElement('main')
/**
 * How far the page is scrolled, in pixels. All boxes and hits depend on it.
 */
let offset = 0
let noteChange = () => {}
let scrolling: ReturnType<typeof setInterval> | undefined
let guard: ReactTestRenderer | undefined

/**
 * jsdom lays nothing out, so each part derives its box from its index and the offset: with an
 * offset of 60, the part at index 2 has its top at 0.
 */
function make(tag: string) {
  const part = document.createElement(tag)
  part.getBoundingClientRect = () => {
    const at = [...page.children].indexOf(part)
    const top = at * HEIGHT - offset
    return (
      at < 0
        ? { left: 0, right: 0, top: 0, bottom: 0 }
        : { left: 0, right: 400, top, bottom: top + HEIGHT }
    ) as DOMRect
  }
  return part
}

/**
 * A place is a fixed height in the window, 12 pixels into a row's height. Place 1 is at 42, so
 * with an offset of 60 it hits 102, which is the part at index 3.
 */
const heightOf = (place: number) => place * HEIGHT + 12
const partAt = (place: number) => page.children[Math.floor((heightOf(place) + offset) / HEIGHT)]
const controlAt = (place: number) => partAt(place)?.closest('button') ?? undefined

beforeAll(() => {
  jest.useFakeTimers()
  document.body.append(page)
  Object.assign(window, {
    visualViewport: new EventTarget(),
    MutationObserver: class {
      /**
       * Keeps the callback, so that the test can report each change itself, at a moment it
       * chooses.
       */
      constructor(note: () => void) {
        noteChange = note
      }
      observe() {}
      disconnect() {}
    },
  })
  // Turns a height back into a place, the reverse of `heightOf`. Where no part stands, the page
  // itself is hit.
  document.elementFromPoint = (_x, y) => partAt((y - 12) / HEIGHT) ?? page
})
afterAll(() => jest.useRealTimers())

/** Whether what stands there hears of it. */
function press(control: Element, place: number): boolean {
  // The listener sits on the control itself, so a click that is stopped on its way down is not
  // heard.
  const heard = jest.fn()
  control.addEventListener('click', heard)
  for (const name of ['pointerdown', 'mousedown', 'pointerup', 'mouseup', 'click']) {
    const at = { clientX: 200, clientY: heightOf(place) }
    const event = new MouseEvent(name, { bubbles: true, cancelable: true, detail: 1, ...at })
    // An event's own time is read-only, and it has to be on the same fake clock as the looks at
    // the page.
    Object.defineProperty(event, 'timeStamp', { value: performance.now() })
    control.dispatchEvent(Object.assign(event, { isPrimary: true, pointerType: 'mouse' }))
  }
  control.removeEventListener('click', heard)
  return heard.mock.calls.length > 0
}

test('while a page changes and scrolls, a press does what stood there, or nothing; at rest it always counts', () => {
  const story = fc.property(fc.array(STEP, { maxLength: 40 }), steps => {
    // The stories share the page and the module's state. So the last scrolling and guard are
    // stopped, and a minute passes, after which no slide or timer of theirs is under way.
    clearInterval(scrolling)
    act(() => guard?.unmount())
    jest.advanceTimersByTime(60_000)
    offset = 2 * HEIGHT
    page.replaceChildren(...Array.from({ length: 12 }, () => make('button')))
    act(() => {
      guard = create(<PressGuard>{null}</PressGuard>)
    })
    const history: { at: number; stood: (Element | undefined)[] }[] = []
    let movedAt = 0
    let isSliding = false
    const note = () => {
      movedAt = performance.now()
      // Nobody aims at what slides by.
      if (!isSliding) history.push({ at: movedAt, stood: [0, 1, 2, 3, 4, 5].map(controlAt) })
    }
    note()
    jest.advanceTimersByTime(1_000)
    let actedAt = Number.NEGATIVE_INFINITY
    /** As browsers do: slower at the end. */
    const scrollTo = (goal: number, cause?: string) => {
      clearInterval(scrolling)
      // Without a cause it is the app that scrolls, not the player.
      isSliding = !cause
      scrolling = setInterval(() => {
        const left = goal - offset
        // Each frame covers a fifth of the way left: from 60 to a goal of 75, the offset goes to
        // 63, then 65.4. Under 1 pixel it jumps to the goal, or it would never arrive.
        offset = Math.abs(left) < 1 ? goal : offset + left / 5
        if (cause) {
          actedAt = performance.now()
          if (Math.abs(left) > HEIGHT) page.dispatchEvent(new Event(cause, { bubbles: true }))
        }
        page.dispatchEvent(new Event('scroll', { bubbles: true }))
        if (isSliding) slideOn(true)
        // The slide has to end before `note` runs, so that the page where it comes to rest enters
        // the history.
        if (offset === goal) {
          clearInterval(scrolling)
          isSliding = false
        }
        note()
      }, FRAME_MS)
    }
    for (const { afterMs, what, place } of steps) {
      jest.advanceTimersByTime(afterMs)
      const now = performance.now()
      const control = controlAt(place)
      if (what === 'slide') {
        // Has to come before the first frame moves anything: it keeps the places that count until
        // the page rests.
        slideOn(false)
        scrollTo(place * 1.25 * HEIGHT)
      } else if (what === 'scroll') scrollTo(place * 1.25 * HEIGHT, SCROLLS[place % 3])
      else if (what !== 'press') {
        // Undefined below the last part. Then nothing goes or moves, and a new part is added at
        // the end.
        const part = partAt(place)
        if (what === 'gone') part?.remove()
        else if (what === 'moved') part && page.prepend(part)
        else page.insertBefore(make(what === 'row' ? 'button' : 'p'), part ?? null)
        noteChange()
        note()
      } else if (control) {
        const isTaken = press(control, place)
        // An entry lasts until the next one, the last until now. Those that overlap the span
        // count, even if they began before it.
        const during = (from: number, to: number) =>
          history.filter(({ at }, turn) => at <= to && (history[turn + 1]?.at ?? now) > from)
        const aimedAt = during(now - AIMS_MS.atMost, now - AIMS_MS.atLeast).map(
          // Nobody aims at nothing.
          ({ stood }) => stood[place] ?? control,
        )
        // For 400 ms after a press that counted, or a frame of the player's own scrolling, what
        // has come may be pressed unseen, so the history can't judge it.
        const isOwn = now - actedAt < AIMS_MS.atMost
        if (isTaken && !isOwn) expect(aimedAt.includes(control)).toBe(true)
        // A press may only be refused if the page has changed or moved within the last 500 ms.
        // Frames of a slide count here, though they are missing from the history.
        if (!isTaken) expect(movedAt).toBeGreaterThan(now - AT_REST_MS)
        if (isTaken) actedAt = now
      }
    }
  })
  // The story runs synchronously, so a failure throws right here. The same seed plays the same
  // stories again.
  void fc.assert(story, { numRuns: +STORIES, seed: +SEED })
})
