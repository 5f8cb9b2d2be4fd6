/*
 * Lets simulated players press random controls in a browser of its own, against a service of its
 * own, and fails if they find any fault. Environment variables set the length, the seed and the
 * other options of the walk.
 */
import { expect, test } from '@playwright/test'
import { freePort } from './ownService'
import { runService } from './runService'
import { SERVICE } from './sites'
import { wander } from './wandering/wander'

const {
  WANDER_MINUTES,
  WANDER_SEED,
  WANDER_FAULTS = '1',
  WANDER_WIDTH,
  WANDER_FINDINGS,
} = process.env

const seed = WANDER_SEED ?? 'one'

const minutes = Number(WANDER_MINUTES ?? 0.7)

// Four minutes are added to the walk for everything around it: the default of 0.7 minutes gives
// 42,000 + 240,000 = 282,000 ms.
test.setTimeout(minutes * 60_000 + 240_000)

test('simulated players who press random controls find no faults', async ({
  playwright,
  launchOptions,
}, testInfo) => {
  const port = await freePort()
  const running = await runService(port, 3)
  // Redirects the pages' requests from the shared service to this one.
  const redirectRule = `--host-resolver-rules=MAP localhost:${new URL(SERVICE).port} 127.0.0.1:${port}`
  const browser = await playwright.chromium.launch({
    ...launchOptions,
    args: [...(launchOptions.args ?? []), redirectRule],
  })
  try {
    const { summary, findings } = await wander(browser, {
      origin: `http://localhost:${port}`,
      minutes,
      seed,
      isFaulty: WANDER_FAULTS !== '0',
      comparesAllPages: WANDER_MINUTES !== undefined,
      width: WANDER_WIDTH ? Number(WANDER_WIDTH) : undefined,
      file: WANDER_FINDINGS,
    })
    // The message names the seed, so that a failed walk can be started again with the same one.
    const message = `${summary}\n${findings.toMarkdown()}\nWANDER_SEED=${seed} npx playwright test wandering.spec.ts repeats this walk.`
    if (WANDER_MINUTES) console.log(summary)
    for (const { rule, picture } of findings.distinct.values()) {
      if (picture) await testInfo.attach(rule, { body: picture, contentType: 'image/png' })
    }
    expect(findings.distinct.size, message).toBe(0)
  } finally {
    // Runs even if the walk or the expectation fails, so that neither the browser nor the service
    // is left running.
    await browser.close()
    running.kill()
  }
})
