export { H2HCard } from './H2HCard'
export { ChallengeIntentBar, ChatProvider, PendingChallengeBar } from './hosted'
