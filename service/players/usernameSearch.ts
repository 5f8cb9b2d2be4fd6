type Named = { username: string }

/**
 * Matches players by username only. If a search also matched real names, strangers
 * could guess them letter by letter.
 */
export function usernameSearch(text: string) {
  const wanted = text.trim().replace(/^@/, '').toLowerCase()
  const isExactMatch = ({ username }: Named) => wanted !== '' && username.toLowerCase() === wanted
  return {
    isWhole: isExactMatch,
    matches: ({ username }: Named) => username.toLowerCase().startsWith(wanted),
    /** Sorts an exact match first, because it could get lost among many longer names. */
    exactMatchFirst: (one: Named, other: Named) =>
      Number(isExactMatch(other)) - Number(isExactMatch(one)),
  }
}
