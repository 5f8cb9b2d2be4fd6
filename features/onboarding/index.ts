/** What greets newcomers, and shows them around. */
export { readWelcomeAhead } from './dismissal'
export { FirstSteps } from './FirstSteps'
export { useTourStore } from './tour/tourStore'
export { WelcomeTourHost } from './tour/WelcomeTourHost'
export { WelcomeStrip } from './WelcomeStrip'
