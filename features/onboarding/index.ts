export { WelcomeTourHost } from './hosted'
