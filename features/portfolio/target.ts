/** The least height that a finger hits without aiming. */
export const TARGET = { minHeight: 44 } as const

/** The same for a line of text, which takes no more room than it does without. */
export const TEXT_TARGET = { lineHeight: 44, marginVertical: -12 } as const
