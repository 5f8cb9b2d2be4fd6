/**
 * Has no exports of its own; `export {}` makes it a module.
 */
export {}
