/** Bracket contests: players predict every game of a tournament. */
export { BracketPlay } from './BracketPlay'
