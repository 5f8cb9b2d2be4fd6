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

/** Whether the player's name is hidden, and which rule decided that. */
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

/** Applies the contest's rule or, if there is none, the one for its type. By default, names are shown. */
export function resolvePrivacy(
  rules: PrivacyRule[] = [],
  type: EngagementType,
  engagementId?: Id,
): ResolvedPrivacy {
  const rulesOfType = rules.filter(rule => rule.engagement_type === type)
  const ruleOfContest = rulesOfType.find(
    rule =>
      engagementId !== undefined &&
      isForContest(rule) &&
      String(rule.engagement_id) === String(engagementId),
  )
  if (ruleOfContest) return { anonymous: ruleOfContest.anonymous ?? false, source: 'contest' }
  const ruleForType = rulesOfType.find(rule => !isForContest(rule))
  if (ruleForType) return { anonymous: ruleForType.anonymous ?? false, source: 'type' }
  return { anonymous: false, source: 'default' }
}

function isForContest({ engagement_id }: PrivacyRule): boolean {
  return engagement_id !== undefined && engagement_id !== null
}

type ContestRule = { engagement_type: EngagementType; engagement_key: string }

/** Applies to one contest or, without a key, to all contests of the type. */
type PrivacyChoice =
  | (Partial<ContestRule> & { engagement_type: EngagementType; anonymous: boolean })
  /** Removes the rule for one contest, so that the one for its type applies again. */
  | (ContestRule & { anonymous?: undefined })

/** Sets or removes a rule. One hook does both, so that presses are sent in order and the last one wins. */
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
