import type { H2HChallenge } from '@quorvex/api'
import type { Pass } from '@quorvex/exchange/gate'
import { useWithdrawH2H } from '@quorvex/exchange/orders'
import { Button, ConfirmDialog, HStack } from '@quorvex/ui'
import { useState } from 'react'
import { AcceptButton } from '../AcceptButton'
import { useAcceptH2H, useDeclineH2H, useIsAnswered } from '../queries'
import { centsText } from '../terms'

type ActionProps = { challenge: H2HChallenge; opponentName: string | undefined }

/** Answers a challenge that waits for the player. */
export function Answer({ challenge, opponentName = 'this challenge' }: ActionProps) {
  const [asked, setAsked] = useState<'accept' | 'decline'>()
  const [pass, setPass] = useState<Pass>()
  const accept = useAcceptH2H()
  const decline = useDeclineH2H()
  const isAnswered = useIsAnswered(challenge.order_id)
  const close = () => setAsked(undefined)
  const takeOn = (pass: Pass) => {
    accept.mutate({ ...challenge, marketType: challenge.market_type, pass })
    close()
  }
  return (
    <>
      <HStack gap="sm">
        <AcceptButton
          amount={challenge.amount}
          marketType={challenge.market_type}
          disabled={isAnswered}
          onAsk={pass => {
            setPass(pass)
            setAsked('accept')
          }}
          onPay={takeOn}
        />
        <Button
          title="Decline"
          variant="secondary"
          disabled={isAnswered}
          onPress={() => setAsked('decline')}
          style={{ flex: 1 }}
        />
      </HStack>
      <ConfirmDialog
        visible={asked === 'accept'}
        title={`Accept ${opponentName}?`}
        message={`This takes the other side at ${centsText(challenge.price ?? 0)} and opens a position. Your stake is charged now and settles when the game does.`}
        confirmLabel="Accept challenge"
        loading={accept.isPending}
        onConfirm={() => pass && takeOn(pass)}
        onCancel={close}
      />
      <ConfirmDialog
        visible={asked === 'decline'}
        title="Decline this challenge?"
        message="They get their stake back and are told you declined. They can send another."
        confirmLabel="Decline"
        destructive
        loading={decline.isPending}
        onConfirm={() => {
          decline.mutate({ ...challenge, marketType: challenge.market_type })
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
  const isAnswered = useIsAnswered(challenge.order_id)
  const close = () => setIsAsked(false)
  return (
    <>
      <Button
        title="Withdraw challenge"
        variant="secondary"
        testID="withdraw-challenge"
        loading={withdraw.isPending}
        disabled={isAnswered}
        onPress={() => setIsAsked(true)}
      />
      <ConfirmDialog
        visible={isAsked}
        title={`Withdraw your challenge to ${opponentName}?`}
        message="Your stake is returned and they will no longer be able to accept it. You can send another any time."
        confirmLabel="Withdraw"
        loading={withdraw.isPending}
        onConfirm={() => {
          withdraw.mutate({ ...challenge, marketType: challenge.market_type })
          close()
        }}
        onCancel={close}
      />
    </>
  )
}
