export { Hub, openSocket } from './socket'
