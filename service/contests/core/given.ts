/**
 * The fields of a request to create or change a contest. Each kind of contest
 * validates the ones that it knows.
 */
export type Given = Record<string, unknown>
