import type { ItemOrder, PaymentAccount, PlayerAddress } from '@quorvex/api'

/** The wallet's pages besides its home, with what each is opened for. */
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
  /** The billing address saved since the wallet was opened, for the next card or bank. */
  savedAddress?: PlayerAddress
  onSaveAddress: (address: PlayerAddress | undefined) => void
  /** What the page was opened for is done, or given up. */
  onDone: () => void
}
