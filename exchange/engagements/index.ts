/** Contests that players enter against each other: their labels, queries and writes. */

export { type CodeCheck, useCodeCheck } from './codes'
export {
  useIsEntryPending,
  useJoinEngagement,
  useLeaveEngagement,
  useResolveCode,
  useRespondToInvite,
} from './joining'
export {
  competitionLabel,
  defaultJoinOptions,
  engagementSubtitle,
  isFull,
  PRIVACY_TYPES,
  primaryActionLabel,
  typeIdentity,
  typeLabel,
} from './kinds'
export {
  engagementIdOf,
  formatCount,
  formatScore,
  money,
  statusLabel,
  statusTone,
} from './labels'
export {
  useActivateEngagement,
  useAddContracts,
  useCalcuttaAuctionControl,
  useCloseSquaresAuction,
  useCreateEngagement,
  useGradeEngagement,
  useInviteToEngagement,
  useUpdateEngagement,
} from './organising'
export {
  useEnterBracket,
  useRenameBracketEntry,
  useSaveBracketPicks,
  useWithdrawBracketEntry,
} from './playing/bracket'
export { usePlaceCalcuttaBid } from './playing/calcutta'
export {
  useCreateContestParlay,
  useCreatePick,
  useCreateWager,
  useRemovePick,
} from './playing/competition'
export { useFlashStake } from './playing/flash'
export { useAnswerQuestion, useHasSeenQuestion, useServeQuestion } from './playing/poll'
export {
  useAcceptSquaresOffer,
  useBuySquares,
  useCancelSquaresOffer,
  usePlaceSquaresBids,
  usePostSquaresOffer,
  useWithdrawSquaresBid,
} from './playing/squares'
export {
  resolvePrivacy,
  useContestPrivacy,
  useSetContestPrivacy,
} from './privacy'
export {
  engagementKeys,
  useDiscoverEngagements,
  useEngagement,
  useEngagementInvites,
  useEngagementLeaderboard,
  useEngagementsOnGame,
  useFieldPicks,
  useFlashQuote,
  useIsAdmin,
  useMyEngagements,
  useMyPicks,
} from './queries'
