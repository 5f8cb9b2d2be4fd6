import type { BoardContest, BoardMarket, MarketDefinition } from '@quorvex/api'
import { useState } from 'react'
import { postedLines, subjectsOf, tradeLine } from './marketView'

/** What the page selects at first, from the parameters of its URL. */
export type MarketFocus = {
  athlete_id?: string
  side_id?: string
  line?: string
  /** The side that `line` belongs to. The sides of a point spread have opposite lines. */
  line_side?: string
}

type Current = {
  line?: number
  isPicked: boolean
  /** The athlete or participant that the line belongs to. */
  of?: string
}

/**
 * Returns which athlete or participant and which line of a market the page shows. The player's selection
 * stays for as long as it is offered, even if others are added or removed.
 */
export function useMarketChoice(
  contest: BoardContest,
  market: BoardMarket,
  definition: MarketDefinition,
  focus: MarketFocus,
) {
  const wantedSubject = focus.athlete_id ?? focus.side_id
  const [subjectId, setSubjectId] = useState(wantedSubject)
  const subjects = subjectsOf(contest, market, definition)
  const subject =
    subjects.find(({ id }) => id === subjectId) ??
    subjects.find(({ id }) => id === wantedSubject) ??
    subjects[0]
  if (subject && subject.id !== subjectId) setSubjectId(subject.id)

  const [current, setCurrent] = useState<Current>({ isPicked: false })
  const posted = postedLines(market, definition, subject)
  const last = current.of === subject?.id ? current.line : undefined
  // When the last offer at a line is taken, keep the line, so that the player still sees its trades.
  const lines = posted.length === 0 && last !== undefined ? [last] : posted
  const line = lineToShow(lines, current, wantedLine(definition, focus))
  if (line !== current.line || subject?.id !== current.of) {
    setCurrent({ ...current, line, of: subject?.id })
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
  wanted: number | undefined,
): number | undefined {
  const preferred = current.isPicked ? [current.line, wanted] : [wanted, current.line]
  return preferred.find(line => line !== undefined && lines.includes(line)) ?? lines[0]
}

function wantedLine(definition: MarketDefinition, { line, line_side }: MarketFocus) {
  if (!line || !Number.isFinite(Number(line))) return undefined
  return line_side ? tradeLine(definition, line_side, Number(line)) : Number(line)
}
