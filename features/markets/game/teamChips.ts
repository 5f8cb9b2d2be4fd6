import type { BoardParticipant } from '@quorvex/api'

/** A team in a filter, called by the last word of its name. */
export type TeamChip = { id: string; abbr: string }

export function teamChips(participants: BoardParticipant[]): TeamChip[] {
  return participants
    .filter(({ type }) => type === 'team')
    .map(({ id, name = '' }) => ({ id: String(id), abbr: name.split(' ').at(-1) || name }))
}
