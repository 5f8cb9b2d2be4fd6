import type { IconName } from '@quorvex/ui'

/** What other features will put into the screens of the contests. Each draws nothing until it is built. */

/** A tip that is shown until the player has been through what it explains. */
export type GuidanceItem = {
  id: string
  kind: 'primer'
  version: number
  priority: number
  title: string
  body: string
  icon?: IconName
  retiredBy: string[]
  /** A topic of the guide. */
  learnMore: string
}

export function Primer(_tip: { item: GuidanceItem }) {
  return null
}

/** Notes what the player has been through, which decides on the tips. */
export function useRecordEvidence() {
  return recordNothing
}

function recordNothing(_evidence: string[]) {}

type ThreadProps = { anchorType: string; anchorKey: string; title: string; placeholder: string }

/** What players say in a contest. */
export function ThreadPreview(_thread: ThreadProps) {
  return null
}
