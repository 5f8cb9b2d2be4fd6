import type { BoardParticipant } from '@quorvex/api'
import type { BoardCell } from '@quorvex/exchange/games'
import { parseOutcomeKey } from '@quorvex/exchange/outcomes'

/** A participant of a tournament, with the outcomes "yes" and "no". */
export type OutrightRow = {
  sideId: string
  name: string
  image?: string
  yes?: BoardCell
  no?: BoardCell
}

/** Sorts the participants by the money offered on them, then by their chance to win. */
export function outrightRows(
  outcomes: BoardCell[],
  participants: BoardParticipant[],
): OutrightRow[] {
  const rows = new Map<string, OutrightRow>()
  for (const outcome of outcomes) {
    const { sideId } = parseOutcomeKey(outcome.orderContextHash)
    const participant = participants.find(({ id }) => String(id) === sideId)
    const { name = outcome.title, image } = participant ?? {}
    const row = rows.get(sideId) ?? { sideId, name, image }
    rows.set(sideId, { ...row, [outcome.side === 'no' ? 'no' : 'yes']: outcome })
  }
  return [...rows.values()].sort(
    (one, other) =>
      depthOf(other) - depthOf(one) ||
      (other.yes?.price ?? 0) - (one.yes?.price ?? 0) ||
      one.name.localeCompare(other.name),
  )
}

function depthOf({ yes, no }: OutrightRow): number {
  return (yes?.available ?? 0) + (no?.available ?? 0)
}
