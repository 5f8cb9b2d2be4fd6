import type { EngagementDetail, EngagementType, Id } from '@quorvex/api'

/** What the contest page hands to the pieces that a kind of contest brings to it. */
export type PlayProps<Type extends EngagementType = EngagementType> = {
  detail: EngagementDetail<Type>
  /** The contest runs, and the player is in it where that is needed. */
  canPlay: boolean
}

/** A row of the standings, as the sheet about its entrant heads it. */
export type EntryHeader = {
  name: string
  place?: number
  scoreLabel: string
  score: string
  secondaryLabel?: string
  secondary?: string
  secondaryTone?: 'positive' | 'neutral'
  meta?: string
}

export type RulesSheetProps<Type extends EngagementType = EngagementType> = {
  detail: EngagementDetail<Type>
  visible: boolean
  onClose: () => void
}

export type EntrySheetProps<Type extends EngagementType = EngagementType> =
  RulesSheetProps<Type> & {
    playerId: Id
    header: EntryHeader
  }
