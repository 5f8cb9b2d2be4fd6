/*
 * Plays random stories in which rows come, go and get pressed, and compares the answers of
 * `hasJustCome` with a history of pages that the test keeps itself. Advancing the fake clock also
 * runs the timer of `followControls`, which looks at the rows.
 */
import fc from 'fast-check'
import { followControls, hasJustCome, lookAnew } from './standing'

const { SEED = 1, STORIES = 300 } = process.env

const HEIGHT = 50
/** Nobody sees what stands there for a shorter time, or is elsewhere as soon with a finger. */
const SEEN_MS = 250
/** Time for everybody to see it. */
const AT_REST_MS = 400

/** A row that can be pressed, or else a text, which has no name. */
type Part = { name?: string; getBoundingClientRect: () => object }

const STEP = fc.record({
  afterMs: fc.constantFrom(5, 40, 110, 260, 700),
  what: fc.constantFrom('press', 'press', 'row', 'text', 'gone', 'moved'),
  place: fc.nat(5),
})

beforeAll(() => jest.useFakeTimers())
afterAll(() => jest.useRealTimers())

test('while rows come, go and change places, a press does what stood there, or nothing; at rest it always counts', () => {
  const story = fc.property(fc.array(STEP, { maxLength: 40 }), steps => {
    let page: Part[] = []
    // The box follows from the part's index at the time of the call, so a new `page` moves all
    // parts at once: index 2 spans 100 to 150. A part that has gone gets an empty box.
    const make = (name?: string): Part => ({
      name,
      getBoundingClientRect() {
        const at = page.indexOf(this)
        const [top, right] = at < 0 ? [0, 0] : [at * HEIGHT, 400]
        return { left: 0, right, top, bottom: at < 0 ? 0 : top + HEIGHT }
      },
    })
    page = ['a', 'b', 'c', 'd'].map(make)
    const pages = [{ at: Number.NEGATIVE_INFINITY, page }]
    const stop = followControls(() => page.filter(({ name }) => name) as never)
    lookAnew()
    let pressedAt = Number.NEGATIVE_INFINITY
    for (const [step, { afterMs, what, place }] of steps.entries()) {
      jest.advanceTimersByTime(afterMs)
      const now = performance.now()
      const part = page[place]
      if (what !== 'press') {
        // A new row or text pushes the others down. With "gone" and "moved", the part at this
        // place is taken out first, and a moved one returns at the top.
        const others = page.filter(other => other !== part || what === 'row' || what === 'text')
        const come =
          what === 'moved' ? part : what !== 'gone' && make(what === 'row' ? `${step}` : '')
        page = come ? others.toSpliced(what === 'moved' ? 0 : place, 0, come) : others
        pages.push({ at: now, page })
      } else if (part?.name && now - pressedAt >= SEEN_MS) {
        const isTaken = !hasJustCome(part as never, { x: 200, y: place * HEIGHT + 20 }, false)
        // Pages that stood at some time between 400 and 250 ms ago. With `now` at 1000, one that
        // lasted from 500 to 700 counts, but one that came at 800 doesn't.
        const seen = pages.filter(
          ({ at }, turn) => at <= now - SEEN_MS && (pages[turn + 1]?.at ?? now) > now - AT_REST_MS,
        )
        // An empty place or a text takes no presses, so whatever comes there may be pressed at
        // once: it counts as the part itself.
        const stood = seen.map(each => each.page[place]).map(each => each?.name || part.name)
        if (isTaken) expect(stood).toContain(part.name)
        else expect(pages.at(-1)?.at).toBeGreaterThan(now - AT_REST_MS)
        if (!isTaken) continue
        // `lookAnew` makes the present page count as seen long ago. The history only agrees with
        // that after 250 ms, so earlier presses are skipped.
        pressedAt = now
        lookAnew()
      }
    }
    stop()
  })
  void fc.assert(story, { numRuns: +STORIES, seed: +SEED })
})
