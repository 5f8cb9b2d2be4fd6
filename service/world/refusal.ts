/**
 * An error response with a message that the player can understand. 400, 404, 409 and 422 are for business
 * rules, 429 asks the client to wait. The app takes 401 and 403 for problems with the session, so they are
 * only for sessions and permissions.
 */
export class Refusal extends Error {
  constructor(
    readonly status: 400 | 401 | 403 | 404 | 409 | 413 | 422 | 429,
    message: string,
    /** Further fields of the response, beside `message`. */
    readonly extra: Record<string, unknown> = {},
  ) {
    super(message)
  }
}
