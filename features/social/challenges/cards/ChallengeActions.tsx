import type { H2HChallengeRow } from '@quorvex/exchange/holdings'
import { useWithdrawH2H } from '@quorvex/exchange/orders'
import { Button, ConfirmDialog, HStack } from '@quorvex/ui'
import { useState } from 'react'
import { useAcceptH2H, useDeclineH2H } from '../queries'
import { AcceptDialog } from './AcceptDialog'
import { useToldGone } from './useToldGone'

type ActionProps = { challenge: H2HChallengeRow; opponentName: string | undefined }

/** Answers a challenge that waits for the player. Each answer asks first. */
export function Answer({ challenge, opponentName }: ActionProps) {
  const [asked, setAsked] = useState<'accept' | 'decline'>()
  const accept = useAcceptH2H()
  const decline = useDeclineH2H()
  const isAnswering = accept.isPending || decline.isPending
  const close = () => setAsked(undefined)
  useToldGone(challenge.order_id, asked !== undefined)
  return (
    <>
      <HStack gap="sm">
        <Button
          title="Decline"
          variant="secondary"
          loading={decline.isPending}
          disabled={isAnswering}
          onPress={() => setAsked('decline')}
          style={{ flex: 1 }}
        />
        <Button
          title="Accept"
          variant="money"
          loading={accept.isPending}
          disabled={isAnswering}
          onPress={() => setAsked('accept')}
          style={{ flex: 1 }}
        />
      </HStack>
      <AcceptDialog
        visible={asked === 'accept'}
        onClose={close}
        challenge={challenge}
        opponentName={opponentName}
        accept={accept}
      />
      <ConfirmDialog
        visible={asked === 'decline'}
        title="Decline this challenge?"
        message="They get their stake back and are told you declined. They can send another."
        confirmLabel="Decline"
        destructive
        loading={decline.isPending}
        onConfirm={() => {
          decline.mutate(challenge)
          close()
        }}
        onCancel={close}
      />
    </>
  )
}

export function Withdraw({ challenge, opponentName = 'them' }: ActionProps) {
  const [isAsked, setIsAsked] = useState(false)
  const withdraw = useWithdrawH2H()
  return (
    <>
      <Button
        title="Withdraw challenge"
        variant="secondary"
        fullWidth
        testID="withdraw-challenge"
        loading={withdraw.isPending}
        onPress={() => setIsAsked(true)}
      />
      <ConfirmDialog
        visible={isAsked}
        title={`Withdraw your challenge to ${opponentName}?`}
        message="Your stake is returned and they will no longer be able to accept it. You can send another any time."
        confirmLabel="Withdraw"
        loading={withdraw.isPending}
        onConfirm={() => {
          withdraw.mutate(challenge)
          setIsAsked(false)
        }}
        onCancel={() => setIsAsked(false)}
      />
    </>
  )
}
