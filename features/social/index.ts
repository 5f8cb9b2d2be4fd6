/** Players among themselves: who follows whom, what they say, dare and share, and their groups. */

export { ChallengeIntentBar } from './challenges/bars/ChallengeIntentBar'
export { PendingChallengeBar } from './challenges/bars/PendingChallengeBar'
export { useChallengeRows } from './challenges/cards/useChallengeRows'
export { ChallengeTargetSheet } from './challenges/target/ChallengeTargetSheet'
export { useAttachEngagement, useGroupEngagements, useMyGroups } from './groups/queries'
export { useShareWithGroup, useSharingGroups } from './groups/sharing'
export { NetworkStrip } from './people/NetworkStrip'
export { useNetworkSummary } from './people/queries'
export { OrderSharing } from './sharing/OrderSharing'
export { SharePanel } from './sharing/SharePanel'
export { ChatProvider } from './talk/ChatProvider'
export { ThreadPreview } from './talk/ThreadPreview'
