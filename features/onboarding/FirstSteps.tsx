/*
 * Shows signed-in players what to do first, in an order that depends on their intent, and leaves
 * out what the recorded evidence shows as done. The same evidence and the age of the account
 * decide when an effect ends the tips by itself. The player can also end them with the button
 * below the steps. Until the evidence is ready, nothing is shown or ended.
 */
import type { PlayerIntent } from '@quorvex/api'
import {
  daysSinceSignUp,
  type EvidenceKey,
  GRADUATE_AFTER_DAYS,
  useEvidence,
  useGraduate,
  useGuidanceState,
  useHasTurnedTipsOn,
} from '@quorvex/features/guidance'
import { useMe } from '@quorvex/frame/player'
import { useApi } from '@quorvex/frame/session'
import { Card, Divider, ListRow, spacing, Text, VStack } from '@quorvex/ui'
import { type Href, router } from 'expo-router'
import { Fragment, useEffect, useEffectEvent } from 'react'
import { Pressable } from 'react-native'

const HIDDEN_AFTER_DAYS = 14

type Step = { label: string; href: Href; doneWhen: EvidenceKey }

/**
 * `satisfies` checks each step but keeps the names known, so a misspelt one in `CHECKLISTS`
 * doesn't compile.
 */
const STEPS = {
  trade: {
    label: 'Take a price on any game',
    href: '/(tabs)/markets',
    doneWhen: 'order.placed',
  },
  portfolio: {
    label: 'See it in your portfolio',
    href: '/(tabs)/portfolio',
    doneWhen: 'order.filled',
  },
  contest: { label: 'Join a contest', href: '/(tabs)/contests', doneWhen: 'contest.joined' },
  follow: {
    label: 'Follow someone and see what they trade',
    href: '/activity',
    doneWhen: 'follow.any',
  },
  verify: { label: 'Verify to unlock cash', href: '/verify-identity', doneWhen: 'vouched' },
} as const satisfies Record<string, Step>

/** The steps in order, depending on what the player came for. */
const CHECKLISTS: Record<PlayerIntent, Step[]> = {
  trade: [STEPS.trade, STEPS.portfolio, STEPS.verify, STEPS.follow],
  contest: [STEPS.contest, STEPS.follow, STEPS.trade, STEPS.verify],
  social: [STEPS.follow, STEPS.trade, STEPS.portfolio, STEPS.verify],
}

/** A checklist for new players. Completed steps disappear, and once none is left, all tips are turned off. */
export function FirstSteps() {
  // `Checklist` is a component of its own so that its queries aren't used for visitors.
  const { authenticated } = useApi()
  return authenticated ? <Checklist /> : null
}

function Checklist() {
  const { data: me } = useMe()
  const { data: memory } = useGuidanceState()
  const { evidence, graduated, ready } = useEvidence()
  // The first fallback is for a missing intent, the second for a value that has no checklist.
  const checklist = CHECKLISTS[memory?.guidance.intent ?? 'trade'] ?? CHECKLISTS.trade
  // With the intent 'social' and evidence of 'follow.any' and 'order.placed', the portfolio and
  // verification steps are left, in this order.
  const steps = checklist.filter(({ doneWhen }) => !evidence[doneWhen])
  const { mutate: graduate, isPending } = useGraduate()

  const ageInDays = daysSinceSignUp(me)
  const hasTurnedTipsOn = useHasTurnedTipsOn(me && String(me.player_id))
  // Only a definite false from `hasTurnedTipsOn` counts, so an undefined answer doesn't end the
  // tips.
  const shouldEndTips =
    ready &&
    !graduated &&
    hasTurnedTipsOn === false &&
    (ageInDays > GRADUATE_AFTER_DAYS || steps.length === 0)
  // Calls the latest `graduate` without making it a dependency, so that a new function doesn't run
  // the effect again.
  const endTips = useEffectEvent(() => graduate())
  // Only once: if the request fails, it isn't repeated on every render.
  useEffect(() => {
    if (shouldEndTips) endTips()
  }, [shouldEndTips])

  if (!ready || graduated) return null
  // An age of exactly 14 still shows the card. Above that it's hidden even if the request to end
  // the tips has failed.
  if (ageInDays > HIDDEN_AFTER_DAYS || steps.length === 0) return null
  return (
    <Card title="First steps" padding="lg">
      <VStack gap="none">
        {steps.map(({ label, href }, index) => (
          <Fragment key={label}>
            {index > 0 && <Divider />}
            <ListRow
              title={label}
              chevron
              style={{ paddingHorizontal: 0 }}
              onPress={() => router.navigate(href)}
            />
          </Fragment>
        ))}
        <Pressable
          accessibilityRole="button"
          disabled={isPending}
          style={{ alignSelf: 'flex-start', paddingVertical: spacing.md }}
          onPress={() => graduate()}
        >
          <Text variant="caption" color="textSecondary">
            I know my way around
          </Text>
        </Pressable>
      </VStack>
    </Card>
  )
}
