/** What a caller wants a contest to be like. Each reader takes the fields it knows. */
export type Given = Record<string, unknown>
