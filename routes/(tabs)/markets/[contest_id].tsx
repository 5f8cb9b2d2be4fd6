export { GameDetail as default } from '@quorvex/features/markets/game/GameDetail'
