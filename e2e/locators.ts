import { expect, type Locator, type Page } from '@playwright/test'

type Scope = Pick<Page | Locator, 'getByRole'>

/** Returns the button with exactly this name. */
export const button = (scope: Scope, name: string | RegExp) =>
  scope.getByRole('button', { name, exact: true })

export const tab = (scope: Scope, name: string) => scope.getByRole('tab', { name, exact: true })

/**
 * Places the order with the Enter key. While the button is disabled it can't take the focus, and the key
 * would go to another control.
 */
export async function confirmOrder(page: Page) {
  const confirm = page.getByTestId('ticket-confirm')
  await expect(confirm).toBeEnabled()
  await confirm.press('Enter')
}
