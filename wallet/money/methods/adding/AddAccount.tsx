/*
 * Lets the player pick which kind of payment method to add, and opens the view for that kind.
 * AddAccount loads the wallet's settings and the existing accounts, since both decide what is
 * offered. AddAccountSelector gets them as props, filters the methods and reports the pick through
 * onSelect.
 */
import type { PaymentAccount, WalletSettings } from '@quorvex/api'
import { useWalletAccounts } from '@quorvex/frame/player'
import { Badge, Card, EmptyState, HStack, Spinner, Text, useTheme, VStack } from '@quorvex/ui'
import { ADDABLE_METHODS, type NewMethodType, useWalletSettingsQuery } from '@quorvex/wallet/core'
import { getAccountTypeIcon } from '@quorvex/wallet/kit'
import { placeholderOf } from '../../identity/bankLink/linkedBank'
import { ViewHeading } from '../../ViewHeading'
import { ViewPage } from '../../ViewPage'
import type { ViewProps } from '../../views/viewProps'
import { IconCircle } from '../IconCircle'

export function AddAccount({ restrictTo, open }: ViewProps<'add-account'>) {
  const { data: settings } = useWalletSettingsQuery()
  const { data: accounts, isFetched, refetch } = useWalletAccounts()
  // Wait for the accounts too: they tell whether a bank can be linked.
  if (!settings || !isFetched) return <Spinner style={{ padding: 48 }} />
  // Fetching has ended without any data here, so the player gets a way to retry instead of an
  // endless spinner.
  if (!accounts) return <EmptyState title="Couldn't load your accounts" onRetry={refetch} />
  return (
    <ViewPage>
      <AddAccountSelector
        settings={settings}
        accounts={accounts}
        restrictTo={restrictTo}
        onSelect={type => open({ kind: VIEW_OF[type] })}
      />
    </ViewPage>
  )
}

/**
 * Maps each method to the view that adds it. The satisfies clause makes a method without a view a
 * type error, and the const assertion keeps the view names as literals for open.
 */
const VIEW_OF = {
  ibt: 'link-bank',
  card: 'add-card',
  crypto: 'add-crypto',
} as const satisfies Record<NewMethodType, string>

type AddAccountSelectorProps = {
  settings: WalletSettings
  accounts: PaymentAccount[]
  onSelect: (type: NewMethodType) => void
  /**
   * When given, only methods whose type is in this list can be offered.
   */
  restrictTo?: string[]
}

/** Lists the kinds of payment method that the player can add. */
export function AddAccountSelector({
  settings,
  accounts,
  onSelect,
  restrictTo,
}: AddAccountSelectorProps) {
  const { colors } = useTheme().theme
  // A method has to pass the caller's restriction first. After that, "ibt" depends on the existing
  // accounts: it is offered only if placeholderOf finds something among them. Other methods depend
  // on their permission, and one without a permission is open to everybody.
  const offered = ADDABLE_METHODS.filter(({ type, permission }) => {
    if (restrictTo && !restrictTo.includes(type)) return false
    // The setting has to be exactly true, so a missing one hides the method.
    return type === 'ibt'
      ? placeholderOf(accounts) !== undefined
      : !permission || settings[permission.setting] === true
  })
  // This affects only the heading. The list must hold exactly these two types, in either order:
  // ["ibt", "ach"] matches, but adding "card" to it brings back the general title.
  const isForBanks =
    restrictTo?.length === 2 && ['ach', 'ibt'].every(type => restrictTo.includes(type))
  return (
    <VStack gap="md" paddingY="lg">
      <ViewHeading title={isForBanks ? 'Add Bank Account' : 'Add Account'} />
      {offered.map(({ type, account_type, title, description }) => {
        // The recommended method stands out by its border, its icon colors and a badge. Its place
        // in the list stays that of ADDABLE_METHODS.
        const recommended = type === 'ibt'
        return (
          <Card
            key={type}
            onPress={() => onSelect(type)}
            style={recommended && { borderWidth: 1, borderColor: colors.primary }}
          >
            <HStack align="flex-start">
              <IconCircle color={recommended ? colors.primary : colors.surfaceMuted}>
                {getAccountTypeIcon(
                  account_type,
                  type === 'ibt' ? 'ibf' : undefined,
                  20,
                  recommended ? colors.textInverse : colors.textSecondary,
                )}
              </IconCircle>
              <VStack gap="xs" flex={1}>
                <HStack gap="sm" style={{ flexWrap: 'wrap' }}>
                  <Text variant="bodyMedium">{title}</Text>
                  {recommended && <Badge label="Recommended" />}
                </HStack>
                <Text variant="caption" color="textSecondary">
                  {description}
                </Text>
              </VStack>
            </HStack>
          </Card>
        )
      })}
    </VStack>
  )
}
