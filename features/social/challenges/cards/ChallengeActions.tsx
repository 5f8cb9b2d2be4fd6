import type { H2HChallenge } from '@quorvex/api'
import type { PaymentApproval } from '@quorvex/exchange/gate'
import { useAcceptH2H, useDeclineH2H, useWithdrawH2H } from '@quorvex/exchange/orders'
import { useConfirm } from '@quorvex/frame'
import { Button, HStack } from '@quorvex/ui'
import { AcceptButton } from '../AcceptButton'
import { ACCEPT_TOASTS, DECLINE_TOASTS, useIsAnswered } from '../queries'
import { centsText } from '../terms'

type ActionProps = { challenge: H2HChallenge; opponentName: string | undefined }

/** Accepts or declines a received challenge, after asking the player to confirm. */
export function AnswerButtons({ challenge, opponentName = 'this challenge' }: ActionProps) {
  const confirm = useConfirm()
  const accept = useAcceptH2H(ACCEPT_TOASTS)
  const decline = useDeclineH2H(DECLINE_TOASTS)
  const isAnswered = useIsAnswered(challenge.order_id)
  const order = { ...challenge, marketType: challenge.market_type }
  const askToAccept = async (approval: PaymentApproval) => {
    const isSure = await confirm({
      title: `Accept ${opponentName}?`,
      message: `This takes the other side at ${centsText(challenge.price ?? 0)} and opens a position. Your stake is charged now and settles when the game does.`,
      confirmLabel: 'Accept challenge',
    })
    if (isSure) accept.mutate({ ...order, approval })
  }
  const askToDecline = async () => {
    const isSure = await confirm({
      title: 'Decline this challenge?',
      message: 'They get their stake back and are told you declined. They can send another.',
      confirmLabel: 'Decline',
      destructive: true,
    })
    if (isSure) decline.mutate(order)
  }
  return (
    <HStack gap="sm">
      <AcceptButton
        amount={challenge.amount}
        marketType={challenge.market_type}
        disabled={isAnswered}
        onConfirmFirst={approval => void askToAccept(approval)}
        onPay={approval => accept.mutate({ ...order, approval })}
      />
      <Button
        title="Decline"
        variant="secondary"
        disabled={isAnswered}
        onPress={() => void askToDecline()}
        style={{ flex: 1 }}
      />
    </HStack>
  )
}

export function WithdrawButton({ challenge, opponentName = 'them' }: ActionProps) {
  const confirm = useConfirm()
  const withdraw = useWithdrawH2H()
  const isAnswered = useIsAnswered(challenge.order_id)
  const ask = async () => {
    const isSure = await confirm({
      title: `Withdraw your challenge to ${opponentName}?`,
      message:
        'Your stake is returned and they will no longer be able to accept it. You can send another any time.',
      confirmLabel: 'Withdraw',
    })
    if (isSure) withdraw.mutate({ ...challenge, marketType: challenge.market_type })
  }
  return (
    <Button
      title="Withdraw challenge"
      variant="secondary"
      testID="withdraw-challenge"
      loading={withdraw.isPending}
      disabled={isAnswered}
      onPress={() => void ask()}
    />
  )
}
