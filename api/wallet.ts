import { serverMessage } from './transport/errorHandlers'
import { path } from './transport/path'
import { service } from './transport/service'
import type { JsonObject } from './transport/wire'
import type {
  AccountLimit,
  AccountSnooze,
  AchDetail,
  CardDetail,
  CatalogItem,
  CryptoDetail,
  DepositLimit,
  ItemOrder,
  PaymentAccount,
  PaymentTransaction,
  WalletOrdersPage,
  WalletSettings,
  WithdrawLimit,
} from './walletRecords'

export type * from './walletRecords'

const payments = service('WALLET_SVC_API')

type SettingsResponse = { wallet_settings: WalletSettings }

export function getWalletSettings() {
  return payments
    .getAs<SettingsResponse>('/v1/settings/me')
    .catch(serverMessage('Unable to get wallet settings'))
}

export function agreeToTerms() {
  return payments
    .postAs<Partial<SettingsResponse>>('/v1/settings/terms/agree')
    .catch(serverMessage('Unable to agree to terms'))
}

export function setWalletPin(pin: string) {
  return payments
    .postAs<Partial<SettingsResponse>>('/v1/settings/pin/set', { pin })
    .catch(serverMessage('Unable to set PIN'))
}

export function changeWalletPin(pin: string, new_pin: string) {
  return payments
    .postAs<Partial<SettingsResponse>>('/v1/settings/pin/change', { pin, new_pin })
    .catch(serverMessage('Unable to change PIN'))
}

export function authenticateWalletPin(pin: string) {
  return payments
    .postAs<Partial<SettingsResponse>>('/v1/settings/pin/authenticate', { pin })
    .catch(serverMessage('Unable to authenticate PIN'))
}

export function getMyAccounts() {
  return payments
    .getAs<{ accounts?: PaymentAccount[] }>('/v1/accounts/me')
    .catch(serverMessage('Unable to get accounts'))
}

export function getAccountById(account_id: string) {
  return payments
    .getAs<{ account: PaymentAccount }>(path`/v1/accounts/account/${account_id}`)
    .catch(serverMessage('Unable to get account'))
}

export function updateDefaultAccount(account_id: string) {
  return payments
    .post('/v1/accounts/account/default', { account_id })
    .catch(serverMessage('Unable to update default account'))
}

export function updateAccountDefaultAddress(account_id: string, player_address_id: string) {
  return payments
    .post('/v1/accounts/account/address/default', { account_id, player_address_id })
    .catch(serverMessage('Unable to update default address'))
}

export function addACHAccount(account: PaymentAccount, ach_detail: AchDetail) {
  return payments
    .post('/v1/accounts/account/ach/add', { account, ach_detail })
    .catch(serverMessage('Unable to add ACH account'))
}

export function addACHDetails(account_id: string, routing_number: string, account_number: string) {
  return payments
    .postAs<{ ach_details?: Partial<AchDetail> }>('/v1/accounts/account/ach/details/add', {
      account_id,
      routing_number,
      account_number,
    })
    .catch(serverMessage('Unable to add ACH details'))
}

/** Verifies a bank account by the amounts of the two small deposits that it received. */
export function verifyACHAccount(account_id: string, amount_1: number, amount_2: number) {
  return payments
    .postAs<{ status?: string }>('/v1/accounts/account/ach/verify', {
      account_id,
      amount_1,
      amount_2,
    })
    .catch(serverMessage('Unable to verify ACH account'))
}

export function updateACHAccount(account: PaymentAccount, ach_detail: AchDetail) {
  return payments
    .post('/v1/accounts/account/ach/update', { account, ach_detail })
    .catch(serverMessage('Unable to update ACH account'))
}

export function getACHDetailByAccountId(account_id: string) {
  return payments
    .get(path`/v1/accounts/ach/${account_id}`)
    .catch(serverMessage('Unable to get ACH details'))
}

export function linkACHAccount(account_id: string, player_address_id: string) {
  return payments
    .postAs<{ account: PaymentAccount }>('/v1/accounts/account/ach/link', {
      account_id,
      player_address_id,
    })
    .catch(serverMessage('Unable to link ACH account'))
}

export function addCardAccount(account: PaymentAccount, card_detail: CardDetail) {
  return payments
    .post('/v1/accounts/account/card/add', { account, card_detail })
    .catch(serverMessage('Unable to add card account'))
}

export function getCardDetailByAccountId(account_id: string) {
  return payments
    .get(path`/v1/accounts/card/${account_id}`)
    .catch(serverMessage('Unable to get card details'))
}

export function addCryptoAccount(account: PaymentAccount, crypto_detail: CryptoDetail) {
  return payments
    .postAs<{ account?: PaymentAccount }>('/v1/accounts/account/crypto/add', {
      account,
      crypto_detail,
    })
    .catch(serverMessage('Unable to add crypto account'))
}

export function getCryptoDetailByAccountId(account_id: string) {
  return payments
    .get(path`/v1/accounts/crypto/${account_id}`)
    .catch(serverMessage('Unable to get crypto details'))
}

export function removeAccount(account_id: string) {
  return payments
    .post('/v1/accounts/account/remove', { account_id })
    .catch(serverMessage('Unable to remove account'))
}

export function getMyDepositLimit() {
  return payments
    .getAs<DepositLimit & { player_deposit_limit?: DepositLimit; deposit_limit?: DepositLimit }>(
      '/v1/limits/deposit/me',
    )
    .catch(serverMessage('Unable to get deposit limit'))
}

export function getMyWithdrawLimit() {
  return payments
    .getAs<
      WithdrawLimit & { player_withdraw_limit?: WithdrawLimit; withdraw_limit?: WithdrawLimit }
    >('/v1/limits/withdraw/me')
    .catch(serverMessage('Unable to get withdraw limit'))
}

export function getAccountLimit(account_id: string) {
  return payments
    .getAs<{ account_limit?: AccountLimit }>(path`/v1/limits/account/${account_id}`)
    .catch(serverMessage('Unable to get account limit'))
}

export function createAccountLimit(account_limit: AccountLimit) {
  return payments
    .post('/v1/limits/account/create', { account_limit })
    .catch(serverMessage('Unable to create account limit'))
}

export function removeAccountLimit(account_limit_id: string) {
  return payments
    .post('/v1/limits/account/remove', { account_limit_id })
    .catch(serverMessage('Unable to remove account limit'))
}

export function getAccountSnooze(account_id: string) {
  return payments
    .getAs<{ account_snooze?: AccountSnooze }>(path`/v1/snoozes/account/${account_id}`)
    .catch(serverMessage('Unable to get account snooze'))
}

export function createAccountSnooze(account_snooze: AccountSnooze) {
  return payments
    .post('/v1/snoozes/account/create', { account_snooze })
    .catch(serverMessage('Unable to create account snooze'))
}

export function getItemByIdentifier(identifier: string) {
  return payments
    .getAs<{ item?: CatalogItem }>(path`/v1/items/identifier/${identifier}`)
    .catch(serverMessage('Unable to get item'))
}

export function getItemById(item_id: string) {
  return payments.get(path`/v1/items/item/${item_id}`).catch(serverMessage('Unable to get item'))
}

export function getItemsByIds(item_ids: string[]) {
  return payments
    .postAs<{ items?: CatalogItem[] }>('/v1/items/bulk/get', { item_ids })
    .catch(serverMessage('Unable to get items'))
}

export function getItemsByCatalogId(catalog_id: string) {
  return payments
    .get(path`/v1/items/catalog/${catalog_id}`)
    .catch(serverMessage('Unable to get items by catalog'))
}

export function getTransactionById(transaction_id: string) {
  return payments
    .getAs<{ transaction: PaymentTransaction }>(
      path`/v1/transactions/transaction/${transaction_id}`,
    )
    .catch(serverMessage('Unable to get transaction'))
}

export function cancelTransaction(transaction_id: string, external_id?: string) {
  return payments
    .post('/v1/transactions/transaction/cancel', { transaction_id, external_id })
    .catch(serverMessage('Unable to cancel transaction'))
}

export function capturePayPalTransaction(external_id: string) {
  return payments
    .post('/v1/transactions/transaction/paypal/capture', { external_id })
    .catch(serverMessage('Unable to capture PayPal transaction'))
}

/** `offset` counts pages, not orders. */
export function getMyOrders(offset: number) {
  return payments
    .getAs<WalletOrdersPage>('/v1/orders/me', { offset })
    .catch(serverMessage('Unable to get orders'))
}

export function createOrder(item_order: ItemOrder, transaction: PaymentTransaction) {
  return payments
    .postAs<{ item_order?: ItemOrder; transaction: PaymentTransaction }>(
      '/v1/orders/order/create',
      {
        item_order,
        transaction,
      },
    )
    .catch(serverMessage('Unable to create order'))
}

export function getMyRecurringOrders() {
  return payments
    .get('/v1/orders/recurring/me')
    .catch(serverMessage('Unable to get recurring orders'))
}

export function cancelRecurringOrder(recurring_order_id: string) {
  return payments
    .post('/v1/orders/recurring/cancel', { recurring_order_id })
    .catch(serverMessage('Unable to cancel recurring order'))
}

export function restoreRecurringOrder(recurring_order: JsonObject) {
  return payments
    .post('/v1/orders/recurring/restore', { recurring_order })
    .catch(serverMessage('Unable to restore recurring order'))
}

export function updateRecurringOrder(recurring_order: JsonObject) {
  return payments
    .post('/v1/orders/recurring/update', { recurring_order })
    .catch(serverMessage('Unable to update recurring order'))
}
