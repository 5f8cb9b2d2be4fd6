import { mkdirSync, writeFileSync } from 'node:fs'
import { basename, dirname } from 'node:path'
import type { Page } from '@playwright/test'

export type Finding = {
  /** The rule that was broken, as the check words it. */
  rule: string
  what: string
  who: string
  path: string
  steps: string[]
}

type CountedFinding = Finding & { times: number; picture?: Buffer }

/**
 * Returns a key for similar findings. It leaves out numbers, so that the same fault on two games counts once,
 * and the details after the first line.
 */
const kindOf = ({ rule, what, path }: Finding) =>
  `${rule} ${what.split('\n', 1)[0]} ${path.split('?')[0]}`.replace(/\d+/g, '#')

/** Collects each distinct fault once, with the steps that led to it. */
export class Findings {
  readonly distinct = new Map<string, CountedFinding>()

  constructor(
    private seed: string,
    /**
     * Where to write the findings during a long run: a path without an extension. The list gets ".md", and
     * the pictures are beside it.
     */
    private file?: string,
  ) {}

  async add(page: Page, finding: Finding) {
    const kind = kindOf(finding)
    const known = this.distinct.get(kind)
    if (known) {
      known.times++
      return
    }
    const found: CountedFinding = { ...finding, times: 1 }
    this.distinct.set(kind, found)
    found.picture = await page.screenshot({ timeout: 5_000 }).catch(() => undefined)
    this.write()
  }

  /** Returns all findings as Markdown. */
  toMarkdown(): string {
    return [...this.distinct.values()]
      .map(({ rule, what, who, path, steps, times }, place) => {
        const road = steps.map(step => `  - ${step}`).join('\n')
        const picture = this.file ? `\n![picture](${basename(this.pictureAt(place))})\n` : ''
        return `## ${rule}\n${what}\n\n${who} at ${path} (met ${times} times)\n${picture}\n${road}\n`
      })
      .join('\n')
  }

  private pictureAt = (place: number) => `${this.file}-${place + 1}.png`

  /** Writes every step of every player to a text file. */
  writeSteps(roads: string[][]) {
    if (this.file)
      writeFileSync(`${this.file}.txt`, roads.map(road => road.join('\n')).join('\n\n'))
  }

  write(summary = '') {
    if (!this.file) return
    mkdirSync(dirname(this.file), { recursive: true })
    const header = `# Seed ${this.seed}: ${this.distinct.size} distinct findings\n${summary}\n`
    writeFileSync(`${this.file}.md`, `${header}\n${this.toMarkdown()}`)
    for (const [place, { picture }] of [...this.distinct.values()].entries()) {
      if (picture) writeFileSync(this.pictureAt(place), picture)
    }
  }
}
