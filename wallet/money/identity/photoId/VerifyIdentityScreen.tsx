/*
 * Takes the player through the photo ID check and waits for its outcome. PhotoCheck picks what to
 * show from the player's data, the service's record and the local isDone flag: a refusal for age,
 * a setup notice, the provider's frame or the wait for the result. When the frame reports its end,
 * isDone switches to AwaitingResult, which polls the service, because that report carries no
 * verdict. A verified result refreshes the identity data and leads back to the account page, while
 * a retry clears isDone and brings the frame back.
 */
import { APIOverrides } from '@quorvex/api'
import { goBack, replaceFinishedPage } from '@quorvex/frame'
import { invalidateAfterWrite } from '@quorvex/frame/freshness'
import { useMe } from '@quorvex/frame/player'
import { isUnderMinAge } from '@quorvex/frame/profileRules'
import { Announced } from '@quorvex/platform/Announced'
import { VOUCHED_APP_ID, VOUCHED_SANDBOX } from '@quorvex/settings'
import {
  Button,
  Card,
  ContentContainer,
  EmptyState,
  HStack,
  Icon,
  PageHeader,
  Skeleton,
  Spinner,
  spacing,
  Text,
  useNativeOverlayCount,
  VStack,
} from '@quorvex/ui'
import { useQueryClient } from '@tanstack/react-query'
import { useIsFocused } from 'expo-router'
import { useEffect, useState } from 'react'
import { ScrollView, View } from 'react-native'
import { TooYoung } from '../TooYoung'
import { useVerificationStatus } from '../verification'
import { VouchedNative } from './VouchedNative'
import { vouchedCallbackUrl } from './vouchedPage'

/**
 * Both ways out lead here: the header and the bottom button go back with it, while the under-age
 * notice and the waiting step replace this page.
 */
const ACCOUNT = '/account'
const toAccount = () => replaceFinishedPage(ACCOUNT)

/**
 * The header and the bottom button stay outside PhotoCheck, so the player can leave in every state
 * of the check, even while it loads or has failed.
 */
export function VerifyIdentityScreen() {
  return (
    <ScrollView keyboardShouldPersistTaps="handled">
      <ContentContainer style={{ paddingBottom: spacing['3xl'], gap: spacing.lg }}>
        <PageHeader
          title="Verify your identity"
          subtitle="Required before you can deposit or withdraw. You will need a government ID and a moment in decent light."
          onBack={() => goBack(ACCOUNT)}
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

/**
 * The order of the branches matters. Age comes first, so a player who is too young never reaches
 * the camera, whatever the service's record says. A finished check comes before loading errors, so
 * a failed read doesn't take the player out of the wait for the result.
 */
function PhotoCheck() {
  const me = useMe()
  const verification = useVerificationStatus()
  const [isDone, setIsDone] = useState(false)

  if (isUnderMinAge(me.data?.dob)) return <TooYoung onBack={toAccount} />
  if (!VOUCHED_APP_ID) {
    return (
      <EmptyState
        tone="notFound"
        title="Verification isn’t configured"
        description="EXPO_PUBLIC_VOUCHED_APP_ID is not set for this build, so the identity check can’t start."
      />
    )
  }
  // The check may have ended while this page was closed.
  if (isDone || verification.data?.state === 'verified') {
    return <AwaitingResult onTryAgain={() => setIsDone(false)} />
  }
  // Only a failed first load counts here. A later refetch that fails keeps the old data, so it
  // doesn't close a check in progress.
  const queries = [me, verification]
  if (queries.some(read => read.isLoadingError)) {
    return (
      <EmptyState
        title="Couldn’t load the verification step"
        description="Check your connection and try again."
        actionLabel="Reload"
        onRetry={() => Promise.all(queries.map(read => read.refetch()))}
      />
    )
  }
  // Wait for the player's data: right after the app has started, the service's URL isn't known yet.
  const callbackURL = me.data && vouchedCallbackUrl(APIOverrides.getEndpoints().AUTH_SVC_API)
  // VouchedNative builds its page once from these values and ignores later changes, so they must
  // be complete before it is mounted.
  if (!me.data || !callbackURL || verification.isPending) return <Skeleton.Box height={320} />
  // The frame inside stretches with flex: 1 and a scroll view gives it no height to fill, so the
  // height is fixed here.
  return (
    <View style={{ height: 560, overflow: 'hidden', borderRadius: 12 }}>
      <VouchedNative me={me.data} callbackURL={callbackURL} onDone={() => setIsDone(true)} />
    </View>
  )
}

const POLL_INTERVAL_MS = 3_000
/** Before that, a refusal may still be the result of an earlier check. */
const MAX_CHECK_MS = 15_000

/**
 * Polls the service for the result of the check. The provider's page only reports that the check has ended,
 * not how.
 */
function AwaitingResult({ onTryAgain }: { onTryAgain: () => void }) {
  // Polling lasts as long as this component is mounted. At one request every 3 s, about five are
  // made before a refusal is believed after 15 s.
  const queryClient = useQueryClient()
  const { data } = useVerificationStatus({ refetchInterval: POLL_INTERVAL_MS })
  const isVerified = data?.state === 'verified'
  // Don't take the player away from another page or out of a sheet. Wait until they return to this page.
  const isCovered = useNativeOverlayCount() > 0
  // The hook stands first because && would skip it if isCovered were tested before it, and hooks
  // must run on every render.
  const isInFront = useIsFocused() && !isCovered
  // If the result arrives while the page is covered, nothing happens yet. The effect runs again
  // once isInFront turns true.
  useEffect(() => {
    if (!isVerified || !isInFront) return
    void invalidateAfterWrite(queryClient, 'identity')
    toAccount()
  }, [isVerified, isInFront, queryClient])

  // It never needs a reset: “Try again” unmounts this component, so the next check starts with a
  // new 15 s wait.
  const [isResultFinal, setIsResultFinal] = useState(false)
  useEffect(() => {
    const timer = setTimeout(() => setIsResultFinal(true), MAX_CHECK_MS)
    return () => clearTimeout(timer)
  }, [])
  if (isResultFinal && data?.state === 'failed') {
    return (
      <EmptyState
        tone="error"
        title="We could not verify your ID"
        description={data.reason || 'Get in touch and we will sort it out with you.'}
        actionLabel="Try again"
        onAction={onTryAgain}
      />
    )
  }
  // Without an action the component stays mounted and goes on polling, so a later approval still
  // leads to the account page.
  if (isResultFinal && data?.state === 'review') {
    return (
      <EmptyState
        icon="clock"
        title="We're taking a look"
        description="Someone will look at your ID shortly — you do not need to do anything."
      />
    )
  }
  // This also covers a refusal within the first 15 s, a record without a decision and an approval
  // that waits for the page to come to the front.
  return (
    <Card>
      <VStack align="center">
        <Spinner size="large" />
        <Announced>
          <Text variant="h3" align="center">
            Checking your ID
          </Text>
        </Announced>
        <Text variant="caption" color="textSecondary" align="center">
          This usually takes a few seconds. You can close this — we will update your account either
          way.
        </Text>
        <Button title="Back to account" variant="secondary" onPress={toAccount} />
      </VStack>
    </Card>
  )
}
