import type { ItemOrder, PaymentAccount, PlayerAddress } from '@quorvex/api'

/** The wallet's pages except its home page, with the props of each. */
type Views = {
  checkout: { order: ItemOrder; accountId?: string }
  'add-account': { restrictTo?: string[] }
  'add-card': object
  'add-ach': object
  'add-crypto': object
  'link-bank': object
  'verify-ach': { account: PaymentAccount }
  account: { account: PaymentAccount }
  'account-limit': { account: PaymentAccount }
  'account-snooze': { account: PaymentAccount }
  'add-address': { onAdded: (address: PlayerAddress) => void }
  activity: object
  limits: object
}
export type ViewKind = keyof Views

export type WalletView = { [Kind in ViewKind]: { kind: Kind } & Views[Kind] }[ViewKind]

export type ViewProps<Kind extends ViewKind = ViewKind> = Views[Kind] & {
  kind: Kind
  open: (view: WalletView) => void
  /** The billing address that the player has just added. The next new card or bank uses it. */
  savedAddress?: PlayerAddress
  onSaveAddress: (address: PlayerAddress | undefined) => void
  /** Called when the player has finished or cancelled. */
  onDone: () => void
}
