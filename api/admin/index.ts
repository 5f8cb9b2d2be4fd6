export * from './actions'
export * from './client'
export * from './registries'
export * from './resources'
