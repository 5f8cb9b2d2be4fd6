import { AxeBuilder } from '@axe-core/playwright'
import { expect, type Page } from '@playwright/test'

/** Nothing of what is on the page keeps anybody out, in the light or in the dark. */
export async function expectAccessible(page: Page) {
  await expectNoFaults(axeOf(page))
  await turn(page, 'dark')
  // Only its colours are others there.
  await expectNoFaults(axeOf(page).withRules('color-contrast'))
  await turn(page, 'light')
}

export function axeOf(page: Page): AxeBuilder {
  return (
    new AxeBuilder({ page })
      // The other mode opens a second page each time, for frames of other sites, and takes twice as long.
      .setLegacyMode()
      // The player's picture in the app's bar has a colour by chance.
      .exclude('[aria-label="You"]')
  )
}

export async function expectNoFaults(axe: AxeBuilder) {
  const { violations } = await axe.analyze()
  const serious = violations.filter(({ impact }) => impact === 'serious' || impact === 'critical')
  expect(serious.map(({ id, nodes }) => [id, nodes.map(node => node.html)])).toEqual([])
}

async function turn(page: Page, colorScheme: 'light' | 'dark') {
  await page.emulateMedia({ colorScheme })
  await expect(page.locator('html')).toHaveCSS('color-scheme', colorScheme)
}
