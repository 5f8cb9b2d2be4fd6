export { RequireAuth } from './RequireAuth'
