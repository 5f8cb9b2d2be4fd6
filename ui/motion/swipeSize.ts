export const THUMB_SIZE = 48
export const INSET = 4
export const BORDER_WIDTH = 1

/** Where what the thumb has passed ends, while it rests. */
export const FILL_START = THUMB_SIZE + 2 * INSET - BORDER_WIDTH

/** How far the thumb can be drawn on a track of this width. */
export function travelOn(width: number): number {
  return Math.max(width - 2 * INSET - THUMB_SIZE, 1)
}
