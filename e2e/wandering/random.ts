/** A random number generator: the same seed always gives the same sequence. */
export class Chance {
  private state: number

  constructor(seed: string) {
    this.state = [...seed].reduce((hash, letter) => {
      return Math.imul(hash ^ letter.charCodeAt(0), 0x01000193)
    }, 0x811c9dc5)
  }

  /** Returns a number from 0 up to, but not including, 1. */
  next(): number {
    this.state = (this.state + 0x6d2b79f5) | 0
    let mixed = Math.imul(this.state ^ (this.state >>> 15), 1 | this.state)
    mixed = (mixed + Math.imul(mixed ^ (mixed >>> 7), 61 | mixed)) ^ mixed
    return ((mixed ^ (mixed >>> 14)) >>> 0) / 2 ** 32
  }

  /** Returns true with this probability. */
  happens = (share: number) => this.next() < share

  between = (low: number, high: number) => Math.floor(low + this.next() * (high - low + 1))

  pick<Item>(items: readonly Item[], weigh: (item: Item) => number = () => 1): Item {
    const weights = items.map(weigh)
    const total = weights.reduce((sum, weight) => sum + weight, 0)
    let left = this.next() * total
    const index = weights.findIndex(weight => {
      left -= weight
      return left < 0
    })
    const item = items[index < 0 ? items.length - 1 : index]
    if (item === undefined) throw new Error('There is nothing to choose from.')
    return item
  }
}
