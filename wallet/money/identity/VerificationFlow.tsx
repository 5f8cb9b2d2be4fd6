import type { PaymentAccount, PlayerAddress } from '@quorvex/api'
import { useInnerPage } from '@quorvex/frame'
import { useWalletAccounts } from '@quorvex/frame/player'
import { EmptyState, Spinner, VStack } from '@quorvex/ui'
import { useWallet } from '@quorvex/wallet/core'
import { router } from 'expo-router'
import { useEffect, useEffectEvent, useState } from 'react'
import { StepHeading } from '../StepHeading'
import { AddressStep } from './address/AddressStep'
import { useBillingAddress } from './address/addresses'
import { BankLinkStep } from './bankLink/BankLinkStep'
import { linkedBankOf, placeholderOf } from './bankLink/linkedBank'
import { CheckFailed, InReview, Refused, StillConfirming, Verified } from './Outcomes'
import { VerificationIntro } from './VerificationIntro'
import { useResolveBankLink, useVerificationStatus } from './verification'

type VerificationFlowProps = { onVerified?: () => void; onCancel?: () => void }

/** Verifies the player's identity through the bank account that they link. */
export function VerificationFlow({ onVerified, onCancel }: VerificationFlowProps) {
  const { refreshAll } = useWallet()
  const verification = useVerificationStatus()
  const accounts = useWalletAccounts()
  const billing = useBillingAddress()
  const { polling, resolve, ...resolution } = useResolveBankLink()

  const [stage, setStage] = useState<'intro' | 'address' | 'bank'>('intro')
  const backToIntro = () => setStage('intro')
  /**
   * The placeholder account with which the link was started. The service turns it into the linked bank, maybe
   * before this page has received the result.
   */
  const [startedPlaceholder, setStartedPlaceholder] = useState<PaymentAccount>()
  const [savedAddress, setSavedAddress] = useState<PlayerAddress>()
  const address = savedAddress ?? billing.address
  // "Back" leads to the bank step if the player was changing the address, and otherwise to the intro.
  const isChanging = stage === 'address' && address !== undefined
  useInnerPage(isChanging ? 2 : stage !== 'intro', () => setStage(isChanging ? 'bank' : 'intro'))
  const linkedBank = linkedBankOf(accounts.data)
  const placeholder = placeholderOf(accounts.data)
  const { state = 'unverified', reason, escalate_to_document } = verification.data ?? {}

  // The player may have completed the link while this page was closed.
  const resolveOnOpen = useEffectEvent(() => {
    if (resolution.isIdle) resolve()
  })
  const awaitsDecision = verification.isSuccess && state === 'unverified' && Boolean(linkedBank)
  useEffect(() => {
    if (awaitsDecision) resolveOnOpen()
  }, [awaitsDecision])

  const refetchAccounts = useEffectEvent(() => void accounts.refetch())
  const isPlaceholderMissing = accounts.isSuccess && !placeholder
  useEffect(() => {
    if (isPlaceholderMissing) refetchAccounts()
  }, [isPlaceholderMissing])

  const leave = () => onCancel?.()
  const verifyByPhoto = () => router.replace('/verify-identity')
  const linkBank = () => {
    setStartedPlaceholder(placeholder)
    setStage(address ? 'bank' : 'address')
  }

  const queries = [verification, accounts, billing]
  if (queries.some(read => read.isLoadingError)) {
    return (
      <EmptyState
        title="Could not check your verification status"
        onRetry={() => Promise.all(queries.map(read => read.refetch()))}
      />
    )
  }
  if (queries.some(read => read.isPending)) return <Spinner size="large" style={{ flex: 1 }} />

  if (stage === 'address' || (stage === 'bank' && !address)) {
    return (
      <AddressStep
        onSaved={saved => {
          setSavedAddress(saved)
          setStage('bank')
        }}
        onBack={backToIntro}
      />
    )
  }
  const linkPlaceholder = startedPlaceholder ?? placeholder
  if (stage === 'bank' && address && linkPlaceholder) {
    return (
      <BankLinkStep
        placeholderAccount={linkPlaceholder}
        address={address}
        onLinked={() => {
          setStage('intro')
          resolve()
          void refreshAll()
        }}
        onBack={backToIntro}
        onChangeAddress={() => setStage('address')}
      />
    )
  }
  if (stage === 'bank' && accounts.isFetching) {
    return <Waiting title="Getting your bank-linking service ready…" />
  }

  if (polling) {
    return <Waiting title="Checking with your bank" text="This usually takes a few seconds." />
  }
  if (state === 'verified') {
    return <Verified bank={linkedBank?.account_label} onLeave={onVerified ?? leave} />
  }
  if (state === 'review') {
    return <InReview onLeave={leave} onVerifyByPhoto={linkedBank && verifyByPhoto} />
  }
  if (state === 'failed') {
    return <Refused reason={reason} onLeave={leave} onTryAgain={verifyByPhoto} />
  }
  // The bank is linked, but the request to check it has failed.
  if (resolution.isError)
    return <CheckFailed onTryAgain={resolve} onVerifyByPhoto={verifyByPhoto} />
  // The service hasn't decided in time.
  if (resolution.isSuccess && !resolution.data) {
    return (
      <StillConfirming
        onLeave={() => {
          resolution.reset()
          leave()
        }}
        onLinkAgain={() => {
          // Also check the first link again: if it has succeeded by now, no second one is needed.
          resolve()
          linkBank()
        }}
      />
    )
  }
  return (
    <VerificationIntro
      canLink={Boolean(placeholder)}
      onRetry={isPlaceholderMissing && !accounts.isFetching ? accounts.refetch : undefined}
      hasLinkInReview={escalate_to_document === true}
      onLink={linkBank}
      onVerifyByPhoto={verifyByPhoto}
      onCancel={onCancel}
    />
  )
}

function Waiting(heading: { title: string; text?: string }) {
  return (
    <VStack flex={1} gap="lg" padding="xl" align="center" justify="center">
      <Spinner size="large" />
      <StepHeading isCentred {...heading} />
    </VStack>
  )
}
