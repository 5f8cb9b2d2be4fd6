/** Returns a number from 0 up to, but not including, 1. */
export type Random = () => number

/** Returns a small, fast generator that repeats the same numbers for the same seed. */
export function seededRandom(seed: number): Random {
  let state = seed
  return () => {
    state = (state * 1_664_525 + 1_013_904_223) % 2 ** 32
    return state / 2 ** 32
  }
}

/** Returns a seeded generator of whole numbers from 0 up to, but not including, `below`. */
export function seededInteger(seed: number): (below: number) => number {
  const random = seededRandom(seed)
  return below => Math.floor(random() * below)
}

export function pick<Item>(random: Random, items: readonly Item[]): Item | undefined {
  return items[Math.floor(random() * items.length)]
}
