import type { EngagementDetail, EngagementRecord, EngagementType, Id } from '@quorvex/api'
import { type ComponentType, lazy } from 'react'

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

/** What a kind of contest brings to the contest page. */
export type Kind<Type extends EngagementType = EngagementType> = {
  Play: ComponentType<PlayProps<Type>>
  /** How it is scored and paid. Without it the page offers no rules. */
  Rules?: ComponentType<RulesSheetProps<Type>>
  /** What an entrant of the standings took. */
  Entry?: ComponentType<EntrySheetProps<Type>>
  /** Whether entries may be looked into yet; without it always. */
  showsEntries?: (engagement: EngagementRecord) => boolean
}

/** Each kind is one folder beside this file, whose code loads with the first contest of its kind. */
const KINDS: { [Type in EngagementType]: Kind<Type> } = {
  competition: {
    Play: lazy(async () => ({ default: (await import('./competition')).CompetitionPlay })),
    Rules: lazy(async () => ({ default: (await import('./competition')).RulesSheet })),
    Entry: lazy(async () => ({ default: (await import('./competition')).EntryPicksSheet })),
  },
  squares: {
    Play: lazy(async () => ({ default: (await import('./squares')).SquaresBoard })),
    Rules: lazy(async () => ({ default: (await import('./squares')).SquaresRulesSheet })),
    Entry: lazy(async () => ({ default: (await import('./squares')).SquaresEntrySheet })),
    showsEntries: ({ status }) => status !== 'open',
  },
  bracket: {
    Play: lazy(async () => ({ default: (await import('./bracket')).BracketPlay })),
  },
  calcutta: {
    Play: lazy(async () => ({ default: (await import('./calcutta')).CalcuttaAuction })),
  },
  flash: {
    Play: lazy(async () => ({ default: (await import('./flash')).FlashPlay })),
  },
  poll: {
    Play: lazy(async () => ({ default: (await import('./poll')).PollPlay })),
  },
}

/** Nothing for a kind that only a newer app knows. */
export function kindOf(type: EngagementType): Kind | undefined {
  return KINDS[type] as Kind | undefined
}
