import type { EngagementRecord, EngagementType } from '@quorvex/api'
import type { GuidanceItem } from '@quorvex/features/guidance'
import { type ComponentType, lazy } from 'react'
import { CALCUTTA_RULES, SQUARES_RULES } from '../guidance'
import type { EntrySheetProps, PlayProps, RulesSheetProps } from './playProps'

/**
 * What the contest page asks of a kind of contest. What keeps an entrant from leaving stands in `useIsBound`, what
 * its organiser can do in `manage/offered`.
 */
export type Kind<Type extends EngagementType = EngagementType> = {
  Play: ComponentType<PlayProps<Type>>
  /** How it is scored and paid. Without it the page offers no rules. */
  Rules: ComponentType<RulesSheetProps<Type>> | undefined
  /** What an entrant of the standings took. Without it the rows open nothing. */
  Entry: ComponentType<EntrySheetProps<Type>> | undefined
  /** Whether entries may be looked into yet; without it always. */
  showsEntries?: (engagement: EngagementRecord) => boolean
  /** Said to who has never joined a contest. */
  tip: GuidanceItem | undefined
  /** Whoever comes by plays: the first purchase or stake makes the entry. */
  needsNoEntry: boolean
  /** Whether an entrant can leave while it is open. */
  canLeave: boolean
  /** What the header calls its figures. */
  figures: { cost: string; players: string; hasPlaces: boolean }
}

export const ENTRY_AND_PLAYERS = { cost: 'Entry', players: 'Players', hasPlaces: true }

/** Each kind is one folder beside this file, whose code loads with the first contest of its kind. */
const KINDS: { [Type in EngagementType]: Kind<Type> } = {
  competition: {
    Play: lazy(async () => ({ default: (await import('./competition')).CompetitionPlay })),
    Rules: lazy(async () => ({ default: (await import('./competition')).RulesSheet })),
    Entry: lazy(async () => ({ default: (await import('./competition')).EntryPicksSheet })),
    tip: undefined,
    needsNoEntry: false,
    canLeave: true,
    figures: ENTRY_AND_PLAYERS,
  },
  squares: {
    Play: lazy(async () => ({ default: (await import('./squares')).SquaresBoard })),
    Rules: lazy(async () => ({ default: (await import('./squares')).SquaresRulesSheet })),
    Entry: lazy(async () => ({ default: (await import('./squares')).SquaresEntrySheet })),
    showsEntries: ({ status }) => status !== 'open',
    tip: SQUARES_RULES,
    needsNoEntry: true,
    // A square is sold.
    canLeave: false,
    figures: { cost: 'Min bid', players: 'Owners', hasPlaces: false },
  },
  bracket: {
    Play: lazy(async () => ({ default: (await import('./bracket')).BracketPlay })),
    Rules: undefined,
    Entry: undefined,
    tip: undefined,
    needsNoEntry: false,
    // A bracket is withdrawn.
    canLeave: false,
    figures: { cost: 'Per bracket', players: 'Brackets', hasPlaces: true },
  },
  calcutta: {
    Play: lazy(async () => ({ default: (await import('./calcutta')).CalcuttaAuction })),
    Rules: undefined,
    Entry: undefined,
    tip: CALCUTTA_RULES,
    needsNoEntry: false,
    canLeave: true,
    figures: ENTRY_AND_PLAYERS,
  },
  flash: {
    Play: lazy(async () => ({ default: (await import('./flash')).FlashPlay })),
    Rules: undefined,
    Entry: undefined,
    tip: undefined,
    needsNoEntry: true,
    // A stake stays in its pool.
    canLeave: false,
    figures: ENTRY_AND_PLAYERS,
  },
  poll: {
    Play: lazy(async () => ({ default: (await import('./poll')).PollPlay })),
    Rules: undefined,
    Entry: undefined,
    tip: undefined,
    needsNoEntry: false,
    canLeave: true,
    figures: ENTRY_AND_PLAYERS,
  },
}

/** Nothing for a kind that only a newer app knows. */
export function kindOf(type: string): Kind | undefined {
  return Object.hasOwn(KINDS, type) ? (KINDS[type as EngagementType] as Kind) : undefined
}
