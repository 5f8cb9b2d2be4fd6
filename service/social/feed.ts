import { maySee, type Player, playersIn } from '@quorvex/service/players'
import type { World } from '@quorvex/service/world'
import { followedPlayers, visiblePurchases } from './activity'
import { pageOf } from './pages'
import { type Post, socialIn } from './state'
import { validateLength } from './threads'

/** The feed leaves out trades that are older than this. */
const MAX_TRADE_AGE_MS = 7 * 24 * 3_600_000

type Scope = 'following' | 'discover'

/** Returns a page of the feed: posts and trades of other players, and the player's own posts. */
export function feedPage(world: World, me: Player, scope: Scope, cursor?: number) {
  const authors =
    scope === 'following'
      ? followedPlayers(world, me)
      : [...playersIn(world).byId.values()].filter(player => player !== me)
  const posts = socialIn(world).posts.filter(({ author }) => {
    if (author === me.player_id) return true
    const writer = authors.find(({ player_id }) => player_id === author)
    return writer && maySee(me, writer, 'posts')
  })
  const since = world.clock.now() - MAX_TRADE_AGE_MS
  const items = [
    ...posts.map(post => postRecord(world, post)),
    ...authors.flatMap(author => tradePosts(world, me, author, since)),
  ]
  const page = pageOf(items, ({ position }) => position, cursor)
  return { ...page, items: page.items.map(({ position, ...post }) => post) }
}

export function createPost(world: World, me: Player, body: string) {
  const post = {
    post_id: world.newId(),
    author: me.player_id,
    body: validateLength(body),
    at: world.clock.now(),
  }
  socialIn(world).posts.push(post)
  const { position, ...created } = postRecord(world, post)
  return created
}

function postRecord(world: World, { post_id, author, body, at }: Post) {
  return {
    position: positionOf(at, post_id),
    post_id,
    author_player_id: author,
    body,
    created_at: world.clock.iso(at),
    attachments: [] as object[],
    reaction_count: 0,
    comment_count: 0,
    viewer_reacted: false,
  }
}

/**
 * Returns the number by which the feed is sorted: the time, and for equal times the last digits
 * of the id. The id alone would give the wrong order, because an order gets its id when it is
 * placed, but may be filled days later.
 */
function positionOf(at: number, id: string): number {
  return at * 1_000 + (Number(id) % 1_000)
}

function tradePosts(world: World, me: Player, author: Player, since: number) {
  return visiblePurchases(world, me, author, since).map(({ order_id, at, title, amount }) => ({
    ...postRecord(world, { post_id: order_id, author: author.player_id, body: '', at }),
    attachments: [{ attachment_type: 'order', ref_key: order_id, payload: { title, amount } }],
  }))
}
