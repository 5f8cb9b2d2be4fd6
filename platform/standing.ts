import { type Place, SOON_MS } from './pressPlace'

/** Where controls stood at a moment. */
type Sight = { at: number; places: Map<Element, Box> }
type Box = Pick<DOMRect, 'left' | 'right' | 'top' | 'bottom'>

/** The first is old enough for every press to come. */
let sights: Sight[] = []

const LOOK_MS = 125

/** A page at rest is looked at only so often. */
const REST_MS = 1_000

/** What has stood there for longer was seen: in all, nobody has to wait for more than a moment. */
const SEEN_MS = SOON_MS - LOOK_MS

/** What a finger hits without aiming. */
const FINGER = 44

/** Ends a slide of the page that nobody's finger has caused. */
let sliding: ReturnType<typeof setTimeout> | undefined

/** All that takes presses. */
let controls: () => Iterable<Element> = () => []

/**
 * Pages change by themselves: others buy what is offered, questions close, answers come late. Whoever presses then
 * has seen what stood there before. So the controls are looked at now and then, and a press asks where they were.
 */
export function followControls(all: typeof controls, mayMove = () => true) {
  controls = all
  const looking = setInterval(() => {
    if (sliding !== undefined) return
    const { at = Number.NEGATIVE_INFINITY } = sights.at(-1) ?? {}
    if (mayMove() || performance.now() - at >= REST_MS) look()
  }, LOOK_MS)
  return () => {
    clearInterval(looking)
    clearTimeout(sliding)
    sliding = undefined
    forgetPlaces()
  }
}

function look(at = performance.now()) {
  const places = new Map([...controls()].map(each => [each, each.getBoundingClientRect()]))
  const old = sights.findLastIndex(sight => sight.at <= at - SEEN_MS)
  sights = [...sights.slice(Math.max(0, old)), { at, places }]
}

/** What the player's own act has brought is what the player looks for. */
export function lookAnew() {
  forgetPlaces()
  look(Number.NEGATIVE_INFINITY)
}

/** What passes by while the page slides has not been seen there: until it rests, the places before count. */
export function slideOn(ms: number) {
  clearTimeout(sliding)
  sliding = setTimeout(() => {
    sliding = undefined
    look()
  }, ms)
}

export function forgetPlaces() {
  sights = []
}

/**
 * Whether the control has taken this place from another one, too late for anybody to see. Where a press waits for its
 * answer, what comes may take an empty place, too.
 */
export function hasJustCome(control: Element, point: Place, isWaiting: boolean): boolean {
  const before = sights.findLast(({ at }) => at <= performance.now() - SEEN_MS)
  if (!before) return false
  const stood = (other: Element, at: Place) => {
    const box = before.places.get(other)
    return box !== undefined && holds(box, at)
  }
  if (stood(control, point)) return false
  // Only now: the page may have to be laid out for it.
  const place = placeOn(control, point)
  if (stood(control, place)) return false
  const hasLeft = (other: Element) => !holds(other.getBoundingClientRect(), place)
  return isWaiting || [...before.places.keys()].some(other => stood(other, place) && hasLeft(other))
}

/** Where a press that comes down beside a control meets it. */
function placeOn(control: Element, { x, y }: Place): Place {
  const { left, right, top, bottom } = control.getBoundingClientRect()
  return { x: Math.max(left, Math.min(x, right)), y: Math.max(top, Math.min(y, bottom)) }
}

function holds({ left, right, top, bottom }: Box, { x, y }: Place) {
  const more = Math.max(0, (FINGER - (bottom - top)) / 2)
  return left <= x && x <= right && top - more <= y && y <= bottom + more
}
