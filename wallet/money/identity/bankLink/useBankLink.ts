import { type PaymentAccount, type PlayerAddress, startBankLink, WalletApi } from '@quorvex/api'
import { errorMessage } from '@quorvex/frame/queries'
import { pause } from '@quorvex/platform/pause'
import { useTheme } from '@quorvex/ui'
import { useWallet } from '@quorvex/wallet/core'
import { useEffect, useEffectEvent, useRef, useState } from 'react'
import { closeRedirect, openRedirect, redirectIsOpen } from '../../transfers/redirectPage'
import { linkedBankOf } from './linkedBank'

const LOOK_WHILE_OPEN_MS = 1_200
const LOOK_WHILE_CLOSED_MS = 3_000
const GIVE_UP_MS = 300_000
const SOON_AFTER_CLOSING_MS = 8_000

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
  const watch = useRef(new AbortController())
  const { accounts, updateAccounts, refreshAccounts } = useWallet()
  const [earlier] = useState(accounts)
  const report = useEffectEvent((linked: PaymentAccount) => {
    // Update the cache at once. Until the accounts are refetched, the placeholder would offer another link.
    updateAccounts([...accounts.filter(account => idOf(account) !== idOf(linked)), linked])
    onLinked(linked)
  })

  const stop = () => {
    watch.current.abort()
    watch.current = new AbortController()
    return watch.current.signal
  }
  useEffect(
    () => () => {
      watch.current.abort()
      void closeRedirect()
    },
    [],
  )

  const openBank = () => {
    // Ignore errors: if the page doesn't open, the player can press "Start over".
    if (signInPage.current) openRedirect(signInPage.current, theme).catch(() => undefined)
  }

  const begin = async (signal: AbortSignal): Promise<PaymentAccount | undefined> => {
    if (!signInPage.current) {
      const answer = await startBankLink(placeholder.account_id, address.player_address_id)
      const linked = answer.status === 'linked' ? await findLinked() : undefined
      // If the player has started over in the meantime, the new attempt has its own sign-in page.
      if (linked || signal.aborted) return linked
      if (!answer.redirect_url) {
        throw new Error('Your bank-linking service did not return a sign-in page.')
      }
      signInPage.current = answer.redirect_url
      // The refetched accounts include the started link. The app polls them until it is complete, even if the
      // player leaves this page.
      void refreshAccounts()
    }
    setLink({ phase: 'awaiting' })
    openBank()
    const onSilence = () =>
      setLink(now => (now.phase === 'awaiting' ? { phase: 'unconfirmed' } : now))
    return awaitLink(placeholder, earlier, signal, onSilence)
  }

  const start = async () => {
    const signal = stop()
    setLink({ phase: 'starting' })
    try {
      const linked = await begin(signal)
      if (signal.aborted) return
      await closeRedirect()
      if (linked && !signal.aborted) report(linked)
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
  earlier: PaymentAccount[],
  signal: AbortSignal,
  onSilence: () => void,
): Promise<PaymentAccount | undefined> {
  let lastOpen = Date.now()
  while (true) {
    await pause(redirectIsOpen() ? LOOK_WHILE_OPEN_MS : LOOK_WHILE_CLOSED_MS)
    if (signal.aborted) return
    // Ignore failed requests, because the next poll may succeed.
    const linked = await findLinked(earlier).catch(() => undefined)
    const answer = await WalletApi.getAccountById(account_id).catch(() => undefined)
    if (signal.aborted) return
    if (linked) return linked
    if (answer?.account?.status === 'active') return answer.account
    if (answer?.account && answer.account.status !== 'redirect') {
      throw new Error('Your bank did not complete the link. You can try again.')
    }

    if (redirectIsOpen()) lastOpen = Date.now()
    const silentFor = Date.now() - lastOpen
    if (silentFor > GIVE_UP_MS) throw new Error(TOO_LONG)
    if (silentFor > SOON_AFTER_CLOSING_MS) onSilence()
  }
}

const TOO_LONG =
  'That took longer than expected. If you finished at your bank, it may still land — check back shortly.'

async function findLinked(earlier: PaymentAccount[] = []): Promise<PaymentAccount | undefined> {
  const known = earlier.filter(account => !account.ibt_placeholder).map(idOf)
  const { accounts } = await WalletApi.getMyAccounts()
  return linkedBankOf(accounts?.filter(account => !known.includes(idOf(account))))
}

function idOf({ account_id }: PaymentAccount): string {
  return String(account_id)
}
