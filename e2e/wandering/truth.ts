import type { Page } from '@playwright/test'

/** What passes by itself: how long something takes or took, and what o'clock it is. */
const PASSING_TIME =
  /\b\d+(\.\d+)?\s?(s|m|h|d|w|sec|min|mins|seconds?|minutes?|hours?|days?|weeks?)\b( ago)?|\b\d+:\d\d\b( [AP]M)?|just now/gi

const LONGEST_LOAD_MS = 20_000

/** What the page says, line by line. */
async function linesOn(page: Page): Promise<string[]> {
  const text = await page.innerText('body')
  return text
    .split('\n')
    .map(line => line.replace(PASSING_TIME, '~').trim())
    .filter(Boolean)
}

/** The same once nothing more arrives. */
async function settledLines(page: Page): Promise<string[]> {
  const latest = Date.now() + LONGEST_LOAD_MS
  let lines = await linesOn(page)
  for (let quiet = 0; quiet < 3 && Date.now() < latest; ) {
    await page.waitForTimeout(700)
    const now = await linesOn(page)
    const isSame = now.length > 3 && now.join('\n') === lines.join('\n')
    quiet = isSame ? quiet + 1 : 0
    lines = now
  }
  return lines
}

/**
 * What an open page says otherwise than the same page read anew. While the world rests, they should say
 * the same. A page that was played with has other things open: there only figures are compared.
 */
export async function findStale(page: Page, isUntouched: boolean): Promise<string[]> {
  const shown = await settledLines(page)
  await page.reload()
  const anew = await settledLines(page)
  return changesIn(shown, anew).flatMap(({ gone, come }) => {
    const isSameKind =
      gone.length === come.length &&
      gone.every((line, place) => figureless(line) === figureless(come[place]))
    if (isSameKind || isUntouched)
      return [`shows “${gone.join(' | ')}”, and read anew “${come.join(' | ')}”`]
    return []
  })
}

const figureless = (line = '') => line.replace(/[\d.,]+/g, '#')

type Change = { gone: string[]; come: string[] }

/** Where two texts differ, by their longest common part. */
function changesIn(before: string[], after: string[]): Change[] {
  const common = before.map(() => new Array<number>(after.length + 1).fill(0))
  common.push(new Array<number>(after.length + 1).fill(0))
  const at = (i: number, j: number) => common[i]?.[j] ?? 0
  for (let i = before.length - 1; i >= 0; i--) {
    for (let j = after.length - 1; j >= 0; j--) {
      const row = common[i]
      if (row)
        row[j] =
          before[i] === after[j] ? at(i + 1, j + 1) + 1 : Math.max(at(i + 1, j), at(i, j + 1))
    }
  }
  const changes: Change[] = []
  let change: Change = { gone: [], come: [] }
  let i = 0
  let j = 0
  while (i < before.length || j < after.length) {
    const [old, next] = [before[i], after[j]]
    if (old !== undefined && old === next) {
      if (change.gone.length + change.come.length > 0) changes.push(change)
      change = { gone: [], come: [] }
      i++
      j++
    } else if (next === undefined || (old !== undefined && at(i + 1, j) >= at(i, j + 1))) {
      change.gone.push(old ?? '')
      i++
    } else {
      change.come.push(next)
      j++
    }
  }
  return change.gone.length + change.come.length > 0 ? [...changes, change] : changes
}
