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
export async function runInParallel(browser: Browser, tests: ParallelTests) {
  // Triples the timeout, because it applies to all of these tests together.
  test.slow()
  const failures: string[] = []
  const remaining = Object.entries(tests)
  const runRemaining = async () => {
    for (let next = remaining.shift(); next; next = remaining.shift()) {
      const [name, run] = next
      const context = await browser.newContext()
      context.setDefaultTimeout(MAX_STEP_MS)
      try {
        await test.step(name, async () => run(await context.newPage()))
      } catch (error) {
        failures.push(`${name}\n${describeError(error)}`)
      }
      await context.close()
    }
  }
  await Promise.all(Array.from({ length: MAX_AT_ONCE }, runRemaining))
  if (failures.length > 0) throw new Error(failures.join('\n\n'))
}

/** Returns the error's message, and the line of the test where it happened. */
function describeError(error: unknown) {
  const { message = String(error), stack = '' } = error instanceof Error ? error : {}
  const location = stack.split('\n').find(line => /^\s+at .*\.spec\.ts:/.test(line))
  return `${message}\n${location ?? ''}`
}
