import type { PaymentAccount, WalletSettings } from '@quorvex/api'
import { useWalletAccounts } from '@quorvex/frame/player'
import { Badge, Card, EmptyState, HStack, Spinner, Text, useTheme, VStack } from '@quorvex/ui'
import { useSettingsQuery } from '@quorvex/wallet/core'
import { BankInstantIcon, CreditCardIcon, CryptoIcon } from '@quorvex/wallet/kit'
import { placeholderOf } from '../../identity/bankLink/linkedBank'
import { ViewPage } from '../../ViewPage'
import type { ViewProps } from '../../views/viewProps'
import { Tile } from '../Tile'

export function AddAccount({ restrictTo, open }: ViewProps<'add-account'>) {
  const { data: settings } = useSettingsQuery()
  const { data: accounts, isFetched, refetch } = useWalletAccounts()
  // Whether a bank can be linked is known from the accounts.
  if (!settings || !isFetched) return <Spinner style={{ padding: 48 }} />
  if (!accounts) return <EmptyState title="We could not read your accounts." onRetry={refetch} />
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

const VIEW_OF = { ibt: 'link-bank', card: 'add-card', crypto: 'add-crypto' } as const

type NewAccountType = keyof typeof VIEW_OF

type AddAccountSelectorProps = {
  settings: WalletSettings
  accounts: PaymentAccount[]
  onSelect: (type: NewAccountType) => void
  restrictTo?: string[]
}

/** The kinds of payment method that this player can add. */
export function AddAccountSelector({
  settings,
  accounts,
  onSelect,
  restrictTo,
}: AddAccountSelectorProps) {
  const { colors } = useTheme().theme
  const isOffered = {
    ibt: placeholderOf(accounts) !== undefined,
    card: Boolean(settings.allow_cards),
    crypto: Boolean(settings.allow_crypto),
  }
  const isForBanks =
    restrictTo?.length === 2 && ['ach', 'ibt'].every(type => restrictTo.includes(type))
  return (
    <VStack gap="md" paddingY="lg">
      <Text variant="h2" role="heading" aria-level={2}>
        {isForBanks ? 'Add Bank Account' : 'Add Account'}
      </Text>
      {CHOICES.filter(({ type }) => isOffered[type] && (restrictTo?.includes(type) ?? true)).map(
        ({ type, title, description, Icon, recommended }) => (
          <Card
            key={type}
            onPress={() => onSelect(type)}
            style={recommended && { borderWidth: 1, borderColor: colors.primary }}
          >
            <HStack align="flex-start">
              <Tile color={recommended ? colors.primary : colors.surfaceMuted}>
                <Icon color={recommended ? colors.textInverse : colors.textSecondary} />
              </Tile>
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
        ),
      )}
    </VStack>
  )
}

type Choice = {
  type: NewAccountType
  title: string
  description: string
  Icon: typeof CryptoIcon
  recommended?: boolean
}

const CHOICES: Choice[] = [
  {
    type: 'ibt',
    title: 'Instant Bank Transfer',
    description: 'Link your bank securely via Plaid. Fastest setup.',
    Icon: BankInstantIcon,
    recommended: true,
  },
  {
    type: 'card',
    title: 'Credit / Debit Card',
    description: 'Add a Visa, Mastercard, Amex, or Discover card.',
    Icon: CreditCardIcon,
  },
  {
    type: 'crypto',
    title: 'Cryptocurrency',
    description: 'Deposit USDC stablecoin from any wallet. Near-instant on L2 networks.',
    Icon: CryptoIcon,
  },
]
