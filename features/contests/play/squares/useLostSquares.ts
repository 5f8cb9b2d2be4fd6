/*
 * Stamps the squares that a contest push takes from the player with the current time, and drops
 * each stamp once it is 45 seconds old. Pushes for other contests are ignored.
 */
import type { Id } from '@quorvex/api'
import { usePush } from '@quorvex/frame/realtime'
import { useEffect, useState } from 'react'
import { lostIn } from './patchContest'

const MARK_MS = 45_000
const LOOK_EVERY_MS = 5_000

type Mark = { squareId: string; at: number }

/** Remembers for a while which squares the player has just lost to a higher bid. */
export function useLostSquares(engagementKey: string, playerId: Id | undefined): Set<string> {
  const [marks, setMarks] = useState<Mark[]>([])
  usePush('contest', update => {
    const lost = String(update.engagement_key) === engagementKey ? lostIn(update, playerId) : []
    if (lost.length === 0) return
    // A square that is lost again gets a new mark in place of the old one, so its time starts over
    // and it is listed once.
    setMarks(marks => [
      ...marks.filter(({ squareId }) => !lost.includes(squareId)),
      ...lost.map(squareId => ({ squareId, at: Date.now() })),
    ])
  })

  // The effect depends on this boolean and not on the marks, so a new mark doesn't restart a
  // running timer. The timer stops when the last mark goes.
  const hasMarks = marks.length > 0
  useEffect(() => {
    if (!hasMarks) return
    const timer = setInterval(() => {
      setMarks(marks => marks.filter(({ at }) => Date.now() - at < MARK_MS))
    }, LOOK_EVERY_MS)
    return () => clearInterval(timer)
  }, [hasMarks])

  return new Set(marks.map(({ squareId }) => squareId))
}
