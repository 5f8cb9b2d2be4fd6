import { type PaymentAccount, type PlayerAddress, startBankLink, WalletApi } from '@quorvex/api'
import { errorMessage } from '@quorvex/frame/queries'
import { pause } from '@quorvex/platform/pause'
import { useTheme } from '@quorvex/ui'
import { useWallet } from '@quorvex/wallet/core'
import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { closeRedirect, openRedirect, redirectIsOpen } from '../../transfers/redirectPage'
import { linkedBankOf } from './linkedBank'

const POLL_WHILE_OPEN_MS = 1_200
const POLL_WHILE_CLOSED_MS = 3_000
const TIMEOUT_MS = 300_000
const UNCONFIRMED_AFTER_MS = 8_000

type Link = {
  phase: 'idle' | 'starting' | 'awaiting' | 'unconfirmed' | 'failed'
  error?: string
}

type BankLinkOptions = {
  placeholder: PaymentAccount
  address: PlayerAddress
  onLinked: (account: PaymentAccount) => void
}

/** Opens the bank's sign-in page, and polls until the player has linked an account there. */
export function useBankLink({ placeholder, address, onLinked }: BankLinkOptions) {
  const { theme } = useTheme()
  const [link, setLink] = useState<Link>({ phase: 'idle' })
  const signInPage = useRef<string>(undefined)
  const abortController = useRef(new AbortController())
  const { accounts, updateAccounts, refreshAccounts } = useWallet()
  const [existingAccounts] = useState(accounts)
  const finishLink = useEffectEvent((linked: PaymentAccount) => {
    // Update the cache at once. Until the accounts are refetched, the placeholder would offer another link.
    updateAccounts([...accounts.filter(account => idOf(account) !== idOf(linked)), linked])
    onLinked(linked)
  })

  const abortPrevious = () => {
    abortController.current.abort()
    abortController.current = new AbortController()
    return abortController.current.signal
  }
  useEffect(
    () => () => {
      abortController.current.abort()
      void closeRedirect()
    },
    [],
  )

  const openBank = () => {
    // Ignore errors: if the page doesn't open, the player can press "Start over".
    if (signInPage.current) openRedirect(signInPage.current, theme).catch(() => undefined)
  }

  const openAndPoll = async (signal: AbortSignal): Promise<PaymentAccount | undefined> => {
    if (!signInPage.current) {
      const response = await startBankLink(placeholder.account_id, address.player_address_id)
      const linked = response.status === 'linked' ? await findLinked() : undefined
      // If the player has started over in the meantime, the new attempt has its own sign-in page.
      if (linked || signal.aborted) return linked
      if (!response.redirect_url) {
        throw new Error('Your bank-linking service did not return a sign-in page.')
      }
      signInPage.current = response.redirect_url
      // The refetched accounts include the started link. The app polls them until it is complete, even if the
      // player leaves this page.
      void refreshAccounts()
    }
    setLink({ phase: 'awaiting' })
    openBank()
    const onUnconfirmed = () =>
      setLink(now => (now.phase === 'awaiting' ? { phase: 'unconfirmed' } : now))
    return awaitLink(placeholder, existingAccounts, signal, onUnconfirmed)
  }

  const start = async () => {
    const signal = abortPrevious()
    setLink({ phase: 'starting' })
    try {
      const linked = await openAndPoll(signal)
      if (signal.aborted) return
      await closeRedirect()
      if (linked && !signal.aborted) finishLink(linked)
    } catch (failure) {
      if (signal.aborted) return
      void closeRedirect()
      // This sign-in page can't be used again, so the next attempt requests a new one.
      signInPage.current = undefined
      const error = errorMessage(failure, 'We could not start the bank link.')
      // After "I'll finish this later", the player isn't interested in the error.
      setLink(now => (now.phase === 'idle' ? now : { phase: 'failed', error }))
    }
  }

  return {
    ...link,
    start,
    startOver: () => {
      signInPage.current = undefined
      return start()
    },
    openBank,
    /** Polling continues, so a link that the player completes soon afterwards is still noticed. */
    finishLater: () => setLink({ phase: 'idle' }),
  }
}

/**
 * Polls until the link is complete and returns the linked account. Throws if the link has failed. If there is
 * no result shortly after the player has closed the bank's page, it calls the callback and goes on.
 */
async function awaitLink(
  { account_id }: PaymentAccount,
  /** Accounts from before this link, so that none of them is mistaken for the new one. */
  existingAccounts: PaymentAccount[],
  signal: AbortSignal,
  onUnconfirmed: () => void,
): Promise<PaymentAccount | undefined> {
  let lastOpenAt = Date.now()
  while (true) {
    await pause(redirectIsOpen() ? POLL_WHILE_OPEN_MS : POLL_WHILE_CLOSED_MS)
    if (signal.aborted) return
    // Ignore failed requests, because the next poll may succeed.
    const linked = await findLinked(existingAccounts).catch(() => undefined)
    const response = await WalletApi.getAccountById(account_id).catch(() => undefined)
    if (signal.aborted) return
    if (linked) return linked
    if (response?.account?.status === 'active') return response.account
    if (response?.account && response.account.status !== 'redirect') {
      throw new Error('Your bank did not complete the link. You can try again.')
    }

    if (redirectIsOpen()) lastOpenAt = Date.now()
    const closedForMs = Date.now() - lastOpenAt
    if (closedForMs > TIMEOUT_MS) throw new Error(TOO_LONG)
    if (closedForMs > UNCONFIRMED_AFTER_MS) onUnconfirmed()
  }
}

const TOO_LONG =
  'That took longer than expected. If you finished at your bank, it may still land — check back shortly.'

async function findLinked(
  existingAccounts: PaymentAccount[] = [],
): Promise<PaymentAccount | undefined> {
  const known = existingAccounts.filter(account => !account.ibt_placeholder).map(idOf)
  const { accounts } = await WalletApi.getMyAccounts()
  return linkedBankOf(accounts?.filter(account => !known.includes(idOf(account))))
}

function idOf({ account_id }: PaymentAccount): string {
  return String(account_id)
}
