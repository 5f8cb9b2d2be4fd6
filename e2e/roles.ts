import type { Locator, Page } from '@playwright/test'

type Place = Pick<Page | Locator, 'getByRole'>

/** The button of exactly this name. */
export const button = (place: Place, name: string | RegExp) =>
  place.getByRole('button', { name, exact: true })

export const tab = (place: Place, name: string) => place.getByRole('tab', { name, exact: true })
