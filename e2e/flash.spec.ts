/*
 * Checks flash markets, where players stake on outcomes and the winning side shares the pool. The
 * tests create each contest through the service's control interface, open it as new players and
 * stake by clicking an outcome. One follows two players from their first quotes to the result, the
 * other checks how lost answers and quick taps are counted.
 */
import { type Browser, expect, type Page, test } from '@playwright/test'
import { control, newPlayer, openAs } from './service'

/**
 * Each player gets a separate browser context, so that two can be signed in at the same time
 * without sharing cookies or storage.
 */
async function playerAt(browser: Browser, address: string) {
  const page = await (await browser.newContext()).newPage()
  await openAs(page, await newPlayer({ practice: 100 }), address)
  return page
}

/**
 * The text matches on any part of the outcome, so no label in a contest may contain another one.
 */
const outcome = (page: Page, label: string) =>
  page.getByTestId(/^flash-outcome-/).filter({ hasText: label })

test('two players back the two sides of a flash market, and one takes the pool', async ({
  browser,
}) => {
  const { engagement_key } = await control<{ engagement_key: string }>('/contests', {
    engagement_type: 'flash',
    title: 'Will they go for it?',
    outcomes: ['They go', 'They punt'],
    max_stake: 50,
  })
  const address = `/contests/${encodeURIComponent(engagement_key)}`
  const [ann, ben] = await Promise.all([playerAt(browser, address), playerAt(browser, address)])

  // Over the contest's max_stake of 50, so the outcomes must be disabled until the amount is
  // lowered.
  await ann.getByTestId('flash-amount').fill('60')
  await expect(ann.getByText('Stake between Z1 and Z50')).toBeVisible()
  await expect(outcome(ann, 'They go')).toHaveAttribute('aria-disabled', 'true')
  await ann.getByTestId('flash-amount').fill('30')
  // Without anybody to win from, she has it back.
  await expect(outcome(ann, 'They go')).toContainText('Z30 returns ~Z30.00 (1.00x)')
  await outcome(ann, 'They go').click()
  await expect(ann.getByText('Staked Z30.00')).toBeVisible()
  // What the next stake would return follows the pool that the first has changed.
  await expect(outcome(ann, 'They punt')).toContainText('Z30 returns ~Z57.00')

  // Without “exact”, any button whose name merely contains Z10 would match too.
  await ben.getByRole('button', { name: 'Z10', exact: true }).click()
  // The quotes fit a pool paid out less 5%. Ann's second Z30 would make it Z60, which returns Z57.
  // Ben's Z10 beside her Z30 makes Z40, which returns Z38, or 3.80 times his stake.
  await expect(outcome(ben, 'They punt')).toContainText('Z10 returns ~Z38.00 (3.80x)')
  await outcome(ben, 'They punt').click()
  await expect(ben.getByText('Staked Z10.00')).toBeVisible()

  await control(`/contests/${encodeURIComponent(engagement_key)}`, {
    move: 'resolve',
    outcome: 'They punt',
  })
  // Their pages follow without being read anew.
  await expect(ben.getByText('Staked Z10.00 · returned Z38.00')).toBeVisible()
  // An inexact search ignores case and would find “up” inside other words.
  await expect(ben.getByText('UP', { exact: true })).toBeVisible()
  await expect(ann.getByText('Staked Z30.00 · returned Z0.00')).toBeVisible()
  await expect(ann.getByText('DOWN', { exact: true })).toBeVisible()
  await expect(outcome(ann, 'They punt')).toContainText('WON')
})

test('a stake whose answer was lost is placed once, and two quick taps are two stakes', async ({
  page,
}) => {
  const player = await newPlayer({ practice: 100 })
  const { engagement_key } = await control<{ engagement_key: string }>('/contests', {
    engagement_type: 'flash',
    outcomes: ['Run', 'Pass'],
  })
  await openAs(page, player, `/contests/${encodeURIComponent(engagement_key)}`)
  // Set before the first tap, and for this player's stakes only.
  await control('/faults', {
    player_id: player.player_id,
    path: '/markets/v2/flash/stake',
    drop: 'answer',
  })
  await outcome(page, 'Run').click()
  // One tap stakes Z5 here. Had the repeated request counted as a new stake, this would be Z10.00.
  await expect(page.getByText('Staked Z5.00')).toBeVisible()
  // Two more stakes of Z5 on top of the first make Z15.00. Treating the second tap as a repeat
  // would give Z10.00.
  await outcome(page, 'Run').dblclick()
  await expect(page.getByText('Staked Z15.00')).toBeVisible()
})
