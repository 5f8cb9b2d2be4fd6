import {
  clearEngagementPrivacy,
  type EngagementType,
  getEngagementPrivacy,
  type Id,
  type PrivacyRule,
  setEngagementPrivacy,
} from '@quorvex/api'
import { useAccountQuery } from '@quorvex/frame/player'
import { useChoice } from '@quorvex/frame/writes'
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

type Contest = { engagement_key: string; engagement_id: Id }

/** For one contest, or for all of the type. Without a choice, that for the type holds in the contest again. */
type PrivacyChoice = { engagement_type: EngagementType } & (
  | { contest?: Contest; anonymous: boolean }
  | { contest: Contest; anonymous?: undefined }
)

export function useSetContestPrivacy() {
  return useChoosePrivacy("Couldn't change that")
}

/** Lets the player's general choice hold in a contest again. */
export function useClearContestPrivacy() {
  return useChoosePrivacy("Couldn't clear that")
}

/** Both take their turn in one row: a choice that is cleared at once ends cleared. */
function useChoosePrivacy(errorTitle: string) {
  return useChoice({
    queryKey: ['engagements', 'privacy'],
    read: () => getEngagementPrivacy(),
    send: sendPrivacy,
    apply: withRule,
    itemOf: ({ engagement_type, contest }) => [engagement_type, contest?.engagement_key],
    changes: 'contest',
    meta: { errorTitle },
  })
}

function sendPrivacy(choice: PrivacyChoice) {
  const { engagement_type, contest } = choice
  if (choice.anonymous === undefined) {
    const { engagement_key } = choice.contest
    return clearEngagementPrivacy({ engagement_type, engagement_key })
  }
  const { engagement_key } = contest ?? {}
  return setEngagementPrivacy({ engagement_type, anonymous: choice.anonymous, engagement_key })
}

function withRule(
  { rules = [] }: { rules?: PrivacyRule[] },
  { engagement_type, contest, anonymous }: PrivacyChoice,
) {
  const { engagement_id } = contest ?? {}
  const isIt = (rule: PrivacyRule) =>
    rule.engagement_type === engagement_type &&
    String(rule.engagement_id ?? '') === String(engagement_id ?? '')
  if (anonymous === undefined) return { rules: rules.filter(rule => !isIt(rule)) }
  if (!rules.some(isIt)) return { rules: [...rules, { engagement_type, engagement_id, anonymous }] }
  return { rules: rules.map(rule => (isIt(rule) ? { ...rule, anonymous } : rule)) }
}
