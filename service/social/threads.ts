import { findEngagement, requireEngagement, visibleIdIn } from '@quorvex/service/contests'
import { notify, type Player, playersIn } from '@quorvex/service/players'
import { contestById } from '@quorvex/service/sports'
import { Refusal, type World } from '@quorvex/service/world'
import { pageOf } from './pages'
import { isVisibleTo, requireVisiblePlayer } from './people'
import { type Comment, socialIn } from './state'

const MAX_CHARACTERS = 2_000

/**
 * What a thread is about: a contest that players enter ("engagement"), a game
 * ("contest") or a player's wall ("post").
 */
type Anchor = { anchor_type: 'engagement' | 'contest' | 'post'; anchor_key: string }

/** Who reads a thread. Visitors who aren't signed in are only known by their install. */
type Reader = { viewer: Player | undefined; install: string }

export function threadPage(world: World, reader: Reader, anchor: Anchor, cursor?: number) {
  const { viewer } = reader
  requireAnchor(world, viewer, anchor, reader.install)
  const comments = commentsFor(world, viewer, anchor)
  const page = pageOf(comments, positionOf, cursor)
  return {
    ...page,
    thread: { comment_count: comments.length },
    items: page.items.map(comment => record(world, viewer, comment)),
  }
}

/** Returns the number of comments that the reader may see. */
export function countComments(world: World, { viewer, install }: Reader, anchor: Anchor): number {
  const { anchor_type, anchor_key } = anchor
  const isHidden =
    anchor_type === 'engagement' && !findEngagement(world, anchor_key, viewer?.player_id, install)
  return isHidden ? 0 : commentsFor(world, viewer, anchor).length
}

function commentsFor(world: World, viewer: Player | undefined, anchor: Anchor): Comment[] {
  const comments = socialIn(world).threads.get(threadOf(anchor)) ?? []
  return comments.filter(({ author }) => isVisibleTo(world, viewer, author))
}

export function addComment(world: World, me: Player, anchor: Anchor, body: string) {
  const wallOwner = requireAnchor(world, me, anchor)
  const comment: Comment = {
    comment_id: world.newId(),
    thread: threadOf(anchor),
    author: me.player_id,
    body: validateLength(body),
    at: world.clock.now(),
    likes: new Set(),
  }
  const { threads, comments } = socialIn(world)
  const earlier = threads.get(comment.thread)
  if (earlier) earlier.push(comment)
  else threads.set(comment.thread, [comment])
  comments.set(comment.comment_id, comment)
  if (wallOwner && wallOwner !== me) {
    notify(world, wallOwner, {
      title: `${me.username || 'A player'} wrote on your wall`,
      body: body.slice(0, 140),
      category: 'social.messages',
      link: { pathname: '/player/[id]', params: { id: wallOwner.player_id } },
      causedBy: me.player_id,
    })
  }
  return record(world, me, comment)
}

/** Players can delete their own comments, and all comments on their wall. */
export function deleteComment(world: World, { player_id }: Player, comment_id: string) {
  const comment = commentById(world, comment_id, player_id)
  const isOwnWall = comment.thread === threadOf(wallOf(player_id))
  if (comment.author !== player_id && !isOwnWall) {
    throw new Refusal(422, 'Only whoever wrote this can delete it.')
  }
  const { threads, comments } = socialIn(world)
  comments.delete(comment_id)
  const rest = threads.get(comment.thread)?.filter(other => other !== comment) ?? []
  threads.set(comment.thread, rest)
}

export function like(world: World, me: Player, comment_id: string, on: boolean) {
  const comment = commentById(world, comment_id, me.player_id)
  const { author, likes, body } = comment
  if (!isVisibleTo(world, me, author)) throw new Refusal(404, 'That comment is gone.')
  if (likes.has(me.player_id) === on) return
  if (!on) {
    likes.delete(me.player_id)
    return
  }
  likes.add(me.player_id)
  const writer = playersIn(world).byId.get(author)
  if (!writer || writer === me) return
  // Send no notification if the player is anonymous to the comment's writer, because it
  // would reveal the player's name.
  if (shownAuthor(world, writer, comment.thread, me.player_id) !== me.player_id) return
  notify(world, writer, {
    title: `${me.username || 'A player'} likes your comment`,
    body: body.slice(0, 140),
    category: 'social.reactions',
    link: { pathname: '/player/[id]', params: { id: me.player_id } },
    mergeKey: `like:${comment_id}`,
    causedBy: me.player_id,
  })
}

/** Refuses texts that are too long, instead of cutting them off. */
export function validateLength(text: string): string {
  if (text.length <= MAX_CHARACTERS) return text
  const excess = text.length - MAX_CHARACTERS
  throw new Refusal(422, `That is ${excess} ${excess === 1 ? 'character' : 'characters'} too long.`)
}

export function wallOf(player_id: string): Anchor {
  return { anchor_type: 'post', anchor_key: `player:${player_id}` }
}

/**
 * Refuses threads about something that doesn't exist, or that the viewer may not
 * see. For a wall, returns its owner.
 */
function requireAnchor(
  world: World,
  viewer: Player | undefined,
  { anchor_type, anchor_key }: Anchor,
  install?: string,
) {
  const [kind, id = ''] = anchor_key.split(':')
  if (anchor_type === 'post') {
    if (kind !== 'player') throw new Refusal(404, 'There is no such thread.')
    return requireVisiblePlayer(world, viewer, id)
  }
  if (anchor_type === 'contest') contestById(world, id)
  else requireEngagement(world, anchor_key, viewer?.player_id, install)
  return undefined
}

/** Returns a comment, unless it is about a contest that the player may not see. */
function commentById(world: World, comment_id: string, player_id: string): Comment {
  const comment = socialIn(world).comments.get(comment_id)
  const [type, key = ''] = comment?.thread.split(' ') ?? []
  const isHidden = type === 'engagement' && !findEngagement(world, key, player_id)
  if (!comment || isHidden) throw new Refusal(404, 'That comment is gone.')
  return comment
}

export function threadOf({ anchor_type, anchor_key }: Anchor): string {
  return `${anchor_type} ${anchor_key}`
}

function positionOf({ comment_id }: Comment): number {
  return Number(comment_id)
}

function record(world: World, viewer: Player | undefined, comment: Comment) {
  const { comment_id, thread, author, body, at, likes } = comment
  return {
    comment_id,
    author_player_id: shownAuthor(world, viewer, thread, author),
    body,
    created_at: world.clock.iso(at),
    reaction_count: likes.size,
    viewer_reacted: viewer !== undefined && likes.has(viewer.player_id),
  }
}

/** Players who are anonymous in a contest are also anonymous in its comments. */
function shownAuthor(
  world: World,
  viewer: Player | undefined,
  thread: string,
  player_id: string,
): string {
  const [type, key = ''] = thread.split(' ')
  return type === 'engagement' ? visibleIdIn(world, key, player_id, viewer?.player_id) : player_id
}
