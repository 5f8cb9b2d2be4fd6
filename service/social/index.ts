export { socialRoutes } from './routes/socialRoutes'
export { seedPeople } from './seeds/people'
export { seedSocial } from './seeds/seedSocial'
