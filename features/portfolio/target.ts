/** The least height that a finger hits without aiming. */
export const TARGET = { minHeight: 44 } as const
