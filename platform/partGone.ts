/** Only browsers load the app's code in parts. */
export const onPartGone = (_tell: () => void) => () => undefined
