/**
 * The service says no, in words the player can use. 400, 404, 409 and 422 are business; 401 and 403
 * are for sessions and access alone, because the app treats them as such; 429 asks to wait.
 */
export class Refusal extends Error {
  constructor(
    readonly status: 400 | 401 | 403 | 404 | 409 | 413 | 422 | 429,
    message: string,
    /** Keys that stand beside `message` in the answer. */
    readonly extra: Record<string, unknown> = {},
  ) {
    super(message)
  }
}
