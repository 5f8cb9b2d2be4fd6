export {
  followLink,
  goBack,
  openApp,
  see,
  seeGone,
  seeText,
  swipe,
  switchAppAndBack,
  tap,
  tapPush,
  type,
  waitForResponses,
} from './actions'
export { device } from './device'
export {
  isFullyVisible,
  type Matcher,
  orientation,
  overflowingTexts,
  renderedText,
  screenText,
  truncatedTexts,
} from './queries'
