/** The service may have done a write or not, and nobody can tell. No title may say that it failed. */
export class UnheardAnswer extends Error {
  /** Which write it is whose end is still looked for. A payment has it as its key. */
  writeId?: string

  constructor(
    message = 'We couldn’t find out whether it went through. See how it stands before you try again.',
  ) {
    super(message)
  }
}

/** It is certain that nothing was done, nor will be: it can be sent again. */
export class NothingDone extends Error {}

/** The player was asked, and didn't send it: no failure. */
export class KeptBack extends NothingDone {}
