/** What other sites keep in a browser is theirs. */
export function forgetVisits(): void {}
