/** The animated marks for a wait and for its result, used by orders, identity checks and payments. */

export { fadeInContent, replaceText, slideUp } from './motion'
export { ResultMark, StageDots, WaitingMark } from './ProgressMarks'
