/** How often pushed games are looked at: no eye follows more changes, and a slow phone can scroll in between. */
export const GAMES_REST_MS = 1_000

/**
 * A busy board is sent hundreds of games a second, each with all of its offers. Everything else goes through
 * at once; of each game only the latest push is handed on, and they come together.
 *
 * Browsers run it beside the page, from its text: it may use nothing from outside.
 */
export function latestGames(tell: (texts: string[]) => void, restMs: number) {
  const GAME = /^\{"type":"V2_CONTEST_UPDATE",("contest_id":"\w+","contest_type":"\w+")/
  const latest = new Map<string, string>()
  let isResting = false

  const handOver = () => {
    isResting = latest.size > 0
    if (!isResting) return
    tell(Array.from(latest.values()))
    latest.clear()
    setTimeout(handOver, restMs)
  }

  return (text: string) => {
    const game = GAME.exec(text)?.[1]
    if (!game) return tell([text])
    latest.set(game, text)
    if (!isResting) handOver()
  }
}
