import { type PaymentAccount, WalletApi } from '@quorvex/api'
import { errorMessage } from '@quorvex/frame/queries'
import { pause } from '@quorvex/platform/pause'
import { useEffect, useRef, useState } from 'react'

/** Nobody finishes on a bank's page sooner. */
const FIRST_LOOK_MS = 18_000
const NEXT_LOOK_MS = 4_000
const MOST_LOOKS = 61

/** Links a bank on the provider's page. The placeholder account becomes the linked bank. */
export function useAccountLink(placeholder: PaymentAccount) {
  const [step, setStep] = useState<'form' | 'linking' | 'result'>('form')
  const [account, setAccount] = useState(placeholder)
  const [page, setPage] = useState<string>()
  const [starting, setStarting] = useState(false)
  const [error, setError] = useState<string>()
  const watch = useRef(new AbortController())
  /** Set directly when the player presses, because a second press would start another link. */
  const isStarting = useRef(false)

  /** Stops the previous polling, so that its result is ignored. Returns the signal for the next one. */
  const stop = () => {
    watch.current.abort()
    watch.current = new AbortController()
    return watch.current.signal
  }
  useEffect(() => () => watch.current.abort(), [])

  return {
    step,
    account,
    page,
    starting,
    error,
    start: async (addressId: string) => {
      if (isStarting.current) return
      isStarting.current = true
      const signal = stop()
      setStarting(true)
      setError(undefined)
      try {
        const answer = await WalletApi.linkACHAccount(account.account_id, addressId).finally(() => {
          isStarting.current = false
        })
        if (signal.aborted) return
        const { status, redirect_url } = answer.account
        setAccount(answer.account)
        if (status === 'redirect' && redirect_url) setPage(redirect_url)
        else setError('Unable to process. Please try again.')
      } catch (failure) {
        setError(errorMessage(failure, 'Unable to start account linking'))
      }
      setStarting(false)
    },
    finish: async () => {
      const signal = stop()
      setError(undefined)
      setStep('linking')
      try {
        const linked = await awaitLink(account.account_id, signal)
        if (!linked) return
        setAccount(linked)
        setStep('result')
      } catch (failure) {
        setError(errorMessage(failure))
        setStep('form')
      }
    },
    /** Keeps the URL of the provider's page, so that the player can open it again. */
    cancel: () => {
      stop()
      setError(undefined)
      setStep('form')
    },
  }
}

/** Polls until the bank has decided, and returns the account. Returns undefined if `signal` aborts. */
async function awaitLink(
  accountId: string,
  signal: AbortSignal,
): Promise<PaymentAccount | undefined> {
  let wasAnswered = false
  for (let look = 0; look < MOST_LOOKS; look++) {
    await pause(look === 0 ? FIRST_LOOK_MS : NEXT_LOOK_MS)
    if (signal.aborted) return
    // Ignore failed requests, because the next poll may succeed.
    const answer = await WalletApi.getAccountById(accountId).catch(() => undefined)
    if (signal.aborted) return
    if (answer && answer.account.status !== 'redirect') return answer.account
    wasAnswered = answer !== undefined
  }
  throw new Error(
    wasAnswered
      ? 'Linking timed out. Please try again.'
      : 'Unable to check account status. Please try again.',
  )
}
