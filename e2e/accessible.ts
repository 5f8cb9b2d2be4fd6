import { AxeBuilder } from '@axe-core/playwright'
import { expect, type Page } from '@playwright/test'

/** Checks that the page has no serious accessibility faults, in light and in dark mode. */
export async function expectAccessible(page: Page) {
  await expectNoFaults(axeOf(page))
  await setColorScheme(page, 'dark')
  // Dark mode changes only the colours.
  await expectNoFaults(axeOf(page).withRules('color-contrast'))
  await setColorScheme(page, 'light')
}

export function axeOf(page: Page): AxeBuilder {
  return (
    new AxeBuilder({ page })
      // Without legacy mode, axe opens a second page each time to include frames of other sites, and takes
      // twice as long.
      .setLegacyMode()
      // The colour of an avatar depends on the player's name, which is random here. So its contrast is random
      // too.
      .exclude('[aria-label="You"]')
  )
}

export async function expectNoFaults(axe: AxeBuilder) {
  const { violations } = await axe.analyze()
  const serious = violations.filter(({ impact }) => impact === 'serious' || impact === 'critical')
  expect(serious.map(({ id, nodes }) => [id, nodes.map(node => node.html)])).toEqual([])
}

async function setColorScheme(page: Page, colorScheme: 'light' | 'dark') {
  await page.emulateMedia({ colorScheme })
  await expect(page.locator('html')).toHaveCSS('color-scheme', colorScheme)
}
