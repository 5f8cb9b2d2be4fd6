export { ContestDetail as default } from '@quorvex/features/markets/game/ContestDetail'
