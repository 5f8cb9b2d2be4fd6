export { MarketsScreen as default } from '@quorvex/features/markets/screen/MarketsScreen'
