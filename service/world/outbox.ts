/** One text frame of the realtime socket: the type, and its fields beside it. */
export type Frame = { type: string } & Record<string, unknown>

export type Room = `contest:${string}` | `board:${string}` | `orderbook:${string}`

export type Push =
  | { player: string; frame: Frame }
  /** The player's balance, as it is when the push goes out. The ledger sends these. */
  | { balanceOf: string }
  /**
   * A frame that isn't the same for all is made for each listener, or not, where one may not hear of
   * it; visitors have no id.
   */
  | { room: Room; frame: Frame | ((player_id?: string) => Frame | undefined) }
  /** Each watcher of prices gets the quotes of the outcomes that it watches. */
  | { prices: { order_context_hash: string }[] }

/**
 * Pushes wait here until the call that caused them has been answered: the player who acted learns
 * the outcome from the answer, and the news only confirms it.
 *
 * What concerns a player goes first, then the balances, then what everybody sees. Within each of
 * these, pushes keep the order in which they were sent.
 */
export class Outbox {
  private toPlayers: Push[] = []
  private balances = new Set<string>()
  private toRooms: Push[] = []
  deliver: (push: Push) => void = () => {}

  send(push: Push) {
    if ('balanceOf' in push) {
      this.balances.add(push.balanceOf)
    } else if ('player' in push) {
      this.toPlayers.push(push)
      // Whoever hears of a trade hears of the money too.
      if (push.frame.type === 'V2_PORTFOLIO_UPDATE') this.balances.add(push.player)
    } else {
      this.toRooms.push(push)
    }
  }

  flush() {
    const pushes = [
      ...this.toPlayers,
      ...[...this.balances].map(balanceOf => ({ balanceOf })),
      ...this.toRooms,
    ]
    this.toPlayers = []
    this.balances.clear()
    this.toRooms = []
    for (const push of pushes) this.deliver(push)
  }
}
