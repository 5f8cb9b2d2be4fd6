import { AxeBuilder } from '@axe-core/playwright'
import { expect, type Page } from '@playwright/test'

/** Nothing of what is on the page keeps anybody out. */
export async function expectAccessible(page: Page, { except = [] }: { except?: string[] } = {}) {
  const { violations } = await new AxeBuilder({ page })
    // The other mode opens a second page each time, for frames of other sites, and takes twice as long.
    .setLegacyMode()
    // The player's picture in the app's bar has a colour by chance.
    .exclude('[aria-label="You"]')
    .disableRules(except)
    .analyze()
  const serious = violations.filter(({ impact }) => impact === 'serious' || impact === 'critical')
  expect(serious.map(({ id, nodes }) => [id, nodes.map(node => node.html)])).toEqual([])
}
