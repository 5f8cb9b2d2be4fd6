/** The service may have done a write or not, and nobody can tell. No title may say that it failed. */
export class UnheardAnswer extends Error {}

/** The player was asked, and didn't send it: no failure. */
export class KeptBack extends Error {}
