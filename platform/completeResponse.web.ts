/** In browsers, a request fails if its response was cut off. */
export const isComplete = () => true
