import {
  activateEngagement,
  addCompetitionContest,
  closeCalcuttaAuctionV2,
  closeSquaresAuction,
  createEngagement,
  type EngagementChanges,
  type EngagementType,
  getEngagement,
  gradeEngagement,
  type Id,
  type InviteRequest,
  inviteToEngagement,
  RefusedError,
  type SelectionsRequest,
  startCalcuttaAuctionV2,
  updateEngagement,
} from '@quorvex/api'
import { findInvitees } from './invitees'
import { useContestWrite } from './useContestWrite'

type Contest = { engagement_key: string }

const NOT_OPEN_YET = 'We didn’t hear back. Your contest hasn’t opened yet, so trying again is safe.'

/** Makes a draft, which nobody else sees until it is activated. */
export function useCreateEngagement() {
  return useContestWrite({
    send: ({ type, input }: { type: EngagementType; input: Record<string, unknown> }) =>
      createEngagement(type, input),
    unheard: NOT_OPEN_YET,
  })
}

/** Offers selections in a pick'em or wager contest. Those that it has already stay as they are. */
export function useAddContracts() {
  return useContestWrite({
    send: (selections: SelectionsRequest) => addCompetitionContest(selections),
    unheard: NOT_OPEN_YET,
  })
}

/** Opens a draft for entries. When the answer is lost, the contest itself tells whether it is open. */
export function useActivateEngagement() {
  return useContestWrite({
    send: async (engagement_key: string) => {
      try {
        await activateEngagement(engagement_key)
      } catch (failure) {
        if (failure instanceof RefusedError) throw failure
        const isOpen = await hasOpened(engagement_key).catch(() => undefined)
        if (isOpen === false) throw new Error(NOT_OPEN_YET)
        if (isOpen === undefined) throw failure
      }
    },
    unheard: 'We couldn’t find out whether your contest has opened. Trying again is safe.',
  })
}

export async function hasOpened(engagement_key: string): Promise<boolean> {
  const { engagement } = await getEngagement(engagement_key)
  return engagement.status !== 'draft'
}

export function useUpdateEngagement() {
  return useContestWrite({
    send: ({ engagement_key, ...changes }: Contest & EngagementChanges) =>
      updateEngagement(engagement_key, changes),
    meta: { success: 'Contest updated.', errorTitle: "Couldn't update the contest" },
  })
}

type Invitation = Contest & Pick<InviteRequest, 'message'> & { players: string }

/** Invites the players who are named in a text, by their ids or usernames. */
export function useInviteToEngagement() {
  return useContestWrite({
    send: async ({ engagement_key, players, message }: Invitation) => {
      const player_ids = await findInvitees(players)
      return inviteToEngagement(engagement_key, { player_ids, message })
    },
    meta: { success: 'Invitations sent.', errorTitle: "Couldn't send invitations" },
  })
}

export function useGradeEngagement() {
  return useContestWrite({
    send: ({ engagement_key, payload }: Contest & { payload?: Record<string, unknown> }) =>
      gradeEngagement(engagement_key, payload),
  })
}

export function useStartCalcuttaAuction() {
  return useContestWrite({
    send: (engagement_key: string) => startCalcuttaAuctionV2(engagement_key),
  })
}

export function useCloseCalcuttaAuction() {
  return useContestWrite({
    send: (engagement_key: string) => closeCalcuttaAuctionV2(engagement_key),
  })
}

/** Draws the digits and fixes the pot. */
export function useCloseSquaresAuction() {
  return useContestWrite({ send: (board_id: Id) => closeSquaresAuction(board_id) })
}
