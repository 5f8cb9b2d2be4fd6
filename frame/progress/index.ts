/** The marks of a wait and of its result, as orders, checks and payments show them. */

export { arriving, sliding, speaking } from './motion'
export { ResultMark, StageDots, WaitingMark } from './ProgressMarks'
