/*
 * Sends the /v2/social requests: comment threads, reactions, the follow graph, the feed, groups
 * and privacy settings. Unlike the calls in `social.ts`, these attach no `catch`, so a failure
 * reaches the caller as a rejected promise and must be handled there. The declared reply types are
 * compile-time only, and most fields are optional because nothing here checks or fills them. Lists
 * that come in pages share one cursor scheme: pass the `next_cursor` of one page as the `cursor`
 * of the next request.
 */
import { encodedPath, path } from './transport/path'
import { service } from './transport/service'
import type { Id, JsonObject } from './transport/wire'

const social = service('SOCIAL_SVC_API')

/** `next_cursor` requests the next page. It is missing or null on the last page. */
export type SocialPage<Item> = { items?: Item[]; next_cursor?: string | null }

/**
 * Accepts null so that a `next_cursor` fits without conversion. Null marks the end of the list, so
 * stop there instead of requesting another page with it.
 */
export type PageOptions = { cursor?: string | null }

/**
 * What a comment thread belongs to: a contest that players enter ("engagement"), a game ("contest") or a
 * player's wall ("post").
 */
export type AnchorType = 'engagement' | 'contest' | 'post'

export type ThreadComment = {
  comment_id: Id
  author_player_id: Id
  body: string
  created_at: string
  reaction_count?: number
  viewer_reacted?: boolean
}

/**
 * `items` holds just one page, so take the size of the thread from `comment_count`, not from the
 * length of `items`.
 */
export type ThreadPage = SocialPage<ThreadComment> & { thread?: { comment_count?: number } }

/**
 * The `viewer_` fields describe the signed-in player's relation to this profile, so a stored copy
 * is wrong for anyone who signs in later.
 */
export type SocialProfile = {
  follower_count?: number
  following_count?: number
  viewer_follows?: boolean
  viewer_blocked?: boolean
  /** The player hides the statistics below. */
  record_private?: boolean
  settled_positions?: number
  /** Fractions: 0.5 is one half. */
  win_rate?: number | null
  /**
   * Zero is a real result, while null or a missing value means that there is no figure. Compare
   * with null instead of testing for truth, or a return of 0 disappears.
   */
  roi?: number | null
  calibration?: number | null
}

export type FollowRow = { player_id: Id }

/**
 * The players may be in `items` or in `rows`, and both are optional, so a reader has to handle
 * either.
 */
export type FollowPage = SocialPage<FollowRow> & { rows?: FollowRow[] }

/**
 * The players whom the signed-in player follows and who have traded on a game. `actors` holds the first few
 * of them.
 */
export type AnchorNetwork = { total?: number; actors?: FollowRow[] }

export type FeedPost = {
  post_id: Id
  author_player_id: Id
  body?: string
  created_at: string
  attachments?: FeedAttachment[]
  reaction_count?: number
  comment_count?: number
  viewer_reacted?: boolean
}

/**
 * `payload` and its fields may be missing, so an attachment must be displayable from its type and
 * key alone.
 */
export type FeedAttachment = {
  attachment_type: string
  ref_key: string
  payload?: { title?: string; amount?: number }
}

export type FollowSuggestion = {
  player_id: Id
  /** The number of trades this week, and the number of games that they were on. */
  recent_actions?: number
  games?: number
}

export type PrivacyGroup = {
  group_id: Id
  name: string
  member_count?: number
  share_activity?: boolean
}

export type GroupRole = 'owner' | 'admin' | 'member'

/**
 * Compare `standings_enabled` with false, because a plain truth test would turn the standings off
 * for groups that leave it out. A truth test does suit `viewer_role`, where an empty string, null
 * and a missing value all mean that the player isn't a member.
 */
export type SocialGroup = {
  group_id: Id
  name: string
  description?: string | null
  /** "invite" groups can only be joined by link or code. */
  visibility?: 'invite' | 'public'
  /** Standings are on unless this is false. */
  standings_enabled?: boolean
  /**
   * May be null, while `joinGroup` and `getGroupByCode` need a string, so check it before building
   * an invitation.
   */
  invite_code?: string | null
  /** The signed-in player's role; missing if they aren't a member. */
  viewer_role?: GroupRole | '' | null
  /** The same as `viewer_role`, in the list of the player's own groups. */
  role?: GroupRole
  member_count?: number
  engagement_count?: number
  image_url?: string | null
}

/**
 * Limits edits to these four fields; the image, the invite code and the roles can't be changed
 * this way. As all are optional, `{ name: 'Aces' }` is a complete change.
 */
export type GroupChange = Partial<
  Pick<SocialGroup, 'name' | 'description' | 'visibility' | 'standings_enabled'>
>

export type GroupMember = { player_id: Id; role: GroupRole }

export type GroupStandingsRow = { player_id: Id; contests: number; wins: number; net: number }

export type GroupEngagementRow = {
  engagement_key: string
  title?: string
  settled?: boolean
}

export type SuggestedPerson = {
  player_id: Id
  username?: string
  name?: string
  avatar_url?: string
  /** How the signed-in player knows this person. */
  reason?: 'follow' | 'group' | 'interacted'
  score?: number
}

export type PeopleQuery = { q?: string; exclude_group_id?: Id; limit?: number }

export type ContentReport = { target_type: string; target_id: Id; reason: string }

export function getThread(anchor_type: AnchorType, anchor_key: string, options?: PageOptions) {
  // An anchor key is a free string, so it goes through `encodedPath`, as do the invite codes and
  // post references below. Ids use `path`.
  return social.getAs<ThreadPage>(
    encodedPath`/v2/social/threads/${anchor_type}/${anchor_key}`,
    options,
  )
}

/**
 * Leave out `parent_comment_id` for a comment on the thread itself, and give it for a reply to
 * another comment.
 */
export function addComment(
  anchor_type: AnchorType,
  anchor_key: string,
  body: string,
  parent_comment_id?: Id,
) {
  return social.post(encodedPath`/v2/social/threads/${anchor_type}/${anchor_key}/comments`, {
    body,
    parent_comment_id,
  })
}

export function deleteComment(comment_id: Id) {
  return social.del(path`/v2/social/comments/${comment_id}`)
}

/**
 * All keys in one call share a single anchor type, so a screen that mixes games and posts needs
 * one call for each type.
 */
export function getThreadCounts(anchor_type: AnchorType, anchor_keys: string[]) {
  return social.post('/v2/social/threads/counts', { anchor_type, anchor_keys })
}

/** Sets the player's reaction. Null removes it. */
export function react(target_type: string, target_id: Id, reaction_type: string | null) {
  const reaction = path`/v2/social/reactions/${target_type}/${target_id}`
  // Only null deletes. An empty string isn't null, so it would be sent as a reaction type.
  return reaction_type === null ? social.del(reaction) : social.put(reaction, { reaction_type })
}

/**
 * Following and unfollowing use the same URL with PUT and DELETE. Both name the wanted state
 * instead of toggling it, so repeating a call after a lost reply doesn't reverse it.
 */
export function follow(player_id: Id) {
  return social.put(path`/v2/social/graph/follow/${player_id}`)
}

export function unfollow(player_id: Id) {
  return social.del(path`/v2/social/graph/follow/${player_id}`)
}

export function getSocialProfile(player_id: Id) {
  return social.getAs<{ profile?: SocialProfile }>(path`/v2/social/profiles/${player_id}`)
}

export function getFollowers(player_id: Id, options?: PageOptions) {
  return social.getAs<FollowPage>(path`/v2/social/graph/${player_id}/followers`, options)
}

export function getFollowing(player_id: Id, options?: PageOptions) {
  return social.getAs<FollowPage>(path`/v2/social/graph/${player_id}/following`, options)
}

export function getNetworkOnAnchor(anchor_type: AnchorType, anchor_key: string) {
  return social.getAs<AnchorNetwork>('/v2/social/network/anchor', { anchor_type, anchor_key })
}

export function getNetworkSummary(anchor_type: AnchorType, anchor_keys: string[]) {
  // A key without an entry reads as undefined, so use `summary?.[key]?.total ?? 0` for a count.
  return social.postAs<{ summary?: Record<string, { total?: number }> }>(
    '/v2/social/network/summary',
    { anchor_type, anchor_keys },
  )
}

export function blockPlayer(player_id: Id) {
  return social.put(path`/v2/social/blocks/${player_id}`)
}

export function unblockPlayer(player_id: Id) {
  return social.del(path`/v2/social/blocks/${player_id}`)
}

export function reportContent(report: ContentReport) {
  return social.post('/v2/social/reports', report)
}

export function listFeed(scope = 'following', options?: PageOptions) {
  // Spreading undefined adds nothing, so `listFeed()` sends only `{ scope: 'following' }`. The
  // default replaces undefined but not null.
  return social.getAs<SocialPage<FeedPost>>('/v2/social/feed', { scope, ...options })
}

/**
 * Only `body` is checked by the compiler. Other fields pass through as given, so a misspelled one
 * goes unnoticed.
 */
export function createPost(post: { body: string } & JsonObject) {
  return social.post('/v2/social/posts', post)
}

export function deletePost(post_id: Id) {
  return social.del(path`/v2/social/posts/${post_id}`)
}

export function getPostsForRef(ref_type: string, ref_key: string) {
  return social.get(encodedPath`/v2/social/posts/ref/${ref_type}/${ref_key}`)
}

export function getSuggestions(limit = 10) {
  return social.getAs<{ suggestions?: FollowSuggestion[]; has_network?: boolean }>(
    '/v2/social/suggestions',
    { limit },
  )
}

export function getPrivacyGroups() {
  return social.getAs<{ groups?: PrivacyGroup[] }>('/v2/social/privacy/groups')
}

export function setGroupShareActivity(group_id: Id, share_activity: boolean) {
  // Sends the wanted value, not a toggle, so the caller must pass the new state and not the
  // current one.
  return social.put(path`/v2/social/privacy/groups/${group_id}`, { share_activity })
}

/**
 * `name` is optional in `GroupChange`, and the intersection makes it required for a new group.
 */
export function createGroup(group: GroupChange & { name: string }) {
  return social.postAs<{ group?: SocialGroup }>('/v2/social/groups', group)
}

export function getMySocialGroups() {
  return social.getAs<{ groups?: SocialGroup[] }>('/v2/social/groups/me')
}

export function getGroup(group_id: Id) {
  return social.getAs<{ group: SocialGroup }>(path`/v2/social/groups/${group_id}`)
}

/**
 * Looks a group up without joining it, for instance to show it before the player decides.
 * `joinGroup` takes the same code but returns only the group's id.
 */
export function getGroupByCode(invite_code: string) {
  return social.getAs<{ group: SocialGroup }>(encodedPath`/v2/social/groups/code/${invite_code}`)
}

export function joinGroup(invite_code: string) {
  return social.postAs<{ group_id?: Id }>('/v2/social/groups/join', { invite_code })
}

export function leaveGroup(group_id: Id) {
  return social.post(path`/v2/social/groups/${group_id}/leave`)
}

/**
 * Send only the fields that changed. Including old values could overwrite what another admin has
 * edited since.
 */
export function updateGroup(group_id: Id, changes: GroupChange) {
  return social.patch(path`/v2/social/groups/${group_id}`, changes)
}

export function deleteGroup(group_id: Id) {
  return social.del(path`/v2/social/groups/${group_id}`)
}

export function getGroupMembers(group_id: Id) {
  return social.getAs<{ members?: GroupMember[] }>(path`/v2/social/groups/${group_id}/members`)
}

/**
 * `GroupRole` includes "owner", but handing a group over has its own request,
 * `transferGroupOwnership`.
 */
export function setGroupMemberRole(group_id: Id, player_id: Id, role: GroupRole) {
  return social.put(path`/v2/social/groups/${group_id}/members/${player_id}/role`, { role })
}

export function removeGroupMember(group_id: Id, player_id: Id) {
  return social.del(path`/v2/social/groups/${group_id}/members/${player_id}`)
}

export function transferGroupOwnership(group_id: Id, player_id: Id) {
  return social.post(path`/v2/social/groups/${group_id}/transfer`, { player_id })
}

export function getGroupStandings(group_id: Id) {
  return social.getAs<{ standings?: GroupStandingsRow[]; settled?: number }>(
    path`/v2/social/groups/${group_id}/standings`,
  )
}

export function getGroupEngagements(group_id: Id) {
  return social.getAs<{ engagements?: GroupEngagementRow[] }>(
    path`/v2/social/groups/${group_id}/engagements`,
  )
}

export function attachGroupEngagement(group_id: Id, engagement_key: string) {
  return social.post(path`/v2/social/groups/${group_id}/engagements`, { engagement_key })
}

export function suggestPeople(options?: PeopleQuery) {
  return social.getAs<{ people?: SuggestedPerson[] }>('/v2/social/people/suggest', options)
}

/** Hides one trade from the player's followers, or shows it again. */
export function setOrderHidden(order_id: Id, hidden: boolean) {
  return social.put('/v2/social/activity/hidden', { order_id, hidden })
}

/** Returns which of these orders are hidden. */
export function getHiddenOrders(order_ids: Id[]) {
  // The reply holds strings, so compare with `String(order_id)`. An order that isn't in the list
  // is visible.
  return social.postAs<{ hidden?: string[] }>('/v2/social/activity/hidden/check', { order_ids })
}
