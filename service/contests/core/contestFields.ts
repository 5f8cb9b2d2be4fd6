/**
 * The fields of a request to create or change a contest. Each kind of contest
 * validates the ones that it knows.
 */
export type ContestFields = Record<string, unknown>
