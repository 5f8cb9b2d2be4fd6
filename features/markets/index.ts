/** The board, which lists everything that can be traded. */

export { Board } from './screen/Board'
export { CardsInSight } from './screen/CardsInSight'
export { readBoardAhead } from './screen/readBoardAhead'
