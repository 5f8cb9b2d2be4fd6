export { eventsRoutes } from './routes'
