import type { ItemOrder, PlayerAddress } from '@quorvex/api'
import { useInnerPage } from '@quorvex/frame'
import { ContentContainer, Spinner, Text, UncoveredView } from '@quorvex/ui'
import { Stack } from 'expo-router'
import { type ComponentType, Suspense, useState } from 'react'
import { Pressable, View } from 'react-native'
import { DepositSheet } from './deposit/DepositSheet'
import { ClearingSheet } from './home/ClearingSheet'
import { WalletHome } from './home/WalletHome'
import type { ViewProps, WalletView } from './views/viewProps'
import { VIEWS } from './views/views'
import { WithdrawSheet } from './withdraw/WithdrawSheet'

export type WalletStart = {
  /** What the wallet was opened for: "deposit", "withdraw", "checkout" or undefined. */
  initialForm?: string
  /** The order that the checkout pays for, and the account that is selected there at first. */
  initialCheckoutOrder?: ItemOrder
  initialCheckoutAccountId?: string
  /** Dollars missing for the order that the player was about to place. */
  shortfall?: number
}

type WalletProps = WalletStart & { onClose: () => void }

type OpenSheet = 'deposit' | 'withdraw' | 'clearing'

/** Shows one page at a time, with the sheets for deposits and withdrawals above it. */
export function Wallet({
  onClose,
  initialForm,
  initialCheckoutOrder: order,
  initialCheckoutAccountId: accountId,
  shortfall = 0,
}: WalletProps) {
  // Doesn't change while the wallet is open. A player who came for a deposit leaves the wallet by closing the
  // deposit sheet.
  const [isForDeposit] = useState(initialForm === 'deposit' || shortfall > 0)
  const [sheet, setSheet] = useState<OpenSheet | undefined>(() => {
    if (isForDeposit) return 'deposit'
    return initialForm === 'withdraw' ? 'withdraw' : undefined
  })
  /** The stack of open pages. The last one is visible. */
  const [views, setViews] = useState<WalletView[]>(
    initialForm === 'checkout' && order ? [{ kind: 'checkout', order, accountId }] : [],
  )
  const view = views.at(-1)

  const [savedAddress, setSavedAddress] = useState<PlayerAddress>()

  const closeSheet = () => setSheet(undefined)
  const goHome = () => {
    closeSheet()
    setViews([])
  }
  const openView = (next: WalletView) => setViews(before => [...before, next])
  const open = (next: WalletView) => {
    closeSheet()
    openView(next)
  }
  // Returns to the previous page, or to the deposit sheet if the page was opened from there.
  const closeTopView = () => setViews(before => before.slice(0, -1))
  useInnerPage(views.length, closeTopView)

  return (
    <View style={{ flex: 1 }}>
      {!view && <Stack.Screen options={{ title: 'Wallet' }} />}
      {view ? (
        <Page
          view={view}
          open={openView}
          savedAddress={savedAddress}
          onSaveAddress={setSavedAddress}
          // Only the deposit sheet opens the page for a new address, and it continues afterwards.
          onDone={view.kind === 'add-address' ? closeTopView : goHome}
          goHome={goHome}
        />
      ) : isForDeposit && sheet === 'deposit' ? null : (
        <WalletHome
          onDeposit={() => setSheet('deposit')}
          onWithdraw={() => setSheet('withdraw')}
          onExplainClearing={() => setSheet('clearing')}
          onAddAccount={() => open({ kind: 'add-account' })}
          onOpenAccount={account => open({ kind: 'account', account })}
          onOpenActivity={() => open({ kind: 'activity' })}
          onOpenLimits={() => open({ kind: 'limits' })}
        />
      )}
      <DepositSheet
        visible={sheet === 'deposit'}
        isHidden={view !== undefined}
        immediate={isForDeposit}
        shortfall={shortfall}
        onClose={isForDeposit ? onClose : closeSheet}
        onAddAccount={() => openView({ kind: 'add-account' })}
        onAddAddress={onAdded => openView({ kind: 'add-address', onAdded })}
      />
      <WithdrawSheet
        visible={sheet === 'withdraw'}
        onClose={closeSheet}
        onConnectBank={() => open({ kind: 'link-bank' })}
      />
      <ClearingSheet visible={sheet === 'clearing'} onClose={closeSheet} />
    </View>
  )
}

type PageProps = Omit<ViewProps, 'kind'> & {
  view: WalletView
  /** Closes all open pages and sheets. */
  goHome: () => void
}

function Page({ view, goHome, ...shared }: PageProps) {
  // TypeScript can't tell that the component found for `view.kind` accepts the props of this view.
  const View = VIEWS[view.kind] as ComponentType<WalletView & Omit<ViewProps, 'kind'>>
  return (
    <>
      <ContentContainer>
        <UncoveredView>
          <Pressable
            role="button"
            aria-label="Back to the wallet"
            onPress={goHome}
            style={{ alignSelf: 'flex-start', paddingVertical: 12 }}
          >
            <Text variant="bodyMedium" color="link">
              ‹ Wallet
            </Text>
          </Pressable>
        </UncoveredView>
      </ContentContainer>
      <Suspense fallback={<Spinner style={{ padding: 48 }} />}>
        <View key={view.kind} {...view} {...shared} />
      </Suspense>
    </>
  )
}
