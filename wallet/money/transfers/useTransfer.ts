import type { PaymentTransaction } from '@quorvex/api'
import { invalidateAfterWrite, resetEmptyLists } from '@quorvex/frame/freshness'
import { walletKeys } from '@quorvex/frame/player'
import { errorMessage } from '@quorvex/frame/queries'
import { useApi } from '@quorvex/frame/session'
import { createSender, type Sender } from '@quorvex/frame/writes'
import { useTheme } from '@quorvex/ui'
import { useQueryClient } from '@tanstack/react-query'
import { useEffect, useRef, useState } from 'react'
import { closeRedirect, openRedirect } from './redirectPage'
import { awaitTransaction, cancelPayment } from './runOrder'
import type { TransferEnd, TransferResult } from './transferEnd'

type TransferStage =
  | { at: 'form' }
  | { at: 'working' }
  /** The player is on the provider's page. */
  | { at: 'redirect'; payment: PaymentTransaction; isCancelling: boolean }
  | { at: 'result'; end: TransferEnd }

/** Sends one transfer at a time, and follows it until it ends. */
export function useTransfer(fallbackError: string) {
  const { theme } = useTheme()
  const { playerId } = useApi()
  const refetchAfterTransfer = useRefetchAfterTransfer()
  const [stage, setStage] = useState<TransferStage>({ at: 'form' })
  const isSending = useRef(false)
  const abortController = useRef(new AbortController())
  useEffect(() => () => abortController.current.abort(), [])

  /** Aborts the previous task, so that it can't change the state. Returns the signal for the next one. */
  const abortPrevious = () => {
    abortController.current.abort()
    abortController.current = new AbortController()
    return abortController.current.signal
  }

  const finish = (end: TransferEnd) => {
    refetchAfterTransfer(end)
    setStage({ at: 'result', end })
  }

  const pollPayment = async ({ transaction_id }: PaymentTransaction) => {
    const signal = abortPrevious()
    const end = await awaitTransaction(transaction_id, { signal })
    if (signal.aborted) return
    await closeRedirect()
    if (!signal.aborted) finish(end)
  }

  return {
    stage,
    backToForm: () => {
      abortPrevious()
      setStage({ at: 'form' })
    },
    send: async (order: (sender: Sender) => Promise<TransferResult>) => {
      // The player may press again before the button disappears.
      if (isSending.current) return
      isSending.current = true
      const signal = abortPrevious()
      setStage({ at: 'working' })
      const result = await order(createSender(playerId)).catch(
        (error: unknown): TransferResult => ({
          kind: 'failed',
          message: errorMessage(error, fallbackError),
        }),
      )
      isSending.current = false
      if (result.kind === 'kept back') return setStage({ at: 'form' })
      if (result.kind !== 'redirect') return finish(result)
      // If the player has left the wallet, don't open the provider's page.
      if (signal.aborted) return
      setStage({ at: 'redirect', payment: result.transaction, isCancelling: false })
      openRedirect(result.url, theme).catch(() => undefined)
      await pollPayment(result.transaction)
    },
    /** Checks the payment again, for players who say that they have finished on the provider's page. */
    checkNow: pollPayment,
    cancel: async (payment: PaymentTransaction) => {
      abortPrevious()
      setStage({ at: 'redirect', payment, isCancelling: true })
      void closeRedirect()
      const end = await cancelPayment(payment.transaction_id)
      if (end.kind !== 'failed') return finish(end)
      refetchAfterTransfer(end)
      setStage({ at: 'form' })
    },
  }
}

/** The services may report the new balance and limits only a little after the transfer has ended. */
const SECOND_REFETCH_MS = 2_500

/** Returns a function that refetches everything that a transfer changes, for all screens. */
export function useRefetchAfterTransfer() {
  const queryClient = useQueryClient()
  return ({ kind }: Pick<TransferEnd, 'kind'>) => {
    const refetch = () => void invalidateAfterWrite(queryClient, 'transfer')
    if (kind === 'done') {
      resetEmptyLists(queryClient, walletKeys.orders)
      // Remove the old limits: with the new balance, they would make the new deposit look withdrawable.
      void queryClient.resetQueries({ queryKey: walletKeys.limits })
    }
    refetch()
    // Not cancelled when the sheet closes, because other screens show the balance too.
    if (kind === 'done') setTimeout(refetch, SECOND_REFETCH_MS)
  }
}
