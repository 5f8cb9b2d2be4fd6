import type { RefObject } from 'react'

export type FieldPlace = { x: number; y: number; width: number; height: number }

/** Whatever knows where it lies in the window. */
export type Placed = {
  measureInWindow: (tell: (x: number, y: number, width: number, height: number) => void) => void
}
export type InputRef = RefObject<Placed | null>

export function placeOf(input: Placed): Promise<FieldPlace> {
  return new Promise(resolve => {
    input.measureInWindow((x, y, width, height) => resolve({ x, y, width, height }))
  })
}

/** The kit's text field that has the focus, for the page around it to scroll to. */
export const keyboardAwareFocusedInput: InputRef = { current: null }
