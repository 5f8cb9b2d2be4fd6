import { messageWithStatus } from '../transport/errorHandlers'
import { encodedPath } from '../transport/path'
import { service } from '../transport/service'
import type { Id, JsonObject, MarketType } from '../transport/wire'
import type { EngagementDetails, ScoringMode } from './details'

const competitions = service('TP_SVC_API')

export type EngagementType = keyof EngagementDetails

export type EngagementStatus = 'draft' | 'open' | 'locked' | 'settled' | 'cancelled' | 'paused'

/** One social contest. Amounts are dollars, or practice coins in a practice contest. */
export type EngagementRecord = {
  /** The type and the id, joined by ":". */
  engagement_key: string
  /** Also the id of the squares board, the bracket competition or the flash market. */
  engagement_id?: Id
  engagement_type: EngagementType
  status: EngagementStatus
  title: string
  description?: string | null
  image?: { url?: string } | null
  market_type?: MarketType
  /** For squares the minimum bid, for brackets the cost of one bracket; 0 is free. */
  entry_cost?: number
  prize_pool?: number
  /** The pot of a squares contest. */
  pot?: number
  participant_count?: number
  capacity?: number
  max_players?: number
  scheduled_datetime?: string
  close_datetime?: string
  /** The organiser. */
  admin_id?: Id
  invite_code?: string
  scoring_mode?: ScoringMode
  /** The signed-in player's entry. */
  my_entry?: EngagementEntry
}

export type EngagementEntry = {
  status?: 'active' | 'invited' | 'left'
  player_id?: Id
  score?: number
  score_label?: string
  place?: number
  winnings?: number
  entry_detail?: {
    /** The money that the entrant of a calcutta has left for bidding. */
    escrow_balance?: number
    entry_name?: string
    possible_points?: number
  }
}

/** A contest with the details of its type. The record's `engagement_type` says which type they have. */
export type EngagementDetail<Type extends EngagementType = EngagementType> = {
  engagement: EngagementRecord
  detail: EngagementDetails[Type]
}

export type StandingsPage = {
  rows?: StandingsRow[]
  /** The player's own row, even if it isn't on this page. */
  my_row?: StandingsRow | null
  score_label?: string
}

export type StandingsRow = {
  entry_id: Id
  place?: number
  player_id?: Id
  score?: number
  winnings?: number
  /** The entrant is anonymous and appears under the alias `display_name`. */
  anonymous?: boolean
  is_self?: boolean
  display_name?: string
  entry_detail?: {
    picks_remaining?: number
    /** Only in contests that project winnings. */
    projected_winnings?: number
    settled_winnings?: number
    open_stake?: number
    open_potential?: number
    wins?: number
    losses?: number
    draws?: number
    pending?: number
  }
}

export type EngagementInvite = {
  engagement_invite_id: Id
  engagement_type?: EngagementType
  engagement?: EngagementRecord
  message?: string
}

/** A contest that includes a game, with its selections from that game. */
export type ContestEngagement = {
  engagement: EngagementRecord
  legs?: { competition_contract_id: Id; title?: string }[]
}

export type EngagementList = { engagements?: EngagementRecord[] }

export type DiscoverOptions = {
  id?: Id
  types?: EngagementType[]
  limit?: number
  cursor?: string
  include_live?: boolean
}

export type JoinOptions = {
  /** The money that the entrant of a calcutta pays in for bidding. */
  escrow_amount?: number
  /** Pays the entry from promotional funds. */
  promo_balance?: boolean
}

export type InviteRequest = {
  player_ids?: Id[]
  group_id?: Id
  company_id?: Id
  message?: string
}

/** Null clears the description or the image. */
export type EngagementChanges = {
  title?: string
  description?: string | null
  image?: JsonObject | null
}

export function discoverEngagements(scope = 'public', options: DiscoverOptions = {}) {
  return competitions
    .getAs<EngagementList>('/v2/engagements/discover', {
      scope,
      id: options.id,
      types: options.types?.join(','),
      limit: options.limit,
      cursor: options.cursor,
      include_live: options.include_live || undefined,
    })
    .catch(messageWithStatus('Unable to load engagements'))
}

export function getMyEngagements(state: 'active' | 'history' = 'active', types?: EngagementType[]) {
  return competitions
    .getAs<EngagementList>('/v2/engagements/me', { state, types: types?.join(',') })
    .catch(messageWithStatus('Unable to load your engagements'))
}

export function getEngagementsForContest(contest_type: string, contest_id: Id, limit?: number) {
  return competitions
    .getAs<{ engagements?: ContestEngagement[] }>('/v2/engagements/for-contest', {
      contest_type,
      contest_id,
      limit,
    })
    .catch(messageWithStatus('Unable to load contests for this game'))
}

export function getEngagement(engagement_key: string) {
  return (
    competitions
      .getAs<EngagementDetail>(encodedPath`/v2/engagements/entry/${engagement_key}`)
      // `detail` may be missing while the type has nothing to add.
      .then(contest => ({ ...contest, detail: contest.detail ?? {} }))
      .catch(messageWithStatus('Unable to load engagement'))
  )
}

export function resolveEngagementCode(code: string) {
  return competitions
    .getAs<{ engagement: EngagementRecord }>(encodedPath`/v2/engagements/code/${code}`)
    .catch(messageWithStatus('No engagement found with that code'))
}

export function checkEngagementCodeAvailable(code: string) {
  return competitions
    .getAs<{ available: boolean; reason?: string }>(
      encodedPath`/v2/engagements/code/${code.trim()}/available`,
    )
    .catch(messageWithStatus('Unable to check that code'))
}

export function getEngagementLeaderboard(engagement_key: string, query?: { limit?: number }) {
  return competitions
    .getAs<StandingsPage>(encodedPath`/v2/engagements/leaderboard/${engagement_key}`, query)
    .catch(messageWithStatus('Unable to load leaderboard'))
}

export function createEngagement(engagement_type: EngagementType, input: JsonObject) {
  return competitions
    .postAs<{ engagement_key: string }>('/v2/engagements/create', { engagement_type, ...input })
    .catch(messageWithStatus('Unable to create engagement'))
}

export function updateEngagement(engagement_key: string, changes: EngagementChanges) {
  return competitions
    .post('/v2/engagements/update', { engagement_key, ...changes })
    .catch(messageWithStatus('Unable to update engagement'))
}

export function activateEngagement(engagement_key: string) {
  return competitions
    .post('/v2/engagements/activate', { engagement_key })
    .catch(messageWithStatus('Unable to activate engagement'))
}

export function gradeEngagement(engagement_key: string, payload: JsonObject = {}) {
  return competitions
    .postAs<{ pot?: number; paid?: number; settled?: boolean }>('/v2/engagements/grade', {
      engagement_key,
      ...payload,
    })
    .catch(messageWithStatus('Unable to grade engagement'))
}

export function joinEngagement(engagement_key: string, options: JoinOptions = {}) {
  return competitions
    .postAs<{ entry?: EngagementEntry; engagement?: Partial<EngagementRecord> }>(
      '/v2/engagements/join',
      { engagement_key, options },
    )
    .catch(messageWithStatus('Unable to join'))
}

export function leaveEngagement(engagement_key: string) {
  return competitions
    .postAs<{ engagement?: Partial<EngagementRecord> }>('/v2/engagements/leave', { engagement_key })
    .catch(messageWithStatus('Unable to leave'))
}

export function getMyEngagementInvites() {
  return competitions
    .getAs<{ invites?: EngagementInvite[] }>('/v2/engagements/invites')
    .catch(messageWithStatus('Unable to load invitations'))
}

export function getEngagementInvites(engagement_key: string) {
  return competitions
    .get(encodedPath`/v2/engagements/invites/${engagement_key}`)
    .catch(messageWithStatus('Unable to load invitations'))
}

export function inviteToEngagement(engagement_key: string, invite: InviteRequest) {
  return competitions
    .post('/v2/engagements/invite', { engagement_key, ...invite })
    .catch(messageWithStatus('Unable to send invitations'))
}

export function respondToEngagementInvite(engagement_invite_id: Id, action: 'accept' | 'decline') {
  return competitions
    .post('/v2/engagements/invite/respond', { engagement_invite_id, action })
    .catch(messageWithStatus('Unable to respond to invitation'))
}
