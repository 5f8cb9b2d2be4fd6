export type Feedback = {
  feedback_id: string
  /** Visitors have opinions too. */
  player_id: string | null
  message: string
  screen: string
  /** The rest of the report: the build, the device and the screenshot. */
  details: Record<string, unknown>
  create_datetime: string
}
