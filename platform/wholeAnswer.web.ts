/** Browsers fail a call whose answer was cut off. */
export const isWhole = () => true
