export { SlipBar, SlipOverlay, SlipRail, useSlipIsOpen } from './hosted'
