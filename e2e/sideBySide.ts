import { type Browser, type Page, test } from '@playwright/test'

/** What players do in a browser of their own, by what must hold there. */
export type Plays = Record<string, (page: Page) => Promise<unknown>>

/** Whoever can't go on says so before the whole test is out of time. */
const LONGEST_STEP_MS = 60_000

/** Of more at once, each would wait for the others longer than for any answer. */
const MOST_AT_ONCE = 4

/** While some wait for an answer, the others play. Tells all that failed, not the first one alone. */
export async function playSideBySide(browser: Browser, plays: Plays) {
  // They are as many as the tests of other files.
  test.slow()
  const failures: string[] = []
  const waiting = Object.entries(plays)
  const playOn = async () => {
    for (let next = waiting.shift(); next; next = waiting.shift()) {
      const [promise, play] = next
      const context = await browser.newContext()
      context.setDefaultTimeout(LONGEST_STEP_MS)
      try {
        await test.step(promise, async () => play(await context.newPage()))
      } catch (error) {
        failures.push(`${promise}\n${tell(error)}`)
      }
      await context.close()
    }
  }
  await Promise.all(Array.from({ length: MOST_AT_ONCE }, playOn))
  if (failures.length > 0) throw new Error(failures.join('\n\n'))
}

/** What went wrong, and in which line of the test. */
function tell(error: unknown) {
  const { message = String(error), stack = '' } = error instanceof Error ? error : {}
  const place = stack.split('\n').find(line => /^\s+at .*\.spec\.ts:/.test(line))
  return `${message}\n${place ?? ''}`
}
