export { device } from './device'
export {
  cutWords,
  drawnWords,
  isWhole,
  orientation,
  spilledWords,
  type Wanted,
  words,
} from './eyes'
export {
  followLink,
  goBack,
  hearAll,
  lookAway,
  openApp,
  read,
  see,
  seeGone,
  swipe,
  tap,
  tapPush,
  type,
} from './hands'
