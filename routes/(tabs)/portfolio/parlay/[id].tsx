export { ParlayActivityScreen as default } from '@quorvex/features/trading/parlays/ParlayActivityScreen'
