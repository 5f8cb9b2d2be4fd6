/*
 * Shows where the player's referral reward stands and lets them claim it. `Reward` loads the
 * referral and returns one view for its state, testing the states in a fixed order: loading,
 * failed, no referral, already granted, claimable, waiting for verification, and finally
 * everything else. A successful claim stores its amount locally, which moves the view from
 * `Claimable` to `Granted` at once. `StatusCard` is the shared layout of the two states in which
 * the player still has something to do.
 */
import type { MyReferral } from '@quorvex/api'
import { goBack, replaceFinishedPage, SubpageHeader } from '@quorvex/frame'
import { useClaimReferralReward, useMyReferral } from '@quorvex/frame/player'
import { Announced } from '@quorvex/platform/Announced'
import {
  Button,
  Card,
  type ColorRole,
  ContentContainer,
  EmptyState,
  formatMoney,
  Icon,
  type IconName,
  Skeleton,
  spacing,
  successFeedback,
  Text,
} from '@quorvex/ui'
import { router } from 'expo-router'
import { type ReactNode, useState } from 'react'
import { ScrollView } from 'react-native'
import { RequireAuth } from './RequireAuth'

/**
 * The destination for every way out of this screen except the wallet button.
 */
const MARKETS = '/(tabs)/markets'

/**
 * The amount offered and the amount granted both go through this, so they are written in the same
 * currency format.
 */
const formatPromo = (amount: number) => formatMoney(amount, { currency: 'P' })

/** Shows the reward for signing up with a friend's code, and lets the player claim it. */
export function ClaimRewardScreen() {
  return (
    <RequireAuth>
      <ScrollView>
        <ContentContainer style={{ paddingBottom: spacing['3xl'] }}>
          <SubpageHeader title="Your reward" home={MARKETS} />
          <Reward />
        </ContentContainer>
      </ScrollView>
    </RequireAuth>
  )
}

/**
 * The order of the returns matters, because each one relies on the earlier ones having ruled out
 * their case. `referral.data` can be read freely below the third check.
 */
function Reward() {
  const referral = useMyReferral()
  const claim = useClaimReferralReward()
  // The amount claimed during this visit. Undefined means that nothing was claimed yet, whereas 0
  // is a real result.
  const [claimed, setClaimed] = useState<number>()

  if (referral.isPending) return <Skeleton.Box height={220} />
  // True only if the first load failed. A failed refresh keeps the referral that was loaded
  // before.
  if (referral.isLoadingError) {
    return <EmptyState title="Couldn't load your reward" onRetry={referral.refetch} />
  }
  // Loading and failure are ruled out here, so missing data means that the account has no
  // referral.
  if (!referral.data) {
    return (
      <EmptyState
        tone="notFound"
        title="No referral on this account"
        description="You did not sign up with a code, so there is nothing to claim."
        actionLabel="Back"
        onAction={() => goBack(MARKETS)}
      />
    )
  }

  const { reward, claimable, code_request_id, status } = referral.data
  // The amount just claimed wins over the loaded one, which may still be from before the claim. If
  // nothing was claimed here, a reward without a value counts as 0, and no reward at all gives
  // undefined. `??` matters: with `||`, a claimed amount of 0 would be passed over.
  const value = claimed ?? (reward ? (reward.value ?? 0) : undefined)
  // Compared with undefined rather than tested for truth, so a reward of 0 still counts as granted
  // and doesn't fall through to the claim button.
  if (value !== undefined) return <Granted value={value} />
  if (claimable) {
    return (
      <Claimable
        referral={referral.data}
        isClaiming={claim.isPending}
        onClaim={() =>
          claim.mutate(String(code_request_id), {
            // A response without a reward option still ends the claim: the amount becomes 0, and
            // `Granted` is shown. The feedback isn't awaited, so it can't delay that.
            onSuccess: ({ reward_option }) => {
              void successFeedback()
              setClaimed(reward_option?.reward_value ?? 0)
            },
          })
        }
      />
    )
  }
  // Reached only if the referral isn't claimable, so a requested referral that can be claimed
  // shows the claim button instead.
  if (status === 'requested') {
    return (
      <StatusCard
        icon="clock"
        color="warning"
        title="Verify to unlock your reward"
        text="Your code is held until your account is verified. Linking a bank account does it in about a minute, and the reward is waiting on the other side."
      >
        <Button fullWidth title="Set up my wallet" onPress={() => router.replace('/wallet')} />
      </StatusCard>
    )
  }
  // Any other status ends up here. A new status that needs its own view must be handled above.
  return (
    <EmptyState
      tone="notFound"
      title="Already claimed"
      description="This code has been redeemed. Any promo bucks from it are already on your balance."
      actionLabel="Back"
      onAction={() => goBack(MARKETS)}
    />
  )
}

/**
 * Shown both right after a claim and on later visits, when the amount comes from the loaded
 * reward.
 */
function Granted({ value }: { value: number }) {
  return (
    <Card gap="md" align="center" padding="xl">
      <Icon name="circle-check" size={32} color="positive" />
      <Announced style={{ gap: spacing.md, alignItems: 'center' }}>
        <Text variant="label" color="textSecondary">
          YOUR REWARD
        </Text>
        <Text variant="numLg" numeric color="primary">
          {formatPromo(value)}
        </Text>
        <Text color="textSecondary" align="center">
          Promo bucks, yours to trade with now. They cannot be withdrawn, and they are used up as
          your orders fill.
        </Text>
      </Announced>
      <Button fullWidth title="Start trading" onPress={() => replaceFinishedPage(MARKETS)} />
    </Card>
  )
}

type ClaimableProps = { referral: MyReferral; isClaiming: boolean; onClaim: () => void }

function Claimable({ referral, isClaiming, onClaim }: ClaimableProps) {
  const { referrer_username, promo_amount, promo_type } = referral
  // A missing amount counts as 0 and hides the line with the worth. The comparison with 0 below
  // yields a boolean. Using the number itself as the condition would make React render the 0.
  const worth = promo_amount ?? 0
  // A sweepstakes entry has no fixed value to show.
  const hasFixedValue = worth !== 0 && promo_type && !String(promo_type).includes('sweepstakes')
  return (
    <StatusCard
      icon="hand-coins"
      color="primary"
      title="Your reward is ready"
      text={
        referrer_username
          ? `${referrer_username} sent you this code. Claim it to add promo bucks to your balance.`
          : 'Claim your code to add promo bucks to your balance.'
      }
    >
      {hasFixedValue && <Text variant="bodyMedium">{`Worth ${formatPromo(worth)}`}</Text>}
      <Button
        fullWidth
        title={isClaiming ? 'Opening…' : 'Claim my reward'}
        loading={isClaiming}
        onPress={onClaim}
      />
    </StatusCard>
  )
}

type StatusCardProps = {
  icon: IconName
  color: ColorRole
  title: string
  text: string
  /**
   * Usually the action that leads out of this state, placed below the text.
   */
  children: ReactNode
}

function StatusCard({ icon, color, title, text, children }: StatusCardProps) {
  return (
    <Card gap="md" align="center" padding="xl">
      <Icon name={icon} size={32} color={color} />
      <Text variant="h2" role="heading" aria-level={2} align="center">
        {title}
      </Text>
      <Text color="textSecondary" align="center">
        {text}
      </Text>
      {children}
    </Card>
  )
}
