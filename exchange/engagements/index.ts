/** Social contests as every screen knows them: their words, their reads and their writes. */

export { type CodeCheck, useCodeCheck } from './codes'
export { CONTEST_DEEDS } from './deeds'
export {
  useJoinEngagement,
  useLeaveEngagement,
  useResolveCode,
  useRespondToInvite,
} from './joining'
export {
  competitionLabel,
  defaultJoinOptions,
  engagementSubtitle,
  labelOnGame,
  PRIVACY_TYPES,
  primaryActionLabel,
  typeIdentity,
  typeLabel,
} from './kinds'
export {
  closingOf,
  counted,
  engagementIdOf,
  isFull,
  money,
  scoreText,
  statusLabel,
  statusTone,
  takesEntries,
} from './labels'
export {
  hasOpened,
  useActivateEngagement,
  useAddContracts,
  useCloseCalcuttaAuction,
  useCloseSquaresAuction,
  useCreateEngagement,
  useGradeEngagement,
  useInviteToEngagement,
  useStartCalcuttaAuction,
  useUpdateEngagement,
} from './organising'
export {
  type BracketPicks,
  useAcceptSquaresOffer,
  useAnswerQuestion,
  useBuySquares,
  useCancelSquaresOffer,
  useCreateContestParlay,
  useCreatePick,
  useEnterBracket,
  useFlashStake,
  usePicksUnderWay,
  usePlaceCalcuttaBid,
  usePlaceSquaresBids,
  usePostSquaresOffer,
  useRemovePick,
  useRenameBracketEntry,
  useSaveBracketPicks,
  useServeQuestion,
  useWithdrawBracketEntry,
  useWithdrawSquaresBid,
} from './playing'
export {
  resolvePrivacy,
  useClearContestPrivacy,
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
export { useContestNews } from './useContestNews'
