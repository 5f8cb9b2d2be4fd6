import type { EngagementRecord, EngagementType } from '@quorvex/api'
import type { GuidanceItem } from '@quorvex/features/guidance'
import { type ComponentType, lazy } from 'react'
import { CALCUTTA_RULES, SQUARES_RULES } from '../guidance'
import type { EntrySheetProps, PlayProps, RulesSheetProps } from './playProps'

/**
 * What the contest page needs to know about a type of contest. Two more rules depend on the type:
 * `useIsTooLateToLeave`, and `manage/availableTools` for what the organiser can do.
 */
export type ContestKind<Type extends EngagementType = EngagementType> = {
  Play: ComponentType<PlayProps<Type>>
  /** A sheet that explains scoring and payouts. If undefined, the page has no "Rules" button. */
  RulesSheet: ComponentType<RulesSheetProps<Type>> | undefined
  /** A sheet with an entrant's picks or squares. If undefined, the rows of the standings can't be pressed. */
  EntrySheet: ComponentType<EntrySheetProps<Type>> | undefined
  /** Whether players can see each other's entries yet. When omitted, they always can. */
  showsEntries?: (engagement: EngagementRecord) => boolean
  /** A tip for players who have never joined a contest. */
  tip: GuidanceItem | undefined
  /** Players don't need to join: their first purchase or stake creates the entry. */
  needsNoJoining: boolean
  /** Whether entrants can leave while the contest is open. */
  canLeave: boolean
  /** Labels for the figures in the contest's header. */
  figures: { cost: string; players: string; showsCapacity: boolean }
}

export const DEFAULT_FIGURES = { cost: 'Entry', players: 'Players', showsCapacity: true }

/** Each type has a folder beside this file. Its code loads when the first contest of that type is opened. */
const KINDS: { [Type in EngagementType]: ContestKind<Type> } = {
  competition: {
    Play: lazy(async () => ({ default: (await import('./competition')).CompetitionPlay })),
    RulesSheet: lazy(async () => ({ default: (await import('./competition')).RulesSheet })),
    EntrySheet: lazy(async () => ({ default: (await import('./competition')).EntryPicksSheet })),
    tip: undefined,
    needsNoJoining: false,
    canLeave: true,
    figures: DEFAULT_FIGURES,
  },
  squares: {
    Play: lazy(async () => ({ default: (await import('./squares')).SquaresBoard })),
    RulesSheet: lazy(async () => ({ default: (await import('./squares')).SquaresRulesSheet })),
    EntrySheet: lazy(async () => ({ default: (await import('./squares')).SquaresEntrySheet })),
    showsEntries: ({ status }) => status !== 'open',
    tip: SQUARES_RULES,
    needsNoJoining: true,
    // Players sell their squares instead.
    canLeave: false,
    figures: { cost: 'Min bid', players: 'Owners', showsCapacity: false },
  },
  bracket: {
    Play: lazy(async () => ({ default: (await import('./bracket')).BracketPlay })),
    RulesSheet: undefined,
    EntrySheet: undefined,
    tip: undefined,
    needsNoJoining: false,
    // Players withdraw their brackets instead.
    canLeave: false,
    figures: { cost: 'Per bracket', players: 'Brackets', showsCapacity: true },
  },
  calcutta: {
    Play: lazy(async () => ({ default: (await import('./calcutta')).CalcuttaAuction })),
    RulesSheet: undefined,
    EntrySheet: undefined,
    tip: CALCUTTA_RULES,
    needsNoJoining: false,
    canLeave: true,
    figures: DEFAULT_FIGURES,
  },
  flash: {
    Play: lazy(async () => ({ default: (await import('./flash')).FlashPlay })),
    RulesSheet: undefined,
    EntrySheet: undefined,
    tip: undefined,
    needsNoJoining: true,
    // Stakes can't be taken back out of the pool.
    canLeave: false,
    figures: DEFAULT_FIGURES,
  },
  poll: {
    Play: lazy(async () => ({ default: (await import('./poll')).PollPlay })),
    RulesSheet: undefined,
    EntrySheet: undefined,
    tip: undefined,
    needsNoJoining: false,
    canLeave: true,
    figures: DEFAULT_FIGURES,
  },
}

/** Returns undefined for types that only newer versions of the app know. */
export function contestKindOf(type: string): ContestKind | undefined {
  return Object.hasOwn(KINDS, type) ? (KINDS[type as EngagementType] as ContestKind) : undefined
}
