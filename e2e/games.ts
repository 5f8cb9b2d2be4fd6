import type { Page } from '@playwright/test'
import { minutesToStart } from './minutesToStart'
import { control, newPlayer } from './service'

export type Game = {
  contest_id: string
  title: string
  outcomes: { order_context_hash: string; market: string; side: string; line: number }[]
}

/** A game of the test's own, on which nobody has offered anything yet. */
export const newGame = (details: object = {}) => control<Game>('/games', details)

/** A game on today's board of its league, alone there by the name of its away team unless that is given. */
export async function gameOnBoard(away = `Visitors ${crypto.randomUUID().slice(0, 8)}`) {
  const home = 'Harbor Hosts'
  const game = await newGame({ league_id: '11', starts_in_minutes: minutesToStart(), away, home })
  return { game, away, home, board: `/markets?league_id=11&q=${encodeURIComponent(away)}` }
}

/** Somebody bids for an outcome, which offers the other side at the rest of the dollar. */
export async function bid(game: Game, market: string, side: string, price: number, line?: number) {
  const { player_id } = await newPlayer({ cash: 100 })
  const outcome = game.outcomes.find(each => each.market === market && each.side === side)
  const key = outcome?.order_context_hash ?? ''
  await control('/orders', {
    player_id,
    order_context_hash: line === undefined ? key : key.replace(/[^:]+$/, String(line)),
    price,
    amount: 20,
  })
}

/** On the strip of days. Late in the evening all of today's games have begun. */
export const chooseTomorrow = (page: Page) =>
  page.getByRole('tab', { name: /day, / }).nth(1).click()
