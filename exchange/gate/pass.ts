import type { BalanceKind } from '@quorvex/frame/player'

declare const passed: unique symbol

/**
 * What an open gate hands out: the balance that pays, and may. Every write that costs money asks for it, so none
 * leaves without having been through the gate, nor takes from another balance than the gate spoke of.
 */
export type Pass = { paidFrom: BalanceKind; readonly [passed]: true }
