import type { Page } from '@playwright/test'
import { gamesOf } from './gamesOf'
import { control, newPlayer } from './service'

export type { Game } from './gamesOf'

export const { newGame, gameOnBoard, bid, buy, place } = gamesOf({ control, newPlayer })

/** Selects tomorrow in the strip of days. Today's games include those that other tests change. */
export const chooseTomorrow = (page: Page) =>
  page.getByRole('tab', { name: dayName(Date.now() + 86_400_000) }).click()

function dayName(time: number) {
  return new Date(time).toLocaleDateString('en-US', {
    weekday: 'long',
    month: 'long',
    day: 'numeric',
  })
}
