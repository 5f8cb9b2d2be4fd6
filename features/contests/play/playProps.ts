import type { EngagementDetail, EngagementType, Id } from '@quorvex/api'

/** The props of the component in which players play a contest. Each type of contest has its own. */
export type PlayProps<Type extends EngagementType = EngagementType> = {
  detail: EngagementDetail<Type>
  /** Whether the contest is running, and the player has joined if that is necessary. */
  canPlay: boolean
}

/** An entrant's row in the standings, as shown at the top of the sheet with their picks. */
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
