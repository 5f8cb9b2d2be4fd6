import { APIOverrides, type CurrentPlayer, type Verification } from '@quorvex/api'
import { goBack, PageTop } from '@quorvex/frame'
import { markChanged } from '@quorvex/frame/freshness'
import { useMe, useMyReferral } from '@quorvex/frame/player'
import { isOnboardingComplete, isUnderMinAge } from '@quorvex/frame/profileRules'
import { VOUCHED_APP_ID, VOUCHED_SANDBOX } from '@quorvex/settings'
import {
  Button,
  Card,
  ContentContainer,
  EmptyState,
  HStack,
  Icon,
  Skeleton,
  Spinner,
  spacing,
  Text,
  VStack,
} from '@quorvex/ui'
import { useQueryClient } from '@tanstack/react-query'
import { router, Stack, useIsFocused, useLocalSearchParams } from 'expo-router'
import { useEffect, useEffectEvent, useState } from 'react'
import { ScrollView, View } from 'react-native'
import { HelpCenter } from '../HelpCenter'
import { TooYoung } from '../TooYoung'
import { UnfinishedProfile } from '../UnfinishedProfile'
import { useVerificationStatus } from '../verification'
import { decisionOf, usePhotoSent } from './photoSent'
import { VouchedNative } from './VouchedNative'
import { vouchedCallbackUrl } from './vouchedPage'

const ACCOUNT = '/account'
const toAccount = () => router.dismissTo(ACCOUNT)

export function VerifyIdentityScreen() {
  return (
    <ScrollView keyboardShouldPersistTaps="handled">
      <Stack.Screen options={{ title: 'Verify identity' }} />
      <ContentContainer style={{ paddingBottom: spacing['3xl'], gap: spacing.lg }}>
        <PageTop
          title="Verify your identity"
          subtitle="Required before you can deposit or withdraw. You will need a government ID and a moment in decent light."
          home={ACCOUNT}
        />
        {VOUCHED_SANDBOX && (
          <Card tone="sunken">
            <HStack>
              <Icon name="triangle-alert" size={20} color="warning" />
              <Text style={{ flex: 1 }}>Sandbox mode — this will not verify a real identity.</Text>
            </HStack>
          </Card>
        )}
        <PhotoCheck />
        <Button title="Back to account" variant="secondary" onPress={() => goBack(ACCOUNT)} />
      </ContentContainer>
    </ScrollView>
  )
}

/** Nobody pushes that a photo has arrived, here or from another device. */
const LOOK_AGAIN_MS = 3_000

function PhotoCheck() {
  const me = useMe()
  const verification = useVerificationStatus({ refetchInterval: LOOK_AGAIN_MS })
  const { data, dataUpdatedAt } = verification
  const photo = usePhotoSent()
  const [isDone, setIsDone] = useState(false)
  // Also by what was sent before, or from elsewhere: another photo could only undo it.
  const isSent =
    isPastPhoto(data) || (data !== undefined && photo.isBeingChecked(data, dataUpdatedAt))
  if (!isDone && isSent) setIsDone(true)

  if (isUnderMinAge(me.data?.dob)) return <TooYoung />
  if (!VOUCHED_APP_ID) {
    return (
      <EmptyState
        tone="notFound"
        title="Verification isn’t configured"
        description="EXPO_PUBLIC_VOUCHED_APP_ID is not set for this build, so the identity check can’t start."
      />
    )
  }
  if (isDone) return <AwaitingResult onTryAgain={() => setIsDone(false)} />
  const reads = [me, verification]
  if (reads.some(read => read.isLoadingError)) {
    return (
      <EmptyState
        title="Couldn’t load the verification step"
        description="Check your connection and try again."
        actionLabel="Reload"
        onRetry={() => Promise.all(reads.map(read => read.refetch()))}
      />
    )
  }
  if (!me.data || verification.isPending) return <Skeleton.Box height={320} />
  if (!isOnboardingComplete(me.data)) return <UnfinishedProfile />
  // Not before: where the app has just been opened, it doesn't know its services yet.
  const callbackURL = vouchedCallbackUrl(APIOverrides.getEndpoints().AUTH_SVC_API)
  if (!callbackURL) return <Skeleton.Box height={320} />
  return (
    <View style={{ height: 560, overflow: 'hidden', borderRadius: 12 }}>
      <Photo
        me={me.data}
        callbackURL={callbackURL}
        before={decisionOf(data)}
        onDone={before => {
          photo.keep(before)
          setIsDone(true)
        }}
      />
    </View>
  )
}

type PhotoProps = {
  me: CurrentPlayer
  callbackURL: string
  before: string
  onDone: (before: string) => void
}

/** The service may hear of the photo before this page does: what stood when it opened is the old answer. */
function Photo({ before, onDone, ...props }: PhotoProps) {
  const [first] = useState(before)
  return <VouchedNative {...props} onDone={() => onDone(first)} />
}

/** Verified, or somebody looks at a photo ID: one under review for a linked bank may still be sent. */
function isPastPhoto(verification: Verification | null | undefined): boolean {
  const { state, escalate_to_document } = verification ?? {}
  return state === 'verified' || (state === 'review' && escalate_to_document === false)
}

/** The page's word proves nothing: the service says what the provider has found. */
function AwaitingResult({ onTryAgain }: { onTryAgain: () => void }) {
  const queryClient = useQueryClient()
  const { data, dataUpdatedAt } = useVerificationStatus()
  const state = data?.state ?? 'unverified'
  // The provider tells the service a little later than the player: an old refusal may still stand.
  const isNews = usePhotoSent().hasNews(data, dataUpdatedAt)

  // Whether the player leaves or the answer has come: the next page tells how it stands.
  useEffect(() => () => void markChanged(queryClient, 'identity'), [queryClient])

  const isVerified = state === 'verified'
  useWayOn(isVerified)

  if (isNews && state === 'failed') {
    return (
      <VStack>
        <EmptyState
          title="We could not verify you"
          onRetry={onTryAgain}
          description={data?.reason || 'Get in touch and we will sort it out with you.'}
        />
        <HelpCenter />
      </VStack>
    )
  }
  const isInReview = state === 'review' && (isNews || isPastPhoto(data))
  return (
    <Card>
      <VStack align="center">
        {isInReview ? <Icon name="clock" size={32} color="warning" /> : <Spinner size="large" />}
        <Text variant="h3" align="center" role="status">
          {isInReview ? "We're taking a look" : 'Checking your ID'}
        </Text>
        <Text variant="caption" color="textSecondary" align="center">
          {isInReview
            ? 'Someone will look at it shortly — you do not need to do anything.'
            : 'This usually takes a few seconds. You can close this — we will update your account either way.'}
        </Text>
      </VStack>
    </Card>
  )
}

/**
 * Whoever came to claim their reward goes on to it, and from there back to what they signed up for. A player who
 * is elsewhere by then stays there, until they come back here.
 */
function useWayOn(isVerified: boolean) {
  const isInFront = useIsFocused()
  const { claim } = useLocalSearchParams<{ claim?: string }>()
  const { refetch } = useMyReferral()
  const readReward = useEffectEvent(() => refetch())
  useEffect(() => {
    if (!isVerified || !isInFront) return
    if (!claim) return toAccount()
    let isHere = true
    // First it has to be known that there is something to claim now.
    void readReward().then(() => {
      if (isHere) router.replace('/claim-reward?spend=1')
    })
    return () => {
      isHere = false
    }
  }, [isVerified, isInFront, claim])
}
