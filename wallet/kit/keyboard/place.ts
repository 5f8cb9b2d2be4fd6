import type { RefObject } from 'react'

export type FieldPlace = { x: number; y: number; width: number; height: number }

/** Anything that can measure its position in the window, such as a text field. */
export type Placed = {
  measureInWindow: (tell: (x: number, y: number, width: number, height: number) => void) => void
}
export type InputRef = RefObject<Placed | null>

export function placeOf(input: Placed): Promise<FieldPlace> {
  return new Promise(resolve => {
    input.measureInWindow((x, y, width, height) => resolve({ x, y, width, height }))
  })
}

/** The focused `TextInput`, to which a `KeyboardAwareScrollView` scrolls. */
export const keyboardAwareFocusedInput: InputRef = { current: null }
