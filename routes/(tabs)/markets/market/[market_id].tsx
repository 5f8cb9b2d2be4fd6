export { MarketScreen as default } from '@quorvex/features/markets/market/MarketScreen'
