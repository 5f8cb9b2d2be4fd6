import { CONTEST_DEEDS } from '@quorvex/exchange/engagements'
import { ORDER_KINDS } from '@quorvex/exchange/orders'
import type { MoneyWrites } from '@quorvex/frame/writes'
import { TRANSFER } from '@quorvex/wallet/money'

/** All that move money: what became of them is found out also after a reload. */
export const MONEY_WRITES: MoneyWrites = { ...ORDER_KINDS, ...CONTEST_DEEDS, transfer: TRANSFER }
