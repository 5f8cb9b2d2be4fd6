/** `SEED=7 STORIES=2000` plays others than each test run does. */
export function seedsOf(usual: number): number[] {
  const { SEED = 1, STORIES = usual } = process.env
  return Array.from({ length: +STORIES }, (_, place) => +SEED + place)
}

/** The service's record as it comes to the app. */
export function asRead<Answer>(record: object): Answer {
  return JSON.parse(JSON.stringify(record))
}
