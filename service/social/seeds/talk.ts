/*
 * Fills a world with follows, groups, posts, comments and likes by replaying them in the past.
 * seedTalk rewinds the clock, sets up follows and groups, and then advances step by step, with one
 * post, one wall comment and some game comments at each stop. Choices come from remainders of the
 * loop counters instead of chance, so the same input gives the same talk.
 */
import { ofPlayer } from '@quorvex/service/contests'
import type { Player } from '@quorvex/service/players'
import { type Contest, ofType } from '@quorvex/service/sports'
import type { World } from '@quorvex/service/world'
import { createPost } from '../feed'
import { attachEngagement } from '../groupContests'
import { createGroup, joinGroup, setRole } from '../groups'
import { follow } from '../people'
import type { Group } from '../state'
import { addComment, like, wallOf } from '../threads'

const HOUR = 3_600_000

/** How long ago the first of it was said. */
const TALKED_FOR = 30 * HOUR

const POSTS = [
  'Took the under early and I’m at peace with it.',
  'Who else is fading the favorites tonight?',
  'That closing price was generous. I’ll have more of it.',
  'Four positions, four sweats. See you on the other side.',
  'Sold half at halftime. First time I’ve been that disciplined.',
  'Anyone want the other side of my spread? I’ll send it straight to you.',
  'My model says pass. My heart says buy at 41¢.',
  'Good week. Small stakes, decent prices, no heroics.',
  'Lesson learned: read the injury report first.',
  'The late game is priced like it’s already over.',
]

/**
 * Each placeholder may appear once per text, since talkAbout replaces only the first occurrence.
 */
const ABOUT_GAMES = [
  '{home} at home in this weather? I like it.',
  'I’d want a better price on {away}.',
  'The total looks two points high to me.',
  '{away} travelled late last night. Keep that in mind.',
  'Bought {home} this morning, already regretting nothing.',
  'Whoever wins the first quarter wins this one.',
]

const ON_WALLS = [
  'Nice call yesterday!',
  'You owe me a rematch.',
  'Are you in for the weekend?',
  'How did you get that price?',
]

/** Who follows whom, what they say and the groups they are in. The player is in the middle of it. */
export function seedTalk(world: World, player: Player, people: Player[]) {
  const { clock } = world
  const backToPresent = clock.rewind(TALKED_FOR)
  const everybody = [player, ...people]
  // Wraps around the list, with the player at place 0. With thirty people, place 31 is the player
  // again.
  const at = (place: number) => everybody[place % everybody.length] ?? player

  // The player follows every third of them, and every second one follows back.
  people.forEach((other, index) => {
    if (index % 3 === 0) follow(world, player, other.player_id)
    if (index % 2 === 0) follow(world, other, player.player_id)
    for (const step of [1, 4, 9]) {
      // The remainder closes the circle: of thirty people, the one at index 25 follows those at
      // 26, 29 and 4. The length of the list must not divide 1, 4 or 9, because a step would then
      // lead back to the same person, and follow refuses that.
      const next = people[(index + step) % people.length]
      if (next) follow(world, other, next.player_id)
    }
  })
  // Drops the news of the follows above from the player's inbox. It has to stand after that loop
  // and before the groups and comments, whose news would be lost too.
  player.notifications.notifications = []
  seedGroups(world, player, people)

  // Picked once, before the clock advances, so each game keeps its place through all the rounds
  // below.
  const games = ofType(world, 'team').filter(({ status }) => ['scheduled', 'live'].includes(status))
  // One more than the number of posts, so the last one is not made at the very end. Ten posts over
  // 30 hours are about 2.7 hours apart, and the last comes about 2.7 hours before the present.
  const pause = TALKED_FOR / (POSTS.length + 1)
  POSTS.forEach((post, index) => {
    clock.advance(pause)
    // Places 1, 4, 7 and so on up to 28 write the posts, so with thirty people there are ten
    // different authors and the player is not among them.
    createPost(world, at(3 * index + 1), post)
    // The walls of the first five take turns, so the player's own wall gets a comment in rounds 0
    // and 5.
    const wall = wallOf(at(index % 5).player_id)
    addComment(world, at(index + 7), wall, ON_WALLS[index % ON_WALLS.length] ?? '')
    games.forEach((game, place) => {
      // Each game has its turn in every fourth round. The game at place 0 is discussed in rounds
      // 0, 4 and 8, the one at place 1 in rounds 3 and 7.
      if ((place + index) % 4 === 0) talkAbout(world, game, everybody, place + index)
    })
  })
  // Has to come last, since what is created before this call belongs to the past.
  backToPresent()
}

function talkAbout(world: World, game: Contest, people: Player[], place: number) {
  // The two indexes move at different speeds, which varies who likes whose comment. For place 4
  // and 31 people, the author is at 22 and the fan at 4.
  const [author, fan] = [people[(5 * place + 2) % people.length], people[place % people.length]]
  const [away, home] = game.competitors
  const text = ABOUT_GAMES[place % ABOUT_GAMES.length]
  // Skips a game that lacks one of its two competitors. An empty list of people also ends here, as
  // a remainder by zero finds nobody.
  if (!author || !fan || !away || !home || !text) return
  // The type is part of the key, so contests of different types with the same id have separate
  // threads.
  const anchor_key = `${game.contest_type}:${game.contest_id}`
  const body = text.replace('{home}', home.name).replace('{away}', away.name)
  const { comment_id } = addComment(world, author, { anchor_type: 'contest', anchor_key }, body)
  if (place % 3 === 0) like(world, fan, comment_id, true)
}

type GroupSeed = { name: string; description: string; owner: Player; members: Player[] }

function seedGroups(world: World, player: Player, people: Player[]) {
  // The defaults let the groups be created even when the list has fewer than two people.
  const [first = player, second = player] = people
  const groups: GroupSeed[] = [
    {
      name: 'Sunday Regulars',
      description: 'Squares, snacks and strong opinions.',
      owner: player,
      members: people.slice(0, 9),
    },
    {
      name: 'Office Pool',
      description: 'Loser brings the coffee on Monday.',
      owner: first,
      members: [player, ...people.slice(8, 22)],
    },
    {
      name: 'Late Game Club',
      description: '',
      owner: second,
      members: [player, ...people.slice(20)],
    },
  ]
  for (const { name, description, owner, members } of groups) {
    const group = createGroup(world, owner, { name, description })
    const { group_id, invite_code } = group
    // Everybody joins by code, as a real member would, and must be in before setRole can name one
    // of them admin.
    for (const member of members) joinGroup(world, member, invite_code)
    const [deputy] = members
    if (deputy) setRole(world, owner, { group_id, player_id: deputy.player_id }, 'admin')
    // With at least two people, this holds for the first group alone, as the others have different
    // owners.
    if (owner === player) attachOwnContests(world, player, group)
  }
}

/** What the player has finished makes the standings; a few that still run stand above it. */
function attachOwnContests(world: World, player: Player, group: Group) {
  const finished = ofPlayer(world, player.player_id, { over: true })
  // The status filter comes before the cut: with one draft and three open contests, two open ones
  // are still attached.
  const running = ofPlayer(world, player.player_id, { over: false })
    .filter(({ status }) => status !== 'draft')
    .slice(0, 2)
  for (const { engagement_key } of [...finished, ...running]) {
    attachEngagement(world, player, group, engagement_key)
  }
}
