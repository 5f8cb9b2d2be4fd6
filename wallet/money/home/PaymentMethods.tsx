/*
 * Lists the player's linked payment methods, with a placeholder, a retry row or a hint in their
 * place when there is nothing to list. The parent owns the data and the navigation; this component
 * picks what to show from `methods` and `hasFailed`.
 */
import type { PaymentAccount } from '@quorvex/api'
import { RetryRow } from '@quorvex/frame'
import {
  Badge,
  Button,
  Card,
  HStack,
  Icon,
  SectionHeader,
  Skeleton,
  Text,
  VStack,
} from '@quorvex/ui'
import { isLinkedBank } from '@quorvex/wallet/core'

type PaymentMethodsProps = {
  /** Undefined until they have been loaded. */
  methods?: PaymentAccount[]
  /**
   * Matters only while `methods` is undefined. Accounts that are present are shown whatever this
   * says, so the parent may pass a flag that is also true after a successful load.
   */
  hasFailed: boolean
  onRetry: () => void
  onAdd: () => void
  onOpen: (account: PaymentAccount) => void
}

export function PaymentMethods({
  methods,
  hasFailed,
  onRetry,
  onAdd,
  onOpen,
}: PaymentMethodsProps) {
  return (
    <VStack>
      <SectionHeader
        title="Payment methods"
        right={<Button title="Add" variant="link" onPress={onAdd} />}
      />
      {!methods && !hasFailed ? (
        <Skeleton.List count={2} height={72} />
      ) : !methods ? (
        <RetryRow message="Couldn't load your payment methods." onRetry={onRetry} />
      ) : methods.length === 0 ? (
        <Text color="textSecondary">
          Nothing linked yet. Add a card to deposit, or connect a bank to deposit and withdraw.
        </Text>
      ) : (
        methods.map(account => (
          <Card key={account.account_id} padding="md" onPress={() => onOpen(account)}>
            <HStack>
              <VStack gap="xs" flex={1}>
                <Text variant="bodyMedium">{account.account_label}</Text>
                <Text variant="caption" color="textSecondary">
                  {isLinkedBank(account) ? 'Deposit & withdraw' : 'Deposit only'}
                </Text>
              </VStack>
              {account.default_account && <Badge label="Default" />}
              {account.status !== 'active' && (
                <Badge label={STATUS_LABELS[account.status] ?? account.status} tone="warning" />
              )}
              <Icon name="chevron-right" size={16} color="textTertiary" />
            </HStack>
          </Card>
        ))
      )}
    </VStack>
  )
}

/**
 * Statuses without an entry appear as they are, through the fallback at the badge. 'active' needs
 * no entry, since an active account gets no status badge. The constant is declared below the
 * component that uses it, which works because it is read during rendering, after the module has
 * been evaluated.
 */
const STATUS_LABELS: Partial<Record<PaymentAccount['status'], string>> = {
  redirect: 'Connecting',
  verify: 'Verify',
  suspended: 'Inactive',
}
