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

/** Sends the player to their bank's page, and looks out for the account that they link there. */
export function useBankLink({ placeholder, address, onLinked }: BankLinkOptions) {
  const { theme } = useTheme()
  const [link, setLink] = useState<Link>({ phase: 'idle' })
  const signInPage = useRef<string>(undefined)
  const watch = useRef(new AbortController())
  const { accounts, updateAccounts, refreshAccounts } = useWallet()
  const [earlier] = useState(accounts)
  const report = useEffectEvent((linked: PaymentAccount) => {
    // Until the accounts are read anew, the placeholder would offer to link another one.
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
    // A page that doesn't open leaves the player with "Start over".
    if (signInPage.current) openRedirect(signInPage.current, theme).catch(() => undefined)
  }

  const begin = async (signal: AbortSignal): Promise<PaymentAccount | undefined> => {
    if (!signInPage.current) {
      const answer = await startBankLink(placeholder.account_id, address.player_address_id)
      const linked = answer.status === 'linked' ? await findLinked() : undefined
      // Begun anew meanwhile, the link has another page.
      if (linked || signal.aborted) return linked
      if (!answer.redirect_url) {
        throw new Error('Your bank-linking service did not return a sign-in page.')
      }
      signInPage.current = answer.redirect_url
      // From now on they are read again and again, wherever the player waits for the bank.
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
      // What the page was for is over: the next try gets a page of its own.
      signInPage.current = undefined
      const error = errorMessage(failure, 'We could not start the bank link.')
      // Whoever has put it off waits for nothing.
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
    /** Whoever finishes at the bank soon after all finds it linked here. */
    finishLater: () => setLink({ phase: 'idle' }),
  }
}

/** Ends with the linked account, or fails with the reason. Calls `onSilence` once the page is gone. */
async function awaitLink(
  { account_id }: PaymentAccount,
  /** A bank that was there before is no sign that this one is linked. */
  earlier: PaymentAccount[],
  signal: AbortSignal,
  onSilence: () => void,
): Promise<PaymentAccount | undefined> {
  let lastOpen = Date.now()
  while (true) {
    await pause(redirectIsOpen() ? LOOK_WHILE_OPEN_MS : LOOK_WHILE_CLOSED_MS)
    if (signal.aborted) return
    // Without a connection the next look tells.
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
