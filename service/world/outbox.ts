/** A message of the realtime socket, sent as JSON. */
export type Frame = { type: string } & Record<string, unknown>

export type Room = `contest:${string}` | `board:${string}` | `orderbook:${string}`

/**
 * Returns the frame for one client in a room, or undefined to send none. Visitors, who aren't signed in,
 * have no player id.
 */
export type FrameFor = (player_id?: string, install?: string) => Frame | undefined

export type Push =
  | { player: string; frame: Frame }
  /** Queued when a balance changes. Sends the player's balance as it is when the push goes out. */
  | { balanceOf: string }
  /** If not everybody in the room may see the same, `frame` is a function. */
  | { room: Room; frame: Frame | FrameFor }
  /** Each client gets only the prices of the outcomes that it watches. */
  | { prices: { order_context_hash: string }[] }

/**
 * Holds pushes back until the request that caused them has been answered, so that the player who acted
 * learns the result from the response first.
 *
 * Pushes to single players go first, then balances, then pushes to rooms and prices. Each
 * of these groups keeps its order.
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
      // A portfolio update is always followed by the balance.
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
