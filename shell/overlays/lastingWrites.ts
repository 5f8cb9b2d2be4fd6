import { CONTEST_DEEDS } from '@quorvex/exchange/engagements'
import { ORDER_KINDS } from '@quorvex/exchange/orders'
import { APPROVAL, TRANSFER } from '@quorvex/wallet/money'

/** What is told of also after a reload. */
export const LASTING_WRITES = [...ORDER_KINDS, ...CONTEST_DEEDS, TRANSFER, APPROVAL]
