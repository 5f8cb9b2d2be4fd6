export * from './boardsV2'
export * from './ordersV2'
export * from './portfolioV2'
