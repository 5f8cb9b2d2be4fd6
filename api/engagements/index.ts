export * from './details'
export * from './engagements'
