/** One text frame of the realtime socket: the type, and its fields beside it. */
export type Frame = { type: string } & Record<string, unknown>

export type Room = `contest:${string}` | `board:${string}` | `orderbook:${string}`

export type Push =
  | { player: string; frame: Frame }
  | { room: Room; frame: Frame }
  /** Each watcher of prices gets the quotes of the outcomes that it watches. */
  | { prices: { order_context_hash: string }[] }

/**
 * Pushes wait here until the call that caused them has been answered: the player who acted learns
 * the outcome from the answer, and the news only confirms it.
 */
export class Outbox {
  private waiting: Push[] = []
  deliver: (push: Push) => void = () => {}

  send(push: Push) {
    this.waiting.push(push)
  }

  flush() {
    const pushes = this.waiting
    this.waiting = []
    for (const push of pushes) this.deliver(push)
  }
}
