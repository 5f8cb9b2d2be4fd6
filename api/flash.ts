/**
 * Exports no value or type and only counts as a module.
 */
export {}
