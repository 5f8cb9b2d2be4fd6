/** Welcomes visitors and new players: the welcome strip, the tour and the first steps. */

export { FirstSteps } from './FirstSteps'
export { useTourStore } from './tour/tourStore'
export { WelcomeTourHost } from './tour/WelcomeTourHost'
export { WelcomeStrip } from './WelcomeStrip'
export { prefetchWelcomeDismissal } from './welcomeDismissal'
