/*
 * Holds the queries and mutations for profiles, follow lists, followed players on a game or
 * contest, and reports. Each query takes its key from socialKeys and stays disabled until it has
 * the id or keys it needs. Following is the one write here that also changes the profile
 * optimistically, through withFollower, which works on the whole answer of getSocialProfile and
 * not on the inner profile that useSocialProfile returns.
 */
import {
  type AnchorType,
  follow,
  getFollowers,
  getFollowing,
  getNetworkOnAnchor,
  getNetworkSummary,
  getSocialProfile,
  type Id,
  reportContent,
  unfollow,
} from '@quorvex/api'
import { useAccountPages, useAccountQuery, useViewerKey } from '@quorvex/frame/player'
import { isNotFound, RECORD_QUERY_OPTIONS } from '@quorvex/frame/queries'
import { useApi } from '@quorvex/frame/session'
import { useWrite } from '@quorvex/frame/writes'
import { useQuery } from '@tanstack/react-query'
import { type FollowList, socialKeys } from '../socialKeys'
import { useOptimisticChoice } from '../useOptimisticChoice'

export function useFollowList(playerId: Id | undefined, which: FollowList) {
  const read = which === 'followers' ? getFollowers : getFollowing
  return useAccountPages({
    queryKey: socialKeys.followList(playerId, which),
    // The fallback is there for the type. The query doesn't start by itself without a player,
    // because enabled is false.
    fetchPage: cursor => read(playerId ?? '', { cursor }),
    isPublic: true,
    enabled: Boolean(playerId),
    staleTime: 30_000,
    meta: { silent: true },
  })
}

export function useSocialProfile(playerId: Id | undefined) {
  const { ready } = useApi()
  return useQuery({
    queryKey: useViewerKey(socialKeys.profile(playerId)),
    // "Not found" means that the player has no followers and no track record yet.
    queryFn: () =>
      getSocialProfile(playerId ?? '').catch(error => {
        // Turns this one error into a normal answer, so the page opens instead of showing a
        // failure. Other errors are thrown on and reach the query.
        if (isNotFound(error)) return { profile: undefined }
        throw error
      }),
    // Unwraps the answer and replaces a missing profile with an empty object. Callers can
    // therefore tell "loaded, but nothing there" from undefined, which means not loaded.
    select: ({ profile = {} }) => profile,
    enabled: ready && Boolean(playerId),
    ...RECORD_QUERY_OPTIONS,
    staleTime: 60_000,
    meta: { silent: true },
  })
}

/** The players whom the viewer follows and who traded on a game or joined a contest. */
export function useNetworkOnAnchor(type: AnchorType, key: string | undefined) {
  return useAccountQuery({
    queryKey: socialKeys.network(type, key),
    queryFn: () => getNetworkOnAnchor(type, key ?? ''),
    enabled: Boolean(key),
    staleTime: 60_000,
    meta: { silent: true },
  })
}

/** The number of such players for many games or contests at once, by key. A missing key means 0. */
export function useNetworkSummary(type: AnchorType, keys: string[]) {
  return useAccountQuery({
    queryKey: socialKeys.networkSummary(type, keys),
    queryFn: () => getNetworkSummary(type, keys),
    // Without a summary, callers get an empty object and can look up keys without a check.
    select: answer => answer.summary ?? {},
    enabled: keys.length > 0,
    staleTime: 60_000,
    meta: { silent: true },
  })
}

export const COULD_NOT_UPDATE = 'Could not update that'

type Profile = Awaited<ReturnType<typeof getSocialProfile>>

/** Takes true to follow, false to unfollow. */
export function useFollow(playerId: Id) {
  return useOptimisticChoice({
    mutationFn: (on: boolean) => (on ? follow(playerId) : unfollow(playerId)),
    itemOf: () => playerId,
    queryKey: socialKeys.profile(playerId),
    applyChoice: withFollower,
    meta: { changes: 'follow', errorTitle: COULD_NOT_UPDATE },
  })
}

/**
 * Returns the profile as it should look after the choice. With 4 followers, following gives 5 and
 * unfollowing gives 3. An answer without a profile starts from "not following" and 0, so following
 * gives 1.
 */
function withFollower(known: Profile, on: boolean): Profile {
  const { viewer_follows = false, follower_count = 0 } = known.profile ?? {}
  // Without this, choosing the state that already holds would count the viewer twice.
  if (viewer_follows === on) return known
  // Keeps the count from going below 0 if it was missing or out of date.
  const followers = Math.max(0, follower_count + (on ? 1 : -1))
  return { profile: { ...known.profile, viewer_follows: on, follower_count: followers } }
}

export function useReport() {
  return useWrite({
    mutationFn: reportContent,
    meta: {
      success: 'Report sent. Our team will review it.',
      errorTitle: 'Could not send that report',
    },
  })
}
