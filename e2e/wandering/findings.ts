import { mkdirSync, writeFileSync } from 'node:fs'
import { basename, dirname } from 'node:path'
import type { Page } from '@playwright/test'

export type Finding = {
  /** The rule that was broken, as the check words it. */
  rule: string
  details: string
  player: string
  path: string
  steps: string[]
}

type CountedFinding = Finding & { times: number; picture?: Buffer }

/**
 * Returns a key for similar findings. It leaves out numbers, so that the same fault on two games counts once,
 * and the details after the first line.
 */
const kindOf = ({ rule, details, path }: Finding) =>
  `${rule} ${details.split('\n', 1)[0]} ${path.split('?')[0]}`.replace(/\d+/g, '#')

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
      .map(({ rule, details, player, path, steps, times }, index) => {
        const stepList = steps.map(step => `  - ${step}`).join('\n')
        const picture = this.file ? `\n![picture](${basename(this.pictureAt(index))})\n` : ''
        return `## ${rule}\n${details}\n\n${player} at ${path} (met ${times} times)\n${picture}\n${stepList}\n`
      })
      .join('\n')
  }

  private pictureAt = (index: number) => `${this.file}-${index + 1}.png`

  /** Writes every step of every player to a text file. */
  writeSteps(stepsByPlayer: string[][]) {
    if (this.file)
      writeFileSync(
        `${this.file}.txt`,
        stepsByPlayer.map(stepList => stepList.join('\n')).join('\n\n'),
      )
  }

  write(summary = '') {
    if (!this.file) return
    mkdirSync(dirname(this.file), { recursive: true })
    const header = `# Seed ${this.seed}: ${this.distinct.size} distinct findings\n${summary}\n`
    writeFileSync(`${this.file}.md`, `${header}\n${this.toMarkdown()}`)
    for (const [index, { picture }] of [...this.distinct.values()].entries()) {
      if (picture) writeFileSync(this.pictureAt(index), picture)
    }
  }
}
