import { mkdirSync, writeFileSync } from 'node:fs'
import { basename, dirname } from 'node:path'
import type { Page } from '@playwright/test'

export type Finding = {
  /** Which promise was broken, in the words of the check. */
  promise: string
  what: string
  who: string
  path: string
  steps: string[]
}

type Found = Finding & { times: number; picture?: Buffer }

/** The same fault on two games is one finding; what was found is told in its first line. */
const kindOf = ({ promise, what, path }: Finding) =>
  `${promise} ${what.split('\n', 1)[0]} ${path.split('?')[0]}`.replace(/\d+/g, '#')

/** Collects each distinct fault once, with the way to it. */
export class Findings {
  readonly distinct = new Map<string, Found>()

  constructor(
    private seed: string,
    /** A long run writes them as it goes into a file of this name, ending ".md", with pictures beside it. */
    private file?: string,
  ) {}

  async add(page: Page, finding: Finding) {
    const kind = kindOf(finding)
    const known = this.distinct.get(kind)
    if (known) {
      known.times++
      return
    }
    const found: Found = { ...finding, times: 1 }
    this.distinct.set(kind, found)
    found.picture = await page.screenshot({ timeout: 5_000 }).catch(() => undefined)
    this.write()
  }

  /** All of them in plain words. */
  told(): string {
    return [...this.distinct.values()]
      .map(({ promise, what, who, path, steps, times }, place) => {
        const road = steps.map(step => `  - ${step}`).join('\n')
        const picture = this.file ? `\n![picture](${basename(this.pictureAt(place))})\n` : ''
        return `## ${promise}\n${what}\n\n${who} at ${path} (met ${times} times)\n${picture}\n${road}\n`
      })
      .join('\n')
  }

  private pictureAt = (place: number) => `${this.file}-${place + 1}.png`

  /** Everything that everybody did. */
  writeRoads(roads: string[][]) {
    if (this.file)
      writeFileSync(`${this.file}.txt`, roads.map(road => road.join('\n')).join('\n\n'))
  }

  write(summary = '') {
    if (!this.file) return
    mkdirSync(dirname(this.file), { recursive: true })
    const header = `# Seed ${this.seed}: ${this.distinct.size} distinct findings\n${summary}\n`
    writeFileSync(`${this.file}.md`, `${header}\n${this.told()}`)
    for (const [place, { picture }] of [...this.distinct.values()].entries()) {
      if (picture) writeFileSync(this.pictureAt(place), picture)
    }
  }
}
