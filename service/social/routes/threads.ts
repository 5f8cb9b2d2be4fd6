/*
 * Connects comment threads, likes, posts and the feed to HTTP. A thread is addressed by an anchor,
 * the pair of anchor_type and anchor_key, while a single comment is addressed by its id. Reading
 * threads and counts works with an optional player; writing, liking and the feed go through
 * requirePlayer.
 */
import {
  fields,
  Id,
  List,
  Numeric,
  OneOf,
  Optional,
  type Routes,
  Text,
} from '@quorvex/service/http'
import { deviceOf, optionalPlayer, requirePlayer } from '@quorvex/service/players'
import type { World } from '@quorvex/service/world'
import type { FastifyRequest } from 'fastify'
import { createPost, feedPage } from '../feed'
import { addComment, countComments, deleteComment, like, threadPage } from '../threads'
import { AnchorType, PAGE_QUERY } from './schemas'

const ANCHOR = fields({ anchor_type: AnchorType, anchor_key: Text(200) })
const COMMENT = fields({ comment_id: Id })
/**
 * Shared by comments and posts. The text is a field called body within the request body, hence
 * request.body.body below.
 */
const TEXT = fields({ body: Text(100_000) })

export function threadRoutes(app: Routes, world: World) {
  // Thread pages and comment counts get their reader from here, so both are worked out for the
  // same viewer and install.
  const readerOf = (request: FastifyRequest) => ({
    viewer: optionalPlayer(world, request),
    install: deviceOf(request),
  })

  const thread = '/threads/:anchor_type/:anchor_key'
  app.get(thread, { schema: { params: ANCHOR, querystring: PAGE_QUERY } }, async request =>
    threadPage(world, readerOf(request), request.params, request.query.cursor),
  )

  app.post(`${thread}/comments`, { schema: { params: ANCHOR, body: TEXT } }, async request => ({
    comment: addComment(world, requirePlayer(world, request), request.params, request.body.body),
  }))

  const anchors = fields({ anchor_type: AnchorType, anchor_keys: List(Text(200)) })
  app.post('/threads/counts', { schema: { body: anchors } }, async request => {
    const reader = readerOf(request)
    const { anchor_type, anchor_keys } = request.body
    // Each requested key gets an entry, whatever its count. A key sent twice is counted twice but
    // appears once in the reply. One request covers a single anchor_type.
    const counts = anchor_keys.map(anchor_key => [
      anchor_key,
      countComments(world, reader, { anchor_type, anchor_key }),
    ])
    return { counts: Object.fromEntries(counts) }
  })

  app.delete('/comments/:comment_id', { schema: { params: COMMENT } }, async request => {
    deleteComment(world, requirePlayer(world, request), request.params.comment_id)
    return {}
  })

  // The handler does not read this value; it is only validated. A second kind of reaction would
  // also need a change to the like call, which knows just on and off.
  const reaction = fields({ reaction_type: OneOf('like') })
  // Removing a like uses this schema as it is, without a body; setting one adds the body to it.
  const schema = { params: COMMENT }
  app.put(
    '/reactions/comment/:comment_id',
    { schema: { ...schema, body: reaction } },
    async request => {
      like(world, requirePlayer(world, request), request.params.comment_id, true)
      return {}
    },
  )

  app.delete('/reactions/comment/:comment_id', { schema }, async request => {
    like(world, requirePlayer(world, request), request.params.comment_id, false)
    return {}
  })

  const feed = fields({
    scope: Optional(OneOf('following', 'discover')),
    cursor: Optional(Numeric),
  })
  app.get('/feed', { schema: { querystring: feed } }, async request => {
    // A request without a scope gets the feed of followed players.
    const { scope = 'following', cursor } = request.query
    return feedPage(world, requirePlayer(world, request), scope, cursor)
  })

  app.post('/posts', { schema: { body: TEXT } }, async request => ({
    post: createPost(world, requirePlayer(world, request), request.body.body),
  }))
}
