/** This device as the notification service knows it. Sign-out needs it too, so it stands low. */

export { releaseDevice } from './device'
