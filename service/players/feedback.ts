export type Feedback = {
  feedback_id: string
  /** Null if the sender wasn't signed in. */
  player_id: string | null
  message: string
  screen: string
  /** The rest of the report, such as the app's version, the device and the screenshot. */
  details: Record<string, unknown>
  create_datetime: string
}
