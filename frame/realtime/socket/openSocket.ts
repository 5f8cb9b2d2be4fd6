export { plainSocket as openSocket } from './plainSocket'
