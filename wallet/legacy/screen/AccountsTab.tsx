/*
 * Runs the accounts tab as a small state machine: one view object says which page is open and
 * carries its parameters, and go replaces that object. The first view comes from the start props,
 * and later moves come from callbacks passed to the pages. No history is kept, so each back button
 * and cancel action names its own target. Verification, limit and snooze share SharedPage, which
 * finds its component and texts in SHARED_PAGES.
 */
import { useWallet } from '@quorvex/wallet/core'
import { DepositIcon, Text, toast, useTheme, View, WithdrawIcon } from '@quorvex/wallet/kit'
import { AddAccountSelector, Checkout, placeholderOf, VIEWS } from '@quorvex/wallet/money'
import { type ComponentProps, type ComponentType, Suspense, useState } from 'react'
import { Pressable } from 'react-native'
import { AccountList } from '../accounts/AccountList'
import { LinkAccountForm } from '../adding/LinkAccountForm'
import { DepositForm } from '../deposit/DepositForm'
import { WithdrawForm } from '../withdraw/WithdrawForm'
import { AccountPage } from './AccountPage'
import { AddCardPage } from './AddCardPage'
import { Page } from './Page'
import { useSetDefault } from './useSetDefault'
import { firstView, type Go, type SharedView, type WalletStart } from './views'

type AccountsTabProps = WalletStart & {
  resolveLocation?: ComponentProps<typeof Checkout>['resolveLocation']
}

/** Shows the payment methods, and opens the pages on which they are used or changed. */
export function AccountsTab({ resolveLocation, ...start }: AccountsTabProps) {
  const { settings, accounts, refreshAccounts } = useWallet()
  // The start props are read once, when the tab mounts. Changing them later doesn't move the open
  // view; that takes a remount.
  const [view, go] = useState(() => firstView(start))
  const toList = () => go({ kind: 'list' })
  const toSelector = () => go({ kind: 'add-selector' })
  const backToList = { label: 'Accounts', onPress: toList }
  const backToSelector = { label: 'Add Method', onPress: toSelector }

  switch (view.kind) {
    case 'list':
      return <Overview go={go} />
    case 'detail':
      return <AccountPage account={view.account} go={go} />
    case 'add-selector':
      // Until the settings are there, the page holds only its back button. With crypto switched
      // off, choosing "card" opens the card form and any other type opens the form for linking an
      // account.
      return (
        <Page back={backToList}>
          {settings && (
            <AddAccountSelector
              // This wallet has no form for adding a crypto account.
              settings={{ ...settings, allow_crypto: false }}
              accounts={accounts}
              restrictTo={view.restrictTo}
              onSelect={type => go({ kind: type === 'card' ? 'add-card' : 'link-ibt' })}
            />
          )}
        </Page>
      )
    case 'add-card':
      return <AddCardPage back={backToSelector} onDone={toList} />
    case 'link-ibt': {
      // The link form needs an existing placeholder from the wallet's accounts. If placeholderOf
      // finds none, only the back button is shown.
      const placeholder = placeholderOf(accounts)
      return (
        <Page back={backToSelector}>
          {placeholder && (
            <LinkAccountForm
              placeholderAccount={placeholder}
              onCancel={toSelector}
              onComplete={() => {
                // The refresh isn't awaited, so the list opens at once and may briefly show the
                // accounts from before the link.
                void refreshAccounts()
                toast.success('Account linked successfully')
                toList()
              }}
            />
          )}
        </Page>
      )
    }
    case 'deposit':
      // The form hands its order and account to the checkout view. The origin is stored along with
      // them, so that cancelling the checkout can return to the right form.
      return (
        <Page back={backToList}>
          <DepositForm
            onCancel={toList}
            onAddAccount={toSelector}
            onTransact={(order, accountId) =>
              go({ kind: 'checkout', order, accountId, origin: 'deposit' })
            }
          />
        </Page>
      )
    case 'withdraw':
      // Adding a method from here passes a restriction to "ibt" and "ach", whereas the deposit
      // form opens the selector without one.
      return (
        <Page back={backToList}>
          <WithdrawForm
            onCancel={toList}
            onAddAccount={() => go({ kind: 'add-selector', restrictTo: ['ibt', 'ach'] })}
            onVerifyAccount={account => go({ kind: 'verify-ach', account })}
            onTransact={(order, accountId) =>
              go({ kind: 'checkout', order, accountId, origin: 'withdraw' })
            }
          />
        </Page>
      )
    case 'checkout':
      // Checkout stands without a Page around it and so gets no back button from there. Cancelling
      // opens the view named by origin: "withdraw" leads to the withdrawal form, and an order
      // passed in at the start leads to the deposit form.
      return (
        <Checkout
          itemOrder={view.order}
          accountId={view.accountId}
          resolveLocation={resolveLocation}
          onComplete={toList}
          onCancel={() => go({ kind: view.origin })}
          onAddAccount={toSelector}
        />
      )
    default:
      // Only the kinds of SharedView are left at this point. A new kind of view without its own
      // case fails to compile here, because SharedPage doesn't accept it.
      return <SharedPage view={view} go={go} />
  }
}

/**
 * The keys have to match the kinds of SharedView, since SharedPage looks up its entry by kind.
 * VIEWS has other names for two of them: "set-limit" uses "account-limit", and "set-snooze" uses
 * "account-snooze".
 */
const SHARED_PAGES = {
  'verify-ach': {
    View: VIEWS['verify-ach'],
    title: 'Verify Account',
    texts: {
      noMatch: 'Verification failed. Check amounts and try again.',
      fallback: 'Verification failed',
    },
  },
  'set-limit': {
    View: VIEWS['account-limit'],
    title: 'Spending Limit',
    texts: { fallback: 'Failed to set limit' },
  },
  'set-snooze': {
    View: VIEWS['account-snooze'],
    title: 'Snooze Account',
    texts: { success: 'Account snoozed', fallback: 'Failed to snooze account' },
  },
}

function SharedPage({ view, go }: { view: SharedView; go: Go }) {
  const { View: SharedPageView, title, texts } = SHARED_PAGES[view.kind]
  // Looking up by a union of kinds gives a union of components, which is hard to type in JSX. The
  // cast settles on the props they share, so check by hand that the texts of a new entry suit its
  // component.
  const PageView = SharedPageView as ComponentType<SharedView & { onDone: () => void }>
  const { account } = view
  // Going back reopens the details with the same account object. Finishing leads to the list
  // instead, which reads the accounts from the wallet.
  const back = { label: 'Account', onPress: () => go({ kind: 'detail', account }) }
  // Suspense has no fallback, so while a page is suspended, the back button and title stay above
  // an empty area.
  return (
    <Page back={back} title={title} scrolls>
      <Suspense>
        <PageView {...view} {...texts} onDone={() => go({ kind: 'list' })} />
      </Suspense>
    </Page>
  )
}

function Overview({ go }: { go: Go }) {
  const { accounts } = useWallet()
  // Without an onSuccess of its own, this call leaves the player on the list, where the change was
  // made.
  const setDefault = useSetDefault()
  return (
    <Page title="Quick Actions">
      <View gap="md" style={{ flexDirection: 'row' }}>
        <QuickAction
          label="Deposit"
          caption="Add funds"
          Icon={DepositIcon}
          onPress={() => go({ kind: 'deposit' })}
        />
        <QuickAction
          label="Withdraw"
          caption="Cash out"
          Icon={WithdrawIcon}
          onPress={() => go({ kind: 'withdraw' })}
        />
      </View>
      <AccountList
        accounts={accounts}
        onAccountPress={account => go({ kind: 'detail', account })}
        onSetDefault={account => setDefault(account)}
        onAddPress={() => go({ kind: 'add-selector' })}
      />
    </Page>
  )
}

type QuickActionProps = {
  label: string
  caption: string
  /**
   * Takes any icon with the same props as DepositIcon, such as WithdrawIcon.
   */
  Icon: typeof DepositIcon
  onPress: () => void
}

function QuickAction({ label, caption, Icon, onPress }: QuickActionProps) {
  const { theme } = useTheme()
  return (
    <Pressable role="button" onPress={onPress} style={{ flex: 1 }}>
      <View variant="card" padding="md" gap="xs" bordered style={{ alignItems: 'center' }}>
        <Icon color={theme.colors.primary.default} />
        <Text semibold>{label}</Text>
        <Text variant="caption" color="tertiary">
          {caption}
        </Text>
      </View>
    </Pressable>
  )
}
