import type { RefObject } from 'react'

export type FieldPosition = { x: number; y: number; width: number; height: number }

/** Anything that can measure its position in the window, such as a text field. */
export type Measurable = {
  measureInWindow: (callback: (x: number, y: number, width: number, height: number) => void) => void
}
export type InputRef = RefObject<Measurable | null>

export function measurePosition(input: Measurable): Promise<FieldPosition> {
  return new Promise(resolve => {
    input.measureInWindow((x, y, width, height) => resolve({ x, y, width, height }))
  })
}

/** The focused `TextInput`, to which a `KeyboardAwareScrollView` scrolls. */
export const keyboardAwareFocusedInput: InputRef = { current: null }
