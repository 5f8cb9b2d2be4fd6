export const THUMB_SIZE = 48
export const INSET = 4
export const BORDER_WIDTH = 1

/** The right edge of the coloured fill behind the thumb, while the thumb is at the start. */
export const FILL_OFFSET = THUMB_SIZE + 2 * INSET - BORDER_WIDTH

/** Returns how far the thumb can be dragged on a track of this width. */
export function maxTravel(width: number): number {
  return Math.max(width - 2 * INSET - THUMB_SIZE, 1)
}
