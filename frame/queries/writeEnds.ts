/** The service may have done a write or not, and nobody can tell. No title may say that it failed. */
export class UnheardAnswer extends Error {
  constructor(
    message = 'We couldn’t find out whether it went through. See how it stands before you try again.',
  ) {
    super(message)
  }
}

/** The player was asked, and didn't send it: no failure. */
export class KeptBack extends Error {}
