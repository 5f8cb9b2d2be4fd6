import { contestsOfPlayer } from '@quorvex/service/contests'
import { type Player, sortInbox } from '@quorvex/service/players'
import { type Contest, isOpen, ofType } from '@quorvex/service/sports'
import { hashToFraction, type World } from '@quorvex/service/world'
import { createPost } from '../feed'
import { follow } from '../people'
import { addComment, like, wallOf } from '../threads'
import { seedGroups } from './groups'
import { CONTEST_COMMENTS, commentsFor, POSTS, WALL_COMMENTS } from './texts'

/** The first posts and comments are this old. */
const SOCIAL_HISTORY_MS = 30 * 3_600_000

/** Fewer players than this comment on each game, and nobody on some. */
const MAX_COMMENTERS = 5
const MAX_LIKES = 4

/** The test player comments on one game out of this many. */
const GAMES_PER_OWN_COMMENT = 16

/** How many players follow the test player late enough to show up in the notifications. */
const NEW_FOLLOWERS = 3

/** Creates follows, groups, posts and comments, most of them around the test player. */
export function seedSocial(world: World, player: Player, people: Player[]) {
  const { clock } = world
  const newcomers = seedFollows(world, player, people)
  seedGroups(world, player, people)

  const until = clock.now()
  const backToPresent = clock.rewind(SOCIAL_HISTORY_MS)
  /** Schedules `run` at some time between the clock's time and the present. `key` determines when. */
  const scheduleRandomly = (key: string, run: () => void) =>
    clock.schedule(clock.now() + hashToFraction(`when ${key}`) * (until - clock.now()), run)
  const say = (author: Player, anchor: Parameters<typeof addComment>[2], body: string, likes = 0) =>
    scheduleRandomly(`${author.username}: ${body}`, () => {
      const { comment_id } = addComment(world, author, anchor, body)
      const fans = shuffled(people, body + author.username).filter(fan => fan !== author)
      for (const fan of fans.slice(0, likes)) {
        scheduleRandomly(`${fan.username} ${comment_id}`, () => like(world, fan, comment_id, true))
      }
    })

  for (const newcomer of newcomers) {
    scheduleRandomly(`follow ${newcomer.username}`, () => follow(world, newcomer, player.player_id))
  }
  const authors = shuffled(people, 'posts')
  POSTS.forEach((post, index) => {
    const author = authors[index % authors.length]
    if (author) scheduleRandomly(post, () => createPost(world, author, post))
  })
  const guests = shuffled(people, 'walls')
  WALL_COMMENTS.forEach((comment, index) => {
    const [guest, host] = [guests[index], index % 2 ? guests[index + 1] : player]
    if (guest && host) say(guest, wallOf(host.player_id), comment)
  })
  ofType(world, 'team')
    .filter(isOpen)
    .forEach((game, index) => {
      const commenters = shuffled(people, game.title).slice(
        0,
        hashToFraction(game.title) * MAX_COMMENTERS,
      )
      if (index % GAMES_PER_OWN_COMMENT === 0) commenters.unshift(player)
      const comments = shuffled(commentsFor(game.league), game.title)
      commenters.forEach((author, commentIndex) => {
        const likes = hashToFraction(`likes ${game.title} ${commentIndex}`) * MAX_LIKES
        say(
          author,
          anchorOf(game),
          fillInTeams(game, comments[commentIndex] ?? ''),
          author === player ? likes + 1 : likes,
        )
      })
    })
  contestsOfPlayer(world, player.player_id, { over: false })
    .filter(({ inviteOnly, status }) => !inviteOnly && status !== 'draft')
    .forEach(({ engagement_key, title }) => {
      const anchor = { anchor_type: 'engagement', anchor_key: engagement_key } as const
      const comments = shuffled(CONTEST_COMMENTS, title)
      shuffled(people, title)
        .slice(0, 1 + hashToFraction(title) * 3)
        .forEach((author, index) => {
          say(author, anchor, comments[index] ?? '')
        })
    })
  backToPresent()
  for (const person of [player, ...people]) sortInbox(person)
}

/**
 * Creates follows between the seeded players. The test player gets no notifications of them, as if they
 * were old. Returns the players who follow the test player later.
 */
function seedFollows(world: World, player: Player, people: Player[]): Player[] {
  const inbox = player.notifications
  const { notifications } = inbox
  const fans = people.filter((_, index) => index % 2 === 0)
  for (const fan of fans.slice(0, -NEW_FOLLOWERS)) follow(world, fan, player.player_id)
  people.forEach((other, index) => {
    if (index % 3 === 0) follow(world, player, other.player_id)
    for (const step of [1, 4, 9]) {
      const next = people[(index + step) % people.length]
      if (next) follow(world, other, next.player_id)
    }
  })
  inbox.notifications = notifications
  return fans.slice(-NEW_FOLLOWERS)
}

function anchorOf({ contest_type, contest_id }: Contest) {
  return { anchor_type: 'contest', anchor_key: `${contest_type}:${contest_id}` } as const
}

function fillInTeams({ competitors: [away, home] }: Contest, text: string): string {
  return text.replace('{home}', home?.name ?? '').replace('{away}', away?.name ?? '')
}

/** Shuffles the items. The same key always gives the same order. */
function shuffled<Item>(items: Item[], key: string): Item[] {
  return items
    .map((item, index) => ({ item, sortKey: hashToFraction(`${key} ${index}`) }))
    .sort((a, b) => a.sortKey - b.sortKey)
    .map(({ item }) => item)
}
