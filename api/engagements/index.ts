export * from './details'
export * from './engagements'
export * from './play'
