import type { EngagementRecord, EngagementType } from '@quorvex/api'
import type { GuidanceItem } from '@quorvex/features/guidance'
import { type ComponentType, lazy } from 'react'
import { CALCUTTA_RULES, SQUARES_RULES } from '../guidance'
import type { EntrySheetProps, PlayProps, RulesSheetProps } from './playProps'

/**
 * What the contest page needs to know about a type of contest. Two more rules depend on the type:
 * `useIsBound` says when it is too late to leave, and `manage/offered` what the organiser can do.
 */
export type Kind<Type extends EngagementType = EngagementType> = {
  Play: ComponentType<PlayProps<Type>>
  /** A sheet that explains scoring and payouts. If undefined, the page has no "Rules" button. */
  Rules: ComponentType<RulesSheetProps<Type>> | undefined
  /** A sheet with an entrant's picks or squares. If undefined, the rows of the standings can't be pressed. */
  Entry: ComponentType<EntrySheetProps<Type>> | undefined
  /** Whether players can see each other's entries yet. When omitted, they always can. */
  showsEntries?: (engagement: EngagementRecord) => boolean
  /** A tip for players who have never joined a contest. */
  tip: GuidanceItem | undefined
  /** Players don't need to join: their first purchase or stake creates the entry. */
  needsNoEntry: boolean
  /** Whether entrants can leave while the contest is open. */
  canLeave: boolean
  /** Labels for the figures in the contest's header. */
  figures: { cost: string; players: string; hasPlaces: boolean }
}

export const ENTRY_AND_PLAYERS = { cost: 'Entry', players: 'Players', hasPlaces: true }

/** Each type has a folder beside this file. Its code loads when the first contest of that type is opened. */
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
    // Players sell their squares instead.
    canLeave: false,
    figures: { cost: 'Min bid', players: 'Owners', hasPlaces: false },
  },
  bracket: {
    Play: lazy(async () => ({ default: (await import('./bracket')).BracketPlay })),
    Rules: undefined,
    Entry: undefined,
    tip: undefined,
    needsNoEntry: false,
    // Players withdraw their brackets instead.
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
    // Stakes can't be taken back out of the pool.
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

/** Returns undefined for types that only newer versions of the app know. */
export function kindOf(type: string): Kind | undefined {
  return Object.hasOwn(KINDS, type) ? (KINDS[type as EngagementType] as Kind) : undefined
}
