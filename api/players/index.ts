/**
 * Exports nothing, so import from the individual modules in this folder.
 */
export {}
