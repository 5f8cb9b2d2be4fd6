/*
 * Wraps the service calls with which an organiser sets up and runs a contest, from the draft to
 * the grading, in write hooks. Each hook hands its variables to the service through `send` and
 * declares that the write costs nothing. Activating and updating also patch the cached contest
 * through `patchEngagement`; the other hooks pass no `applyResponse`, so they change no cached
 * data themselves.
 */
import {
  activateEngagement,
  addCompetitionContest,
  closeCalcuttaAuctionV2,
  closeSquaresAuction,
  createEngagement,
  type EngagementChanges,
  type EngagementType,
  gradeEngagement,
  type Id,
  type InviteRequest,
  inviteToEngagement,
  type SelectionsRequest,
  startCalcuttaAuctionV2,
  updateEngagement,
} from '@quorvex/api'
import { patchEngagement } from './joining'
import { useContestWrite } from './useContestWrite'

type Contest = { engagement_key: string }

/** Creates a draft, which only the organiser sees until it is activated. */
export function useCreateEngagement() {
  return useContestWrite({
    send: ({ type, input }: { type: EngagementType; input: Record<string, unknown> }) =>
      createEngagement(type, input),
    costs: 'nothing',
    whereToCheck: 'at your contests',
  })
}

/** Adds outcomes that the players of a pick'em or wager contest can choose. */
export function useAddContracts() {
  return useContestWrite({
    send: (selections: SelectionsRequest) => addCompetitionContest(selections),
    costs: 'nothing',
  })
}

/** Opens a draft for entries. */
export function useActivateEngagement() {
  return useContestWrite({
    send: (engagement_key: string) => activateEngagement(engagement_key),
    costs: 'nothing',
    // The answer isn't read. The patch is merged over the cached contest, so only its status
    // changes and its other fields stay.
    applyResponse: (queryClient, _answer, engagement_key) =>
      patchEngagement(queryClient, engagement_key, { status: 'open' }),
  })
}

export function useUpdateEngagement() {
  return useContestWrite({
    // The key is split off because it addresses the contest; only the remaining fields are sent as
    // changes.
    send: ({ engagement_key, ...changes }: Contest & EngagementChanges) =>
      updateEngagement(engagement_key, changes),
    costs: 'nothing',
    // Shows the changes as they were submitted, not as the service answered. A field that is
    // present but undefined overwrites the cached value, so leave out what shouldn't change.
    applyResponse: (queryClient, _answer, { engagement_key, ...changes }) =>
      patchEngagement(queryClient, engagement_key, changes),
    itemOf: ({ engagement_key }) => engagement_key,
    meta: { success: 'Contest updated.', errorTitle: "Couldn't update the contest" },
  })
}

export function useInviteToEngagement() {
  return useContestWrite({
    send: ({ engagement_key, ...invitation }: Contest & InviteRequest) =>
      inviteToEngagement(engagement_key, invitation),
    costs: 'nothing',
    meta: { success: 'Invitations sent.', errorTitle: "Couldn't send invitations" },
  })
}

export function useGradeEngagement() {
  return useContestWrite({
    send: (engagement_key: string) => gradeEngagement(engagement_key),
    costs: 'nothing',
  })
}

export function useCalcuttaAuctionControl() {
  return useContestWrite({
    send: ({ engagement_key, action }: Contest & { action: 'start' | 'close' }) =>
      action === 'start'
        ? startCalcuttaAuctionV2(engagement_key)
        : closeCalcuttaAuctionV2(engagement_key),
    costs: 'nothing',
  })
}

/** Ends the auction of a squares board. The service then draws the digits and fixes the pot. */
export function useCloseSquaresAuction() {
  // Takes the bare id of the board, such as 812, and not the key "squares:812".
  return useContestWrite({
    send: (board_id: Id) => closeSquaresAuction(board_id),
    costs: 'nothing',
    meta: { showsRefusal: true },
  })
}
