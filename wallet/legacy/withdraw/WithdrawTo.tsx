/*
 * Renders the receiving banks as selectable tiles, or an invitation to link one if the list is
 * empty. It keeps no selection of its own: a press hands the account to onChoose, and the parent
 * passes the chosen one back. Filtering and sorting are done before the list gets here.
 */
import type { PaymentAccount } from '@quorvex/api'
import { Button, StarIcon, Text, useTheme, View } from '@quorvex/wallet/kit'
import { AccountTile, AccountTiles } from '@quorvex/wallet/money'

type WithdrawToProps = {
  accounts: PaymentAccount[]
  /**
   * Compared by account_id rather than by identity, because the form may hold a merged copy of the
   * account after its bank details were saved.
   */
  chosen?: PaymentAccount
  onChoose: (account: PaymentAccount) => void
  /**
   * Without it, the empty state shows its text but no button.
   */
  onAddAccount?: () => void
}

/** Lets the player choose the bank that receives the money. */
export function WithdrawTo({ accounts, chosen, onChoose, onAddAccount }: WithdrawToProps) {
  return (
    <View gap="xs">
      <Text variant="label" color="secondary">
        Withdraw To
      </Text>
      {accounts.length === 0 ? (
        <View variant="card" padding="md" gap="sm" bordered>
          <Text>To withdraw funds, link your bank via Plaid for instant transfers.</Text>
          {onAddAccount && (
            <Button size="sm" onPress={onAddAccount}>
              Link Bank with Plaid
            </Button>
          )}
        </View>
      ) : (
        <AccountTiles label="Withdraw To" onAddAccount={onAddAccount}>
          {accounts.map(account => (
            <WithdrawToCard
              key={account.account_id}
              account={account}
              isSelected={account.account_id === chosen?.account_id}
              onPress={() => onChoose(account)}
            />
          ))}
        </AccountTiles>
      )}
    </View>
  )
}

type WithdrawToCardProps = { account: PaymentAccount; isSelected: boolean; onPress: () => void }

function WithdrawToCard(props: WithdrawToCardProps) {
  const { theme } = useTheme()
  // Such an account can still be chosen, since the form then leads to its verification. Its tile
  // asks for action and leaves out the star, even if it is the default account.
  const isWaiting = props.account.status === 'verify'
  return (
    <AccountTile {...props} needsAction={isWaiting}>
      {isWaiting ? (
        <Text variant="caption" bold color="warning">
          Needs Verification
        </Text>
      ) : (
        <Text variant="caption" color="success">
          ⚡ Instant
        </Text>
      )}
      {!isWaiting && props.account.default_account && (
        <StarIcon size={10} filled color={theme.colors.status.warning} />
      )}
    </AccountTile>
  )
}
