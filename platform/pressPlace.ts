/** Two presses in less than this are one hasty player. Nobody reads and answers a new page as fast. */
export const SOON_MS = 400

/** Nobody sees what has come under the finger, and holds it back, in less than this. */
export const JUST_MS = 250

/** A press on a row that has moved meanwhile comes down within this. */
export const MOVED_MS = 800

/** A finger never comes down twice at the very same point. A mouse stays where it is. */
const SAME_PLACE_PX = { finger: 24, mouse: 4 }

type Place = { x: number; y: number }

export const isThere = (one: Place, other: Place, pointer: keyof typeof SAME_PLACE_PX) =>
  Math.hypot(one.x - other.x, one.y - other.y) <= SAME_PLACE_PX[pointer]
