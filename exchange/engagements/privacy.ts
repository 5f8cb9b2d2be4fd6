import {
  clearEngagementPrivacy,
  type EngagementType,
  getEngagementPrivacy,
  type Id,
  type PrivacyRule,
  setEngagementPrivacy,
} from '@quorvex/api'
import { useAccountQuery } from '@quorvex/frame/player'
import { useWrite, useWriteKey } from '@quorvex/frame/writes'
import { engagementKeys } from './queries'

/** Whether the player is hidden, and what decided it. */
type ResolvedPrivacy = { anonymous: boolean; source: 'contest' | 'type' | 'default' }

export function useContestPrivacy(type?: EngagementType) {
  return useAccountQuery({
    queryKey: engagementKeys.privacy(type),
    queryFn: () => getEngagementPrivacy(type),
    select: answer => answer.rules ?? [],
    staleTime: 60_000,
    meta: { silent: true },
  })
}

/** The contest's own rule, else the one for its type; without either players are named. */
export function resolvePrivacy(
  rules: PrivacyRule[] = [],
  type: EngagementType,
  engagementId?: Id,
): ResolvedPrivacy {
  const ofType = rules.filter(rule => rule.engagement_type === type)
  const ofContest = ofType.find(
    rule =>
      engagementId !== undefined &&
      isSet(rule) &&
      String(rule.engagement_id) === String(engagementId),
  )
  if (ofContest) return { anonymous: ofContest.anonymous ?? false, source: 'contest' }
  const general = ofType.find(rule => !isSet(rule))
  if (general) return { anonymous: general.anonymous ?? false, source: 'type' }
  return { anonymous: false, source: 'default' }
}

function isSet({ engagement_id }: PrivacyRule): boolean {
  return engagement_id !== undefined && engagement_id !== null
}

type ContestRule = { engagement_type: EngagementType; engagement_key: string }

/** For one contest, or without its key for all of the type. */
type PrivacyChoice =
  | (Partial<ContestRule> & { engagement_type: EngagementType; anonymous: boolean })
  /** The player's general choice holds in the contest again. */
  | (ContestRule & { anonymous?: undefined })

/** Setting and clearing are one write, so that whichever was pressed last stands. */
export function useSetContestPrivacy(type: EngagementType, contestKey = 'all') {
  return useWrite({
    mutationKey: useWriteKey([...engagementKeys.privacy(type), contestKey]),
    mutationFn: (choice: PrivacyChoice) =>
      choice.anonymous === undefined
        ? clearEngagementPrivacy(choice)
        : setEngagementPrivacy(choice),
    itemOf: ({ engagement_type, engagement_key = engagement_type }) => engagement_key,
    meta: {
      changes: 'anonymity',
      errorTitle: (_failure, { anonymous }: PrivacyChoice) =>
        anonymous === undefined ? "Couldn't clear that" : "Couldn't change that",
    },
  })
}
