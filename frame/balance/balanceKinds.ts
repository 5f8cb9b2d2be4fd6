import type { BalanceKind } from '@quorvex/frame/player'
import { formatMoney, type Theme, withAlpha } from '@quorvex/ui'

/**
 * How the screens and screen readers name the three balances. `BALANCES` contains what the
 * services need to know about them.
 */
export const BALANCE_LABELS = {
  cash: { currency: 'USD', mark: '$', spokenName: 'Cash', source: 'cash', label: 'Cash' },
  promo: {
    currency: 'P',
    mark: 'P',
    spokenName: 'Promo funds',
    source: 'promo funds',
    label: 'Promo bucks',
  },
  zelto: {
    currency: 'Z',
    mark: 'Z',
    spokenName: 'Zelto Coins',
    source: 'Zelto Coins',
    label: 'Zelto Coins',
  },
} as const satisfies Record<BalanceKind, object>

/** Formats an amount for a line of text, which can't contain the coin icon: "Z12.50". */
export function formatMoneyWithMark(amount: number, mark: string): string {
  return formatMoney(amount).replace('$', mark)
}

export function balanceColors({ colors }: Theme, kind: BalanceKind) {
  const tinted = (color: string) => ({ background: withAlpha(color, 0.14), chevron: color })
  const colorsByKind: Record<BalanceKind, { background: string; chevron: string }> = {
    cash: { background: colors.surfaceMuted, chevron: colors.textTertiary },
    promo: tinted(colors.info),
    zelto: tinted(colors.brandAccent),
  }
  return colorsByKind[kind]
}
