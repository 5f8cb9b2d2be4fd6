import { type controlsOf, minutesToStart } from './controls'

export type Game = {
  contest_id: string
  title: string
  outcomes: { order_context_hash: string; market: string; side: string; line: number }[]
}

type Placed = { order_context: { order_ids: [string] } }

/** Of a team that plays in no other test. */
const newName = (team: string) => `${team} ${crypto.randomUUID().slice(0, 8)}`

type Controls = Pick<ReturnType<typeof controlsOf>, 'control' | 'newPlayer'>

/** Games of a test's own, and what others do on them. */
export function gamesOf({ control, newPlayer }: Controls) {
  /** A new one, on which nobody has offered anything yet. */
  const newGame = (details: object = {}) => control<Game>('/games', details)

  /** Places a buy, as another device of this player would. Answers the order's id. */
  async function place(
    { player_id }: { player_id: string },
    order_context_hash: string,
    order: { price: number; amount: number; h2h_id?: string },
  ) {
    const { order_context } = await control<Placed>('/orders', {
      player_id,
      order_context_hash,
      ...order,
    })
    return order_context.order_ids[0]
  }

  /** The same, for an outcome by its name. */
  function buy(
    player: { player_id: string },
    game: Game,
    [market, side, line]: readonly [market: string, side: string, line?: number],
    price: number,
    amount: number,
    details: object = {},
  ) {
    const outcome = game.outcomes.find(each => each.market === market && each.side === side)
    const key = outcome?.order_context_hash ?? ''
    const order_context_hash = line === undefined ? key : key.replace(/[^:]+$/, String(line))
    return place(player, order_context_hash, { price, amount, ...details })
  }

  return {
    newGame,
    place,
    buy,
    /** One on today's board of its league, alone there by the name of its away team unless that is given. */
    async gameOnBoard({ away = newName('Visitors'), league_id = '11' } = {}) {
      const home = newName('Hosts')
      const starts_in_minutes = minutesToStart()
      const game = await newGame({ league_id, starts_in_minutes, away, home })
      const board = `/markets?league_id=${league_id}&q=${encodeURIComponent(away)}`
      return { game, away, home, board }
    },
    /** Somebody bids for an outcome, which offers the other side at the rest of the dollar. */
    async bid(game: Game, market: string, side: string, price: number, line?: number) {
      await buy(await newPlayer({ cash: 100 }), game, [market, side, line], price, 20)
    },
  }
}
