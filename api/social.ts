/*
 * Sends requests about groups, posts, chats, articles, podcasts and followers to the service
 * behind SOCIAL_SVC_API. Each function makes one request and passes a rejection to `serverMessage`
 * with a text for that operation. Ids in a URL go through the `path` tag. Replies have no declared
 * shape here, so callers must check the fields they read.
 */
import { serverMessage } from './transport/errorHandlers'
import { path } from './transport/path'
import { service } from './transport/service'
import type { Id, JsonObject } from './transport/wire'

const social = service('SOCIAL_SVC_API')

export function getMyGroups(offset: number) {
  return social
    .get('/v2/groups/me/multiple', { offset })
    .catch(serverMessage('Failed to get groups'))
}

export function getPosts(offset?: number, type?: string) {
  return social.get('/v1/posts/all', { offset, type }).catch(serverMessage('Unable to get posts'))
}

export function getPostById(post_id: Id, post_type?: string) {
  return social
    .get(path`/v1/posts/post/${post_id}`, { post_type })
    .catch(serverMessage('Unable to get post'))
}

export function getPublicGroups(offset?: number) {
  return social
    .get('/v2/groups/public', { offset })
    .catch(serverMessage('Unable to get public groups'))
}

/**
 * The code travels in the body, so it needs no encoding for a URL.
 */
export function findGroupByCode(invite_code: string) {
  return social
    .post('/v2/groups/find', { invite_code })
    .catch(serverMessage('Unable to find group'))
}

export function getGroupById(group_id: Id) {
  return social.get(path`/v2/groups/group/${group_id}`).catch(serverMessage('Unable to get group'))
}

export function inviteGroupPlayer(group_id: Id, player_id: Id) {
  return social
    .post('/v2/groups/player/invite', { group_id, player_id })
    .catch(serverMessage('Unable to invite player'))
}

/**
 * The order of the two ids is kept in the URL.
 */
export function getRelatedGroup(first: Id, second: Id) {
  return social
    .get(path`/v1/groups/related/${first}/${second}`)
    .catch(serverMessage('Unable to get related group'))
}

export function getChat(id: Id) {
  return social.get(path`/v1/groups/chat/direct/${id}`).catch(serverMessage('Unable to get chat'))
}

export function sendChat(group_message: JsonObject) {
  // Adds the `group_message` wrapper itself, so pass the bare message.
  return social
    .post('/v1/groups/message/create', { group_message })
    .catch(serverMessage('Unable to send message'))
}

/**
 * `values` are article ids, because `attribute` is fixed. Unlike the bulk lookups for sports, an
 * empty list still sends a request.
 */
export function getBulkArticles(values: Id[]) {
  return social
    .post('/v1/articles/bulk/get', { attribute: 'article_id', values })
    .catch(serverMessage('Unable to get articles'))
}

export function getPodcastById(id: Id) {
  return social.get(path`/v1/podcasts/podcast/${id}`).catch(serverMessage('Unable to get podcast'))
}

export function getPodcastEpisodeById(id: Id) {
  return social
    .get(path`/v1/podcasts/episodes/episode/${id}`)
    .catch(serverMessage('Unable to get episode'))
}

/**
 * To page without filtering by status, pass undefined as the second argument.
 */
export function getPlayerFollowersByPlayerId(player_id: Id, status?: string, offset?: number) {
  return social
    .get(path`/v1/followers/player/${player_id}`, { status, offset })
    .catch(serverMessage('Unable to get followers'))
}
