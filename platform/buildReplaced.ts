/** Only browsers load the app's code in parts. */
export const onBuildReplaced = (_listener: () => void) => () => undefined
