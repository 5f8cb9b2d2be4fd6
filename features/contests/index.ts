/** Social contests: finding, joining, playing and running them. */

export { ContestSideRail } from './ContestSideRail'
