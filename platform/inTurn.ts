/** Runs the works of a name one after the other: on a phone only one app runs. */
export { inPageTurn as inTurn } from './inPageTurn'
