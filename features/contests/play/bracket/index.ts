/** Brackets: everybody picks a tournament through to its winner. */
export { BracketPlay } from './BracketPlay'
