/**
 * A contract pays $1. The buyers of its two opposite outcomes put that dollar up together, each at
 * their own price.
 *
 * Contracts are counted in hundredths, "units", each of which pays one cent: $20 at 30¢ buy 6,667
 * units, or 66.67 contracts, and the other side pays the remaining $46.67. So both stakes are whole
 * cents, and a winner gets exactly what the two have put in. Rounding moves a price by less than a
 * cent of money, and never makes or loses any.
 */
export type Party =
  /** Money, in cents, to buy contracts with. */
  | { kind: 'buy'; open: number }
  /** Contracts of the opposite outcome, in units, to be sold. */
  | { kind: 'sale'; open: number }

/** What the contracts cost on each side, in cents. Their sum is the units. */
export type Shares = { own: number; others: number }

/** The most that two parties can do with each other, if that is anything at all. */
export function deal(price: number, party: Party, counterparty: Party): Shares | undefined {
  const wanted = most(price, party)
  const shares = covers(counterparty, swap(wanted)) ? wanted : swap(most(100 - price, counterparty))
  return shares.own > 0 && shares.others > 0 ? shares : undefined
}

/** What the other side puts up when one side spends `stake`, in cents. */
export function counterStake(price: number, stake: number): number {
  return Math.round((stake * (100 - price)) / price)
}

/** Whether the party is left with too little for even a unit that costs both sides something. */
export function isSpent(price: number, party: Party): boolean {
  const { own, others } = most(price, party)
  return own <= 0 || others <= 0
}

/** All that the party could take at its price if the counterparty had no end. */
function most(price: number, { kind, open }: Party): Shares {
  if (kind === 'buy') return { own: open, others: counterStake(price, open) }
  const own = Math.round((open * price) / 100)
  return { own, others: open - own }
}

function covers({ kind, open }: Party, { own, others }: Shares): boolean {
  return kind === 'buy' ? own <= open : own + others <= open
}

function swap({ own, others }: Shares): Shares {
  return { own: others, others: own }
}
