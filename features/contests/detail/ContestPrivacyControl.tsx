/*
 * Shows whether the player is named or anonymous in one contest, and saves a different choice. The
 * saved rules come from a query and are resolved to one answer for this contest. A choice held by
 * the mutation takes precedence over that answer, so the chips and the caption follow a press
 * without waiting for the rules to be fetched again. Nothing shows until the rules have loaded,
 * and a failed first load offers a retry.
 */
import type { EngagementType } from '@quorvex/api'
import {
  resolvePrivacy,
  useContestPrivacy,
  useSetContestPrivacy,
} from '@quorvex/exchange/engagements'
import { Button, Chip, HStack, Text, VStack } from '@quorvex/ui'

type ContestPrivacyControlProps = {
  engagement_key: string
  engagement_type: EngagementType
  engagement_id: string
}

/** Lets the player choose whether other entrants see their name in this contest. */
export function ContestPrivacyControl(contest: ContestPrivacyControlProps) {
  const { engagement_key, engagement_type, engagement_id } = contest
  const rules = useContestPrivacy(engagement_type)
  const { mutate, chosen } = useSetContestPrivacy(engagement_type, engagement_key)
  if (rules.isPending) return null
  if (rules.isLoadingError) {
    return (
      <HStack gap="sm">
        <Text color="textSecondary" style={{ flex: 1 }}>
          Couldn't load whether others see your name here
        </Text>
        <Button title="Try again" variant="outline" onPress={() => void rules.refetch()} />
      </HStack>
    )
  }

  // A choice without `anonymous` is a request to drop the contest's own rule. It differs from
  // `anonymous: false`, which means "Named".
  const isClearing = chosen !== undefined && chosen.anonymous === undefined
  // While clearing, the contest's id is left out, so the answer is the one that applies without a
  // rule for this contest.
  const savedRule = resolvePrivacy(
    rules.data,
    engagement_type,
    isClearing ? undefined : engagement_id,
  )
  // `??` and not `||`, because a chosen `false` must win over a saved `true`.
  const anonymous = chosen?.anonymous ?? savedRule.anonymous
  const isContestRule = chosen ? !isClearing : savedRule.source === 'contest'
  // Sent alone, this clears the contest's rule. With `anonymous` added, it sets one.
  const own = { engagement_type, engagement_key }
  const choose = (hidden: boolean) => mutate({ ...own, anonymous: hidden })
  return (
    <VStack gap="sm">
      <Text variant="label" color="textSecondary">
        IN THIS CONTEST
      </Text>
      <HStack gap="sm" style={{ flexWrap: 'wrap' }}>
        <Chip
          label="Named"
          selected={!anonymous}
          onPress={() => choose(false)}
          testID="contest-privacy-named"
        />
        <Chip
          label="Anonymous"
          selected={anonymous}
          onPress={() => choose(true)}
          testID="contest-privacy-anon"
        />
        {(isContestRule || isClearing) && (
          <Button
            title="Use my default"
            size="sm"
            variant="ghost"
            loading={isClearing}
            onPress={() => mutate(own)}
            testID="contest-privacy-clear"
          />
        )}
      </HStack>
      <Text variant="caption" color="textSecondary">
        {CAPTIONS[isContestRule ? 'own' : 'default'][anonymous ? 'hidden' : 'named']}
      </Text>
    </VStack>
  )
}

const CAPTIONS = {
  own: {
    hidden: 'Hidden here only. Other entrants see “Anonymous”.',
    named: 'Named here only, whatever your default says.',
  },
  default: {
    hidden: 'Following your default: hidden from other entrants.',
    named: 'Following your default: other entrants see your name.',
  },
}
