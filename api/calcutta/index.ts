export * from './competitions'
export * from './templates'
