export { socialRoutes } from './routes/socialRoutes'
export { seedPeople } from './seeds/people'
export { seedTalk } from './seeds/talk'
