export { socialRoutes } from './routes/socialRoutes'
