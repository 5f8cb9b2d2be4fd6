import { type PaymentTransaction, serviceTime, UnansweredError, WalletApi } from '@quorvex/api'
import { keepWrite, type WriteKind } from '@quorvex/frame/writes'
import { wait } from '@quorvex/wallet/core'
import { endOf } from './runOrder'

type ApprovalTrail = { transactionId: string; askedAt: number }

const LONGEST_WAIT_MS = 60 * 60_000
const LONGEST_PAUSE_MS = 20_000

/** A payment that the player was sent to a provider's page for, to approve it there. */
export const APPROVAL: WriteKind<ApprovalTrail, PaymentTransaction> = {
  name: 'approval',
  traces: async ({ transactionId, askedAt }) => {
    const { transaction } = await WalletApi.getTransactionById(transactionId)
    if (transaction.status === 'redirect') {
      const age = Date.now() - askedAt
      if (age > LONGEST_WAIT_MS) throw new Error(STILL_WAITS)
      // Many such pages are simply left behind: those are asked about less and less often.
      await wait(Math.min(age / 10, LONGEST_PAUSE_MS))
      throw new UnansweredError('Nobody has decided yet')
    }
    const end = endOf(transaction)
    if (end.kind === 'failed') throw new Error(end.message)
    return [{ answer: transaction }]
  },
  nothing: 'The payment that waited for your approval was not made.',
  done: 'The payment that waited for your approval went through.',
}

const STILL_WAITS =
  'A payment still waits for you to approve it. You find it in the activity of your wallet.'

/**
 * Remembers that the player is at a provider's page, until the returned function says whether they have
 * been told how it ended. If not, they hear of it wherever they are then, also after a reload.
 */
export function keepApproval(
  transactionId: string,
  playerId: string | undefined,
): (isTold: boolean) => void {
  if (playerId === undefined) return () => undefined
  const leftAt = Date.now()
  return keepWrite({
    id: transactionId,
    playerId,
    kind: APPROVAL.name,
    trail: { transactionId, askedAt: leftAt },
    leftAt,
    leftAtThere: serviceTime().getTime(),
  })
}
