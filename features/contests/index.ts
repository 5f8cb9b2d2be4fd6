/** Social contests: finding, joining, playing and running them. */

export { ContestsOnGame } from './ContestsOnGame'
