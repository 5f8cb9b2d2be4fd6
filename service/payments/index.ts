export { providerRoutes } from './providers/routes'
export { paymentsRoutes } from './routes/paymentsRoutes'
