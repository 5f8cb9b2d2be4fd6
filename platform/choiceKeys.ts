/** Keys of a group of choices, for browsers. */
export const choiceKeys = {}
