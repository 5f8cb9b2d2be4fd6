import { type PaymentTransaction, watchSession } from '@quorvex/api'
import { markChanged } from '@quorvex/frame/freshness'
import { errorMessage } from '@quorvex/frame/queries'
import { isOthersTurn, useApi } from '@quorvex/frame/session'
import { attend } from '@quorvex/frame/writes'
import { toast, useTheme } from '@quorvex/ui'
import { useQueryClient } from '@tanstack/react-query'
import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { closeRedirect, openRedirect } from './redirectPage'
import { awaitTransaction, callOff } from './runOrder'
import type { Sending } from './sendTransfer'
import type { TransferEnd, TransferResult } from './transferEnd'

type TransferStage =
  | { at: 'form' }
  /** Once its answer got lost, the sheet may be closed: what became of it will be told. */
  | { at: 'working'; isLost: boolean }
  /** The player is at the provider's page. */
  | { at: 'redirect'; payment: PaymentTransaction }
  | { at: 'cancelling' }
  | { at: 'result'; end: TransferEnd }

export const STILL_OPEN =
  'We couldn’t confirm that this payment is cancelled. Look at your activity before you pay again.'

type Send = (sending: Sending) => Promise<TransferResult>

type TransferOptions = {
  /** As a message calls it: "deposit". */
  name: string
  /** The sheet is open: it tells the end itself. */
  isShown: boolean
  fallbackError: string
}

export type Transfer = ReturnType<typeof useTransfer>

/** One transfer at a time, from the press to its end. */
export function useTransfer({ name, isShown, fallbackError }: TransferOptions) {
  const { theme } = useTheme()
  const { playerId } = useApi()
  const refreshMoney = useTellOfTransfer()
  const [stage, setStage] = useState<TransferStage>({ at: 'form' })
  const running = useRef(new AbortController())
  const isBusy = useRef(false)

  const isWatched = useRef(isShown)
  useEffect(() => {
    isWatched.current = isShown
  }, [isShown])
  /** Says whether somebody else has to find out how it ends at the provider's page. */
  const leavePage = useRef<(isOpen: boolean) => void>(undefined)
  const leave = useEffectEvent(() => {
    running.current.abort()
    if (stage.at !== 'redirect') return
    leavePage.current?.(true)
    // From now on the wallet's activity leads back to it.
    refreshMoney()
  })
  useEffect(() => () => leave(), [])

  /** What ran before may no longer change anything. */
  const takeOver = () => {
    running.current.abort()
    running.current = new AbortController()
    return running.current.signal
  }

  const finish = (end: TransferEnd, signal: AbortSignal) => {
    isBusy.current = false
    leavePage.current?.(end.kind === 'pending')
    // A refusal too: it tells that what was shown has changed, or gives money back.
    refreshMoney()
    if (isWatched.current && !signal.aborted) return setStage({ at: 'result', end })
    setStage({ at: 'form' })
    if (!isOthersTurn(playerId)) tellAside(name, end)
  }

  const follow = async (payment: PaymentTransaction) => {
    const signal = takeOver()
    const result = await awaitTransaction(payment, { signal })
    if (signal.aborted) return
    // Whoever is still busy there may go on.
    if (result.kind !== 'pending') await closeRedirect()
    if (!signal.aborted) finish(result, signal)
  }

  return {
    stage,
    /** A sheet that opens again shows this one: nobody pays again before knowing what became of it. */
    isUnderWay: stage.at !== 'form' && stage.at !== 'result',
    backToForm: () => {
      takeOver()
      setStage({ at: 'form' })
    },
    send: async (order: Send) => {
      // A second press may come before the button has gone.
      if (isBusy.current) return
      isBusy.current = true
      const signal = takeOver()
      setStage({ at: 'working', isLost: false })
      const stillLasts = watchSession()
      const onSilence = () => setStage({ at: 'working', isLost: true })
      const result = await order({ playerId, stillLasts, onSilence }).catch(
        (error: unknown): TransferResult => ({
          kind: 'failed',
          message: errorMessage(error, fallbackError),
        }),
      )
      if (result.kind === 'failed' && !result.transaction && !stillLasts()) {
        const message = `You were signed out before your ${name} got through. Nothing was charged.`
        // The sheet is about to go with the session.
        takeOver()
        return finish({ kind: 'failed', message }, signal)
      }
      // Who has been signed out hears of it after signing in again.
      if (result.kind === 'kept back' || (result.kind === 'unknown' && !stillLasts())) {
        isBusy.current = false
        return setStage({ at: 'form' })
      }
      if (result.kind !== 'redirect') return finish(result, signal)
      // The player has left, and nobody would approve it.
      const { transaction: payment } = result
      if (signal.aborted || !isWatched.current) return finish(await callOff(payment), signal)
      leavePage.current = attend(payment.qv_client_id ?? '')
      setStage({ at: 'redirect', payment })
      openRedirect(result.url, theme).catch(() => undefined)
      await follow(payment)
    },
    /** Looks at the same payment anew, for a player who has finished at the provider's page. */
    checkNow: follow,
    /** The form comes back only when no money can move any more: the next payment would be a second one. */
    cancel: async (payment: PaymentTransaction) => {
      const signal = takeOver()
      setStage({ at: 'cancelling' })
      void closeRedirect()
      const end = await callOff(payment)
      if (end.kind === 'done') return finish(end, signal)
      isBusy.current = false
      leavePage.current?.(end.kind === 'pending')
      setStage({ at: 'form' })
      if (end.kind === 'pending' && !isOthersTurn(playerId)) toast.warning(STILL_OPEN)
      // Called off, it stands in the history as such.
      refreshMoney()
    },
  }
}

/** What the player need not wait for: the sheet may be closed, and the end is told all the same. */
export function waitOf(stage: TransferStage, name: string) {
  if (stage.at === 'cancelling') {
    return {
      title: 'Cancelling',
      message: `Calling your ${name} off. You can close this: we’ll tell you if it went through.`,
    }
  }
  if (stage.at !== 'working' || !stage.isLost) return undefined
  return {
    title: 'No answer yet',
    message: `We’re checking whether your ${name} went through. You can close this: we’ll tell you.`,
  }
}

/** For a player who has closed the sheet. */
export function tellAside(name: string, end: TransferEnd) {
  if (end.kind === 'done') toast.success(`Your ${name} went through.`)
  else if (end.kind === 'failed') toast.error(end.message)
  else
    toast.warning(`We couldn’t confirm your ${name}. Look at your activity before you try again.`)
}

/** The services tell of a transfer a little later than of its end. */
const TOLD_LATER_MS = 2_500

/** Has every screen of the app read the player's money anew. */
export function useTellOfTransfer() {
  const queryClient = useQueryClient()
  const tell = () => void markChanged(queryClient, 'transfer')
  return () => {
    tell()
    // Also when the sheet is closed by then: other screens show the balance too.
    setTimeout(tell, TOLD_LATER_MS)
  }
}
