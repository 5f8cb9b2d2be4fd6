import { expect, type Locator, type Page } from '@playwright/test'

type Place = Pick<Page | Locator, 'getByRole'>

/** The button of exactly this name. */
export const button = (place: Place, name: string | RegExp) =>
  place.getByRole('button', { name, exact: true })

export const tab = (place: Place, name: string) => place.getByRole('tab', { name, exact: true })

/** Places the order by key. Before its ticket is ready the key would go to whatever has focus. */
export async function confirmOrder(page: Page) {
  const confirm = page.getByTestId('ticket-confirm')
  await expect(confirm).toBeEnabled()
  await confirm.press('Enter')
}
