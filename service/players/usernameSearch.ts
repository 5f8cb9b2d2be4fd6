type Named = { username: string }

/** By nothing else are players found: a search that knew more would tell their real name, letter by letter. */
export function usernameSearch(text: string) {
  const wanted = text.trim().replace(/^@/, '').toLowerCase()
  const isWhole = ({ username }: Named) => wanted !== '' && username.toLowerCase() === wanted
  return {
    isWhole,
    finds: ({ username }: Named) => username.toLowerCase().startsWith(wanted),
    /** Among many names that begin like it, a whole one would never be seen. */
    wholeFirst: (one: Named, other: Named) => Number(isWhole(other)) - Number(isWhole(one)),
  }
}
