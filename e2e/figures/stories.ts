/**
 * Returns a seed for each story, a random sequence of players' actions. `SEED=7 STORIES=2000` plays 2,000 of
 * them, starting with seed 7.
 */
export function seedsOf(defaultCount: number): number[] {
  const { SEED = 1, STORIES = defaultCount } = process.env
  return Array.from({ length: +STORIES }, (_, index) => +SEED + index)
}

/** Returns a record of the service as the app receives it, after its way through JSON. */
export function asReceived<Answer>(record: object): Answer {
  return JSON.parse(JSON.stringify(record))
}
