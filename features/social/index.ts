export { ChallengeIntentBar, ChatProvider, PendingChallengeBar } from './hosted'
