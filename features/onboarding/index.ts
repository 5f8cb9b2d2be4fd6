export { useAvailability } from './availability'
export { WelcomeTourHost } from './hosted'
