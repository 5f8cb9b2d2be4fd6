export { device } from './device'
export { cutWords, drawnWords, look, orientation, words } from './eyes'
export {
  followLink,
  goBack,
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
