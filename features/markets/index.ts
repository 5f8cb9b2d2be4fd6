/** The board, which lists everything that can be traded. */

export { Board } from './screen/Board'
export { prefetchBoard } from './screen/prefetchBoard'
export { VisibleCards } from './screen/VisibleCards'
