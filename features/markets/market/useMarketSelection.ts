import type { BoardContest, BoardMarket, MarketDefinition } from '@quorvex/api'
import { useState } from 'react'
import { linesWithOffers, subjectsOf, toTradeSideLine } from './marketView'

/** What the page selects at first, from the parameters of its URL. */
export type MarketFocus = {
  athlete_id?: string
  side_id?: string
  line?: string
  /** The side that `line` belongs to. The sides of a point spread have opposite lines. */
  line_side?: string
}

type LineSelection = {
  line?: number
  isPicked: boolean
  /** The athlete or participant that the line belongs to. */
  subjectId?: string
}

/**
 * Returns which athlete or participant and which line of a market the page shows. The player's selection
 * stays for as long as it is offered, even if others are added or removed.
 */
export function useMarketSelection(
  contest: BoardContest,
  market: BoardMarket,
  definition: MarketDefinition,
  focus: MarketFocus,
) {
  const initialSubjectId = focus.athlete_id ?? focus.side_id
  const [subjectId, setSubjectId] = useState(initialSubjectId)
  const subjects = subjectsOf(contest, market, definition)
  const subject =
    subjects.find(({ id }) => id === subjectId) ??
    subjects.find(({ id }) => id === initialSubjectId) ??
    subjects[0]
  if (subject && subject.id !== subjectId) setSubjectId(subject.id)

  const [current, setCurrent] = useState<LineSelection>({ isPicked: false })
  const offeredLines = linesWithOffers(market, definition, subject)
  const last = current.subjectId === subject?.id ? current.line : undefined
  // When the last offer at a line is taken, keep the line, so that the player still sees its trades.
  const lines = offeredLines.length === 0 && last !== undefined ? [last] : offeredLines
  const line = lineToShow(lines, current, initialLine(definition, focus))
  if (line !== current.line || subject?.id !== current.subjectId) {
    setCurrent({ ...current, line, subjectId: subject?.id })
  }

  return {
    subjects,
    subject,
    pickSubject: setSubjectId,
    lines,
    line,
    pickLine: (picked: number) => setCurrent({ ...current, line: picked, isPicked: true }),
  }
}

export function lineToShow(
  lines: number[],
  current: { line?: number; isPicked: boolean },
  initial: number | undefined,
): number | undefined {
  const preferred = current.isPicked ? [current.line, initial] : [initial, current.line]
  return preferred.find(line => line !== undefined && lines.includes(line)) ?? lines[0]
}

function initialLine(definition: MarketDefinition, { line, line_side }: MarketFocus) {
  if (!line || !Number.isFinite(Number(line))) return undefined
  return line_side ? toTradeSideLine(definition, line_side, Number(line)) : Number(line)
}
