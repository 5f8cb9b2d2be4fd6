import { type controlsOf, minutesToStart } from './controls'

export type Game = {
  contest_id: string
  title: string
  outcomes: { order_context_hash: string; market: string; side: string; line: number }[]
}

type Placed = { order_context: { order_ids: [string] } }

/** Returns a team name that no other test uses. */
const uniqueTeamName = (team: string) => `${team} ${crypto.randomUUID().slice(0, 8)}`

type Controls = Pick<ReturnType<typeof controlsOf>, 'control' | 'newPlayer'>

/** Returns functions that create games for one test, and that place other players' orders on them. */
export function gamesOf({ control, newPlayer }: Controls) {
  /** Creates a game without any orders. */
  const newGame = (details: object = {}) => control<Game>('/games', details)

  /** Places a buy order, as another device of this player would. Returns the order's ID. */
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

  /** Places a buy order on the outcome with this market and side, at another line if one is given. */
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
    /**
     * Creates a game for today. `board` is the URL of its league's board, filtered by the away team. It shows
     * this game alone, unless other games have the same away team.
     */
    async gameOnBoard({ away = uniqueTeamName('Visitors'), league_id = '11' } = {}) {
      const home = uniqueTeamName('Hosts')
      const starts_in_minutes = minutesToStart()
      const game = await newGame({ league_id, starts_in_minutes, away, home })
      const board = `/markets?league_id=${league_id}&q=${encodeURIComponent(away)}`
      return { game, away, home, board }
    },
    /** Has another player bid on an outcome. A bid of 60¢ offers the opposite outcome at 40¢. */
    async bid(game: Game, market: string, side: string, price: number, line?: number) {
      await buy(await newPlayer({ cash: 100 }), game, [market, side, line], price, 20)
    },
  }
}
