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

/** Of the app's own scrolling a page hears in every frame. A busy one draws few. */
const FRAME_MS = 60
const SLOWEST_FRAME_MS = 1_000
let slidAt = Number.NEGATIVE_INFINITY
/** What had been seen when it began. */
let atRest: Sight[] = []
let resting: ReturnType<typeof setTimeout> | undefined

/** All that takes presses. */
let controls: () => Iterable<Element> = () => []

/**
 * Pages change by themselves: others buy what is offered, questions close, answers come late. Whoever presses then
 * has seen what stood there before. So the controls are looked at now and then, and a press asks where they were.
 */
export function followControls(all: typeof controls, mayMove = () => true) {
  controls = all
  const looking = setInterval(() => {
    if (performance.now() - slidAt < FRAME_MS) return
    const { at = Number.NEGATIVE_INFINITY } = sights.at(-1) ?? {}
    if (mayMove() || performance.now() - at >= REST_MS) look()
  }, LOOK_MS)
  return () => {
    clearInterval(looking)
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
  if (isSliding()) return
  forgetPlaces()
  look(Number.NEGATIVE_INFINITY)
}

export const isSliding = () => performance.now() - slidAt < SLOWEST_FRAME_MS

/**
 * The app scrolls the page, not its player. What passes by has not been seen there: until the page rests, the places
 * before count.
 */
export function slideOn(isUnderWay: boolean) {
  if (isUnderWay || performance.now() - slidAt < FRAME_MS) sights = atRest
  else {
    look(sights.length === 0 ? Number.NEGATIVE_INFINITY : undefined)
    atRest = sights
  }
  slidAt = performance.now()
  clearTimeout(resting)
  resting = setTimeout(look, FRAME_MS)
}

export function forgetPlaces() {
  clearTimeout(resting)
  slidAt = Number.NEGATIVE_INFINITY
  sights = []
}

/**
 * Whether the control has taken this place from another one, too late for anybody to see. Where a press waits for its
 * answer, or the app scrolls, what comes may take an empty place, too.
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
  return (
    isWaiting ||
    isSliding() ||
    [...before.places.keys()].some(other => stood(other, place) && hasLeft(other))
  )
}

/** Where a press that comes down beside a control meets it. */
function placeOn(control: Element, { x, y }: Place): Place {
  const { left, right, top, bottom } = control.getBoundingClientRect()
  return { x: Math.max(left, Math.min(x, right)), y: Math.max(top, Math.min(y, bottom)) }
}

function holds({ left, right, top, bottom }: Box, { x, y }: Place) {
  return left <= x && x <= right && top <= y && y <= bottom
}
