import { type Browser, type Page, test } from '@playwright/test'

/** Short tests by name, each with a browser context of its own. */
export type ParallelTests = Record<string, (page: Page) => Promise<unknown>>

/** Shorter than the timeout of the whole test, so that a step that hangs is reported by its name. */
const MAX_STEP_MS = 60_000

/** With more at once, each would wait longer for a free core than for the service. */
const MAX_AT_ONCE = 4

/**
 * Runs several short tests at once, because each of them mostly waits for responses. Reports every failure,
 * not only the first.
 */
export async function runInParallel(browser: Browser, plays: ParallelTests) {
  // One set of them takes as long as the tests of a whole file.
  test.slow()
  const failures: string[] = []
  const waiting = Object.entries(plays)
  const playOn = async () => {
    for (let next = waiting.shift(); next; next = waiting.shift()) {
      const [promise, play] = next
      const context = await browser.newContext()
      context.setDefaultTimeout(MAX_STEP_MS)
      try {
        await test.step(promise, async () => play(await context.newPage()))
      } catch (error) {
        failures.push(`${promise}\n${describeError(error)}`)
      }
      await context.close()
    }
  }
  await Promise.all(Array.from({ length: MAX_AT_ONCE }, playOn))
  if (failures.length > 0) throw new Error(failures.join('\n\n'))
}

/** Returns the error's message, and the line of the test where it happened. */
function describeError(error: unknown) {
  const { message = String(error), stack = '' } = error instanceof Error ? error : {}
  const place = stack.split('\n').find(line => /^\s+at .*\.spec\.ts:/.test(line))
  return `${message}\n${place ?? ''}`
}
