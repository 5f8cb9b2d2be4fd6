export { ParlaysScreen as default } from '@quorvex/features/trading/parlays/ParlaysScreen'
