/** Trivia and feedback. */

export { PollPlay } from './PollPlay'
