/** A phone has all parts of the app from the start. */
export const onPartGone = (_tell: () => void) => () => undefined
