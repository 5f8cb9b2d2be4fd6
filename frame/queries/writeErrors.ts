/** A write got no response, so it may have gone through or not. No message may say that it failed. */
export class UnknownResultError extends Error {}

/** The request was never sent, because the player cancelled it or has signed out. This isn't a failure. */
export class NotSentError extends Error {}
