/** Two presses in less than this are one hasty player. Nobody reads and answers a new page as fast. */
export const SOON_MS = 400

/** A finger never comes down twice at the very same point. A mouse stays where it is. */
const SAME_PLACE_PX = { finger: 24, mouse: 4 }

export type Place = { x: number; y: number }

export const isThere = (one: Place, other: Place, pointer: keyof typeof SAME_PLACE_PX) =>
  Math.hypot(one.x - other.x, one.y - other.y) <= SAME_PLACE_PX[pointer]
