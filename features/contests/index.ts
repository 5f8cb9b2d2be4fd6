/** Social contests: finding, joining, playing and running them. */

export { kindOf } from './play/kinds'
