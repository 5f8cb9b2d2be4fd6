/** The service may have done it or not, and nobody can tell. */
export class UnheardAnswer extends Error {
  constructor(
    message = 'We couldn’t find out whether it went through. See how it stands before you try again.',
  ) {
    super(message)
  }
}

/** It is certain that nothing was done, nor will be: it can be sent again. */
export class NothingDone extends Error {}
