import type { PaymentTransaction } from '@quorvex/api'
import { forgetNone, markChanged } from '@quorvex/frame/freshness'
import { walletKeys } from '@quorvex/frame/player'
import { errorMessage } from '@quorvex/frame/queries'
import { useApi } from '@quorvex/frame/session'
import { type Sender, senderOf } from '@quorvex/frame/writes'
import { useTheme } from '@quorvex/ui'
import { useQueryClient } from '@tanstack/react-query'
import { useEffect, useRef, useState } from 'react'
import { closeRedirect, openRedirect } from './redirectPage'
import { awaitTransaction, callOff } from './runOrder'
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
  const tellOfTransfer = useTellOfTransfer()
  const [stage, setStage] = useState<TransferStage>({ at: 'form' })
  const isSending = useRef(false)
  const running = useRef(new AbortController())
  useEffect(() => () => running.current.abort(), [])

  /** Aborts the previous task, so that it can't change the state. Returns the signal for the next one. */
  const takeOver = () => {
    running.current.abort()
    running.current = new AbortController()
    return running.current.signal
  }

  const finish = (end: TransferEnd) => {
    tellOfTransfer(end)
    setStage({ at: 'result', end })
  }

  const follow = async ({ transaction_id }: PaymentTransaction) => {
    const signal = takeOver()
    const end = await awaitTransaction(transaction_id, { signal })
    if (signal.aborted) return
    await closeRedirect()
    if (!signal.aborted) finish(end)
  }

  return {
    stage,
    backToForm: () => {
      takeOver()
      setStage({ at: 'form' })
    },
    send: async (order: (sender: Sender) => Promise<TransferResult>) => {
      // The player may press again before the button disappears.
      if (isSending.current) return
      isSending.current = true
      const signal = takeOver()
      setStage({ at: 'working' })
      const result = await order(senderOf(playerId)).catch(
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
      await follow(result.transaction)
    },
    /** Checks the payment again, for players who say that they have finished on the provider's page. */
    checkNow: follow,
    cancel: async (payment: PaymentTransaction) => {
      takeOver()
      setStage({ at: 'redirect', payment, isCancelling: true })
      void closeRedirect()
      const end = await callOff(payment.transaction_id)
      if (end.kind !== 'failed') return finish(end)
      tellOfTransfer(end)
      setStage({ at: 'form' })
    },
  }
}

/** The services may report the new balance and limits only a little after the transfer has ended. */
const TOLD_LATER_MS = 2_500

/** Returns a function that refetches everything that a transfer changes, for all screens. */
export function useTellOfTransfer() {
  const queryClient = useQueryClient()
  return ({ kind }: Pick<TransferEnd, 'kind'>) => {
    const tell = () => void markChanged(queryClient, 'transfer')
    if (kind === 'done') {
      forgetNone(queryClient, walletKeys.orders)
      // Remove the old limits: with the new balance, they would make the new deposit look withdrawable.
      void queryClient.resetQueries({ queryKey: walletKeys.limits })
    }
    tell()
    // Not cancelled when the sheet closes, because other screens show the balance too.
    if (kind === 'done') setTimeout(tell, TOLD_LATER_MS)
  }
}
