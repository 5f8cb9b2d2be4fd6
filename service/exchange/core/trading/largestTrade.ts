// A contract pays $1 if its outcome comes true. The buyers of two opposite outcomes pay that dollar
// together, each at their own price.
//
// Contracts are counted in hundredths, called units. Each unit pays one cent. For example, $20 at 30¢ buys
// 6,667 units, or 66.67 contracts, and the other side pays the remaining $46.67. So both stakes are whole
// cents, and the winner gets exactly what the two have paid. Rounding shifts less than a cent from one side
// to the other, and never creates or loses money.

/** One side of a trade, with what it has left to trade. */
export type Party =
  /** `open` is the money to buy contracts with, in cents. */
  | { kind: 'buy'; open: number }
  /** `open` is the number of units to sell. The seller gains if the sold outcome doesn't come true. */
  | { kind: 'sale'; open: number }

/** What the contracts cost on each side, in cents. The sum is the number of units. */
export type Shares = { own: number; others: number }

/** Returns the largest trade that two parties can make at a price, or undefined if they can't trade at all. */
export function largestTrade(price: number, party: Party, counterparty: Party): Shares | undefined {
  const wanted = maxShares(price, party)
  const shares = covers(counterparty, swap(wanted))
    ? wanted
    : swap(maxShares(100 - price, counterparty))
  return shares.own > 0 && shares.others > 0 ? shares : undefined
}

/** Returns what the other side pays when one side pays `stake`, in cents. */
export function counterStake(price: number, stake: number): number {
  return Math.round((stake * (100 - price)) / price)
}

/** Whether the party has too little left to trade even one unit that costs both sides something. */
export function isSpent(price: number, party: Party): boolean {
  const { own, others } = maxShares(price, party)
  return own <= 0 || others <= 0
}

/** Returns the largest trade that the party could make at this price if the other party had no limit. */
function maxShares(price: number, { kind, open }: Party): Shares {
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
