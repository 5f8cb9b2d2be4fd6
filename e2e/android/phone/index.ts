export { device } from './device'
export { cutWords, look, orientation, words } from './eyes'
export { goBack, lookAway, openApp, see, swipe, tap, type } from './hands'
