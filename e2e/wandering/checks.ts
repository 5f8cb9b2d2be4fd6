import type { ConsoleMessage, Page } from '@playwright/test'
import type { Finding, Findings } from './findings'
import { readPage } from './visiblePage'

type Report = (rule: string, details: string) => unknown

/** The player whose page is checked. */
type CheckedPlayer = {
  page: Page
  report: Report
  startElsewhere: () => Promise<unknown>
}

/** Messages that browsers log by themselves when a request fails. */
const NETWORK_ERROR =
  /Failed to load resource|net::ERR_|WebSocket connection to|blocked by CORS policy/

/** Longer than any of the simulated faults delays a request. */
const MAX_EMPTY_MS = 12_000

/** Reports every error that the page throws or logs. */
export function watchPage(page: Page, report: Report) {
  page.on('pageerror', error =>
    report('No page throws an error', error.stack?.slice(0, 600) ?? String(error)),
  )
  page.on('console', (message: ConsoleMessage) => {
    if (message.type() !== 'error' || NETWORK_ERROR.test(message.text())) return
    report('No page logs an error', message.text().slice(0, 600))
  })
}

const NONSENSE = /.{0,30}(\bundefined\b|\bNaN\b|Invalid Date|\[object Object\]|\bnull\b).{0,30}/

/** Checks what must be true on every page, after each step of a player. */
export class Checks {
  private emptySince = new WeakMap<Page, number>()

  constructor(private findings: Findings) {}

  report(page: Page, finding: Finding) {
    return this.findings.add(page, finding)
  }

  /** Checks the player's page, and returns its text. */
  async checkPage(wanderer: CheckedPlayer): Promise<string> {
    const { page } = wanderer
    const { text, outsideWindow, covered } = await readPage(page)
    if (/This page couldn[’']t be opened|This app couldn[’']t/.test(text)) {
      await wanderer.report('Every page opens', text.slice(0, 300))
      await wanderer.startElsewhere()
      return text
    }
    const nonsense = NONSENSE.exec(text)?.[0]
    if (nonsense) await wanderer.report('No text contains “undefined”, “NaN” or similar', nonsense)
    if (outsideWindow.length + covered.length > 0) await this.checkLayout(wanderer)
    await this.checkForText(wanderer, text)
    return text
  }

  /** Checks again a second later, because the controls may have been sliding in or out. */
  private async checkLayout(wanderer: CheckedPlayer) {
    await wanderer.page.waitForTimeout(1_000)
    const { outsideWindow, covered } = await readPage(wanderer.page)
    if (covered.length > 0) {
      await wanderer.report(
        'The focus is never on a page that lies behind another one',
        covered.join(),
      )
    }
    if (outsideWindow.length > 0) {
      await wanderer.report(
        'Nothing lies beside the window, where the player can’t scroll to it',
        outsideWindow.slice(0, 3).join('; '),
      )
    }
  }

  private async checkForText(wanderer: CheckedPlayer, text: string) {
    const { page } = wanderer
    if (text.trim().length > 20) return void this.emptySince.delete(page)
    const since = this.emptySince.get(page) ?? Date.now()
    this.emptySince.set(page, since)
    if (Date.now() - since < MAX_EMPTY_MS) return
    await wanderer.report('No page stays empty', `“${text.trim()}”`)
    await wanderer.startElsewhere()
  }
}
