import { type PaymentAccount, WalletApi } from '@quorvex/api'
import { errorMessage } from '@quorvex/frame/queries'
import { pause } from '@quorvex/platform/pause'
import { useEffect, useRef, useState } from 'react'

/** Polling doesn't start earlier, because no player completes the bank's page faster than this. */
const FIRST_POLL_MS = 18_000
const POLL_INTERVAL_MS = 4_000
const MAX_POLLS = 61

/** Links a bank on the provider's page. The placeholder account becomes the linked bank. */
export function useAccountLink(placeholder: PaymentAccount) {
  const [step, setStep] = useState<'form' | 'linking' | 'result'>('form')
  const [account, setAccount] = useState(placeholder)
  const [page, setPage] = useState<string>()
  const [starting, setStarting] = useState(false)
  const [error, setError] = useState<string>()
  const abortController = useRef(new AbortController())
  /** Set directly when the player presses, because a second press would start another link. */
  const isStarting = useRef(false)

  /** Stops the previous polling, so that its result is ignored. Returns the signal for the next one. */
  const abortPrevious = () => {
    abortController.current.abort()
    abortController.current = new AbortController()
    return abortController.current.signal
  }
  useEffect(() => () => abortController.current.abort(), [])

  return {
    step,
    account,
    page,
    starting,
    error,
    start: async (addressId: string) => {
      if (isStarting.current) return
      isStarting.current = true
      const signal = abortPrevious()
      setStarting(true)
      setError(undefined)
      try {
        const response = await WalletApi.linkACHAccount(account.account_id, addressId).finally(
          () => {
            isStarting.current = false
          },
        )
        if (signal.aborted) return
        const { status, redirect_url } = response.account
        setAccount(response.account)
        if (status === 'redirect' && redirect_url) setPage(redirect_url)
        else setError('Unable to process. Please try again.')
      } catch (failure) {
        setError(errorMessage(failure, 'Unable to start account linking'))
      }
      setStarting(false)
    },
    finish: async () => {
      const signal = abortPrevious()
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
      abortPrevious()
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
  let hasResponse = false
  for (let pollNumber = 0; pollNumber < MAX_POLLS; pollNumber++) {
    await pause(pollNumber === 0 ? FIRST_POLL_MS : POLL_INTERVAL_MS)
    if (signal.aborted) return
    // Ignore failed requests, because the next poll may succeed.
    const response = await WalletApi.getAccountById(accountId).catch(() => undefined)
    if (signal.aborted) return
    if (response && response.account.status !== 'redirect') return response.account
    hasResponse = response !== undefined
  }
  throw new Error(
    hasResponse
      ? 'Linking timed out. Please try again.'
      : 'Unable to check account status. Please try again.',
  )
}
