export type Currency = 'USD' | 'P' | 'Z'

export type MoneyOptions = {
  /** Only dollars get a symbol. `MoneyText` shows the letter of the other currencies. */
  currency?: Currency
  /** Shortens amounts from 10,000 on to thousands, millions or billions, such as "$12.3k". */
  compact?: boolean
  showSign?: boolean
  hideZeroCents?: boolean
}

const UNITS = [
  { size: 1e9, suffix: 'b' },
  { size: 1e6, suffix: 'm' },
  { size: 1e3, suffix: 'k' },
]

const COMPACT_FROM = 10_000

export function formatMoney(amount: number, options: MoneyOptions = {}): string {
  const { currency = 'USD', compact = false, showSign = false, hideZeroCents = false } = options
  const size = Math.abs(amount)
  const sign = amount < 0 ? '−' : showSign && amount > 0 ? '+' : ''
  const symbol = currency === 'USD' ? '$' : ''
  return sign + symbol + (compact && size >= COMPACT_FROM ? short(size) : full(size, hideZeroCents))
}

function short(amount: number): string {
  const { size, suffix } = UNITS.find(unit => amount >= unit.size) ?? { size: 1, suffix: '' }
  const quotient = amount / size
  return (quotient >= 100 ? Math.round(quotient) : Math.round(quotient * 10) / 10) + suffix
}

function full(amount: number, hideZeroCents: boolean): string {
  // Not `Intl.NumberFormat`, which formats 1.005 as 1.01. The number's exact value is lower: 1.00499…
  const [dollars = '', cents] = amount.toFixed(2).split('.')
  const grouped = dollars.replace(/\B(?=(\d{3})+$)/g, ',')
  return hideZeroCents && Number.isInteger(amount) ? grouped : `${grouped}.${cents}`
}
