/*
 * Tests the social features of the service from the outside: follows, blocks, groups, threads,
 * feeds, challenges and contact matching. Each test gets a service of its own, signs players up
 * with signUp, and then acts through HTTP-like calls with a player's token. Games and orders are
 * set up directly in the service's world by openMarket, contests through the control endpoints by
 * newContest. Results are read back from answers, notifications and the ledger, whose amounts are
 * in cents. Time is the world's clock, which a test moves by hand.
 */
import { openGame, placeOrder } from '@quorvex/service/exchange'
import { type Player, playerById } from '@quorvex/service/players'
import { openService, type TestService } from '@quorvex/service/testing'
import { purseOf } from '@quorvex/service/world'

/**
 * The helpers below read this variable when they are called, so they work only inside a test,
 * after beforeEach has set it.
 */
let service: TestService
// A new service for each test lets them all reuse names such as "ann" without seeing each other's
// players, orders or balances.
beforeEach(async () => {
  service = await openService()
})
// Returns the result of close, so that the test runner waits for it if it is a promise.
afterEach(() => service.close())

/**
 * Returns only the answer's body and doesn't check the status. A contest that couldn't be created
 * therefore shows up later, as a missing engagement_key.
 */
const newContest = async (engagement_type: string, given: object = {}) =>
  (await service.call('/control/contests', { body: { engagement_type, ...given } })).body

/** Creates a player with $100. `call` sends the player's requests to the social service. */
function signUp(username: string, details?: Partial<Player>) {
  // The details come last, so a test can override the defaults, including vouched_status.
  const { player, token } = service.join({ username, vouched_status: 'verified', ...details })
  const { player_id } = player
  // Moves the money straight into the ledger, without a deposit request. 100_00 is $100 in cents.
  service.world.ledger.move('outside', purseOf(player_id, 'cash'), 100_00, 'Deposit')
  const call = (method: 'GET' | 'POST' | 'PUT' | 'PATCH' | 'DELETE', path: string, body?: object) =>
    service.call(`/social/v2/social${path}`, { method, body, token })
  // Reads the ledger anew on each call, so the same function gives the balance before and after a
  // step.
  const cash = () => service.world.ledger.balance(purseOf(player_id, 'cash'))
  return { player_id, token, call, cash }
}

type Friend = ReturnType<typeof signUp>

const NEW_YORK = { latitude: 40.71, longitude: -74 }
/**
 * The price is per $1 of payout and the amount is the stake in dollars. $10 at 0.4 buys 10 / 0.4 =
 * 25 contracts, which leaves 25 × 0.6 = $15 for the other side.
 */
const TERMS = { price: 0.4, amount: 10 }

/** Opens a game. Returns functions to trade on it. */
function openMarket() {
  const { world } = service
  const { contest_id, outcomes } = openGame(world, {})
  // The away team's outcome comes first. The tests rely on this order when they let a team win by
  // its score.
  const [away = '', home = ''] = outcomes.map(outcome => outcome.order_context_hash)
  // Places an order without going through HTTP and returns its id. Whatever is in `more` overrides
  // the usual terms, such as the amount, or adds to them, such as h2h_id, which aims the order at
  // one player.
  const buy = ({ player_id }: Friend, key: string, price: number, more: object = {}) => {
    const order = { ...TERMS, order_context_hash: key, price, ...more }
    const placed = placeOrder(world, player_id, order)
    // A refused order has no order_context and gives an empty string, which lets a test check for
    // a refusal without catching anything.
    return 'order_context' in placed ? String(placed.order_context?.order_ids[0]) : ''
  }
  // Offers `to` the other side of a $10 order on the away team. The offer runs out after 60
  // seconds on the world's clock, not in real time.
  const challenge = (from: Friend, to: Friend) => {
    const expire_time = new Date(world.clock.now() + 60_000).toISOString()
    return buy(from, away, 0.4, { h2h_id: to.player_id, expire_time })
  }
  // The part of anchor_key after the colon is the contest_id. Tests split it off again to enter
  // the game's result.
  return { anchor_key: `team:${contest_id}`, away, home, buy, challenge }
}

test('suggestions list an exact username first, before longer ones that begin with it', async () => {
  const ann = signUp('ann')
  // The exact match is created and followed last, so neither order could put it first by accident.
  for (const username of ['bobby', 'bobcat', 'bob']) {
    await ann.call('PUT', `/graph/follow/${signUp(username).player_id}`)
  }
  // The query also shows that a leading @ and capitals are ignored. The limit of 2 cuts off
  // "bobcat".
  const { people } = (await ann.call('GET', '/people/suggest?q=@Bob&limit=2')).body
  expect(people).toMatchObject([{ username: 'bob' }, { username: 'bobby' }])
})

test('a block hides both players from each other in every list, and cancels their open challenges', async () => {
  const [ann, bob, cyd] = [signUp('ann'), signUp('bob'), signUp('cyd')]
  const wall = `/threads/post/player:${cyd.player_id}`
  // Ann and Bob follow each other and both follow Cyd, and each pair also adds a comment on Cyd's
  // wall. Without this, the lists checked below would lack the other player even if blocks did
  // nothing.
  for (const [one, other] of [
    [ann, bob],
    [bob, ann],
    [cyd, ann],
    [cyd, bob],
  ] as const) {
    await one.call('PUT', `/graph/follow/${other.player_id}`)
    await one.call('POST', `${wall}/comments`, { body: 'Hello' })
  }
  const { body } = await cyd.call('POST', '/groups', { name: 'Friends' })
  for (const { call } of [ann, bob]) {
    await call('POST', '/groups/join', { invite_code: body.group.invite_code })
  }
  openMarket().challenge(ann, bob)
  const { engagement_key } = await newContest('competition', { player_id: ann.player_id })
  const invites = '/competitions/v2/engagements/invite'
  const invitation = { engagement_key, player_ids: [bob.player_id] }
  await service.call(invites, { body: invitation, token: ann.token })
  // Joins the titles into one string, so that a single pattern can check both which notifications
  // exist and their order.
  const news = async ({ token }: Friend) => {
    const { body } = await service.call('/players/v2/notifications', { token })
    return body.notifications.map(({ title }: { title: string }) => title).join()
  }
  // The invitation was sent after the challenge but is matched before it, because the newest
  // notification comes first.
  expect(await news(bob)).toMatch(/invited.*ann challenged you/)
  // The $10 stake leaves Ann's cash when she sends the challenge, not when Bob accepts it.
  expect(ann.cash()).toBe(90_00)

  expect((await ann.call('PUT', `/blocks/${bob.player_id}`)).status).toBe(200)

  // Cancelling the challenge gives the stake back: $90 + $10 = $100.
  expect(ann.cash()).toBe(100_00)
  expect(await news(bob)).not.toMatch(/invited|ann/)
  expect((await service.call(`${invites}s`, { token: bob.token })).body.invites).toEqual([])
  const find = ({ token }: Friend, search_value: string) =>
    service.call('/players/v1/players/player/search/value', { body: { search_value }, token })
  // Ann made the block, but the lists have to hide the players in both directions.
  for (const [me, other] of [
    [ann, bob],
    [bob, ann],
  ] as const) {
    // The order matters: the group's members must stay at index 3, where the member count is
    // compared with them.
    const lists = await Promise.all([
      me.call('GET', wall),
      me.call('GET', `/graph/${cyd.player_id}/following`),
      me.call('GET', `/graph/${me.player_id}/followers`),
      me.call('GET', `/groups/${body.group.group_id}/members`),
      me.call('GET', '/people/suggest'),
      find(me, me === ann ? 'bo' : 'ann'),
      service.call('/players/v2/notifications', { token: me.token }),
    ])
    // Without this check, an error answer would pass the next one, since it doesn't contain the
    // other player's id either.
    expect(lists.map(({ status }) => status)).toEqual(lists.map(() => 200))
    // The quotes make this match the whole id, not a part of a longer one.
    expect(JSON.stringify(lists)).not.toContain(`"${other.player_id}"`)
    const { group } = (await me.call('GET', `/groups/${body.group.group_id}`)).body
    // The count has to leave out the hidden player as well. Otherwise the difference from the list
    // would give away that somebody is missing.
    expect(group.member_count).toBe(lists[3].body.members.length)
    expect((await me.call('PUT', `/graph/follow/${other.player_id}`)).status).toBeGreaterThan(399)
  }
  // The block isn't symmetric here: Bob gets a 404 for Ann's page, while Ann can still open his.
  expect((await bob.call('GET', `/profiles/${ann.player_id}`)).status).toBe(404)
  // Ann can still find Bob, because she can unblock him on his page.
  expect((await find(ann, 'Bob')).body.players).toMatchObject([{ player_id: bob.player_id }])
  expect((await ann.call('GET', `/profiles/${bob.player_id}`)).body.profile.viewer_blocked).toBe(
    true,
  )
  // An empty id means that the order was refused, so a block also prevents new challenges.
  expect(openMarket().challenge(bob, ann)).toBe('')
})

test('each role in a group can do only what it is allowed to do', async () => {
  const [owner, admin, deputy] = [signUp('owner'), signUp('admin'), signUp('deputy')]
  const [member, stranger] = [signUp('member'), signUp('odd')]
  const { group } = (await owner.call('POST', '/groups', { name: ' Office ' })).body
  // Joining with the code in lower case shows that capitals don't matter.
  const code = { invite_code: group.invite_code.toLowerCase() }
  const path = `/groups/${group.group_id}`
  // The member is listed twice on purpose, so that the rest of the test also runs after a repeated
  // join.
  for (const player of [admin, deputy, member, member]) {
    await player.call('POST', '/groups/join', code)
  }
  for (const { player_id } of [admin, deputy]) {
    await owner.call('PUT', `${path}/members/${player_id}/role`, { role: 'admin' })
  }

  const seen = (await stranger.call('GET', path)).body.group
  // `??` moves on to viewer_role only if invite_code is null or undefined, so this one check fails
  // if either of them has a value.
  expect(seen.invite_code ?? seen.viewer_role).toBeNull()
  expect(JSON.stringify(seen)).not.toContain('Office')

  const { engagement_key } = await newContest('squares')
  // Tries eight actions in a fixed order, from reading the members to deleting the group, and
  // returns which succeeded. They run one after another on the same group, so an action that
  // wrongly succeeds would also change the outcome of later ones.
  const attempts = async (player: Friend) => {
    const answers = [
      await player.call('GET', `${path}/members`),
      await player.call('PATCH', path, { description: 'Ours' }),
      await player.call('POST', `${path}/engagements`, { engagement_key }),
      await player.call('PUT', `${path}/members/${member.player_id}/role`, { role: 'member' }),
      await player.call('DELETE', `${path}/members/${owner.player_id}`),
      await player.call('DELETE', `${path}/members/${deputy.player_id}`),
      await player.call('POST', `${path}/transfer`, { player_id: deputy.player_id }),
      await player.call('DELETE', path),
    ]
    return answers.map(({ status }) => status < 300)
  }
  // The length must equal the number of attempts above, and the slices below depend on their
  // order: a member passes only the first, an admin the first three.
  const nothing = Array(8).fill(false)
  expect(await attempts(stranger)).toEqual(nothing)
  expect(await attempts(member)).toEqual([true, ...nothing.slice(1)])
  expect(await attempts(admin)).toEqual([true, true, true, ...nothing.slice(3)])

  // An admin can remove a member whom they have blocked. Players who were removed can't
  // join again, but those who left can.
  await admin.call('PUT', `/blocks/${member.player_id}`)
  // Elsewhere a block hides players from each other, but an admin's list of members must still
  // contain the blocked one, or the admin couldn't remove them.
  const { members } = (await admin.call('GET', `${path}/members`)).body
  expect(members).toContainEqual({ player_id: member.player_id, role: 'member' })
  await admin.call('DELETE', `${path}/members/${member.player_id}`)
  expect((await member.call('POST', '/groups/join', code)).status).toBe(422)
  // The owner can't leave while the group is theirs. After the transfer below, the same request
  // succeeds.
  expect((await owner.call('POST', `${path}/leave`)).status).toBe(422)
  await owner.call('POST', `${path}/transfer`, { player_id: admin.player_id })
  expect((await owner.call('POST', `${path}/leave`)).status).toBe(200)
  expect((await owner.call('POST', '/groups/join', code)).body).toEqual({
    group_id: group.group_id,
  })
  // Coming back doesn't restore the old role: the former owner can no longer delete the group, but
  // the new one can.
  expect((await owner.call('DELETE', path)).status).toBe(422)
  expect((await admin.call('DELETE', path)).status).toBe(200)
  expect((await admin.call('GET', '/groups/me')).body).toEqual({ groups: [] })
})

test('a group’s standings add up its members’ results in its settled contests', async () => {
  const adult = { dob: '1990-01-01' }
  // Cyd enters the contest but never joins the group, which lets the standings show that outsiders
  // are left out.
  const [ann, bob, cyd] = [signUp('ann', adult), signUp('bob', adult), signUp('cyd', adult)]
  const { group } = (await ann.call('POST', '/groups', { name: 'Office' })).body
  await bob.call('POST', '/groups/join', { invite_code: group.invite_code })
  const path = `/groups/${group.group_id}`
  const attach = async (engagement_key: string) =>
    (await ann.call('POST', `${path}/engagements`, { engagement_key })).status
  const read = async (player: Friend, what: string) =>
    (await player.call('GET', `${path}/${what}`)).body

  const players = [ann, bob, cyd].map(({ player_id }) => player_id)
  // Three players at $10 each make a pot of $30, so a sole winner nets 30 − 10 = $20.
  const given = { players, buy_in: 10, required_picks: 1, title: 'Sunday' }
  const contest = await newContest('competition', given)
  const draft = await newContest('competition', { status: 'draft' })
  // The awaits inside the array run in order, so the first request adds the contest and the second
  // meets the duplicate.
  expect([await attach(contest.engagement_key), await attach(contest.engagement_key)]).toEqual([
    200, 409,
  ])
  // A draft gets the same answer as a contest that doesn't exist, so the status doesn't reveal
  // that there is one.
  expect([await attach(draft.engagement_key), await attach('competition:12')]).toEqual([404, 404])
  // The contest is already in the group here, but it counts only once it is settled.
  expect(await read(bob, 'standings')).toEqual({ standings: [], settled: 0 })

  // Keys contain a colon, as in "competition:12", so they are encoded for use in a path.
  const entry = `/competitions/v2/engagements/entry/${encodeURIComponent(contest.engagement_key)}`
  const { contracts } = (await service.call(entry)).body.detail
  // Only Bob makes a pick, which makes him the only possible winner.
  const picked = await service.call('/competitions/v2/engagements/competition/pick', {
    body: { ...contest, order_context_hash: contracts[0].order_context_hash },
    token: bob.token,
  })
  expect(picked.status).toBe(200)
  // The games have to be final before the contest is settled, because its result depends on them.
  for (const { event_id } of contracts) {
    const result = { status: 'final', away_score: 21, home_score: 14, settle: true }
    await service.call(`/control/games/${event_id}`, { body: result })
  }
  await service.call(`/control/contests/${contest.engagement_key}`, { body: { move: 'settle' } })
  // The nets add up to 10 instead of 0 because Cyd's lost $10 isn't shown. The winner is listed
  // first.
  expect(await read(ann, 'standings')).toEqual({
    standings: [
      { player_id: bob.player_id, contests: 1, wins: 1, net: 20 },
      { player_id: ann.player_id, contests: 1, wins: 0, net: -10 },
    ],
    settled: 1,
  })
  expect((await read(bob, 'engagements')).engagements).toEqual([
    { engagement_key: contest.engagement_key, title: 'Sunday', settled: true },
  ])
})

test('an anonymous player of a contest also comments and likes anonymously there', async () => {
  const adult = { dob: '1990-01-01' }
  const [organiser, ann, bob] = [signUp('cyd', adult), signUp('ann', adult), signUp('bob', adult)]
  const { engagement_key } = await newContest('competition', {
    player_id: organiser.player_id,
    players: [ann.player_id, bob.player_id],
  })
  // Ann has to become anonymous before she likes and comments, because the like would otherwise
  // send Bob a notification with her name.
  await service.call('/competitions/v2/engagements/privacy', {
    method: 'PUT',
    token: ann.token,
    body: { engagement_type: 'competition', anonymous: true },
  })
  const thread = `/threads/engagement/${engagement_key}`
  const { comment } = (await bob.call('POST', `${thread}/comments`, { body: 'Anybody here?' })).body
  await ann.call('PUT', `/reactions/comment/${comment.comment_id}`, { reaction_type: 'like' })
  await ann.call('POST', `${thread}/comments`, { body: 'Me' })

  // The first item is the newest comment, which is Ann's.
  const authorFor = async ({ call }: Friend) =>
    (await call('GET', thread)).body.items[0].author_player_id
  expect(await authorFor(bob)).toMatch(/^anon:/)
  // Ann sees her own id, and so does the organiser. Only the other players get the anonymous one.
  expect([await authorFor(ann), await authorFor(organiser)]).toEqual([ann.player_id, ann.player_id])
  // Liking a comment normally notifies its writer by name. Here the notification is left out
  // entirely, since it would tell Bob who the anonymous player is.
  expect(playerById(service.world, bob.player_id).notifications.notifications).toEqual([])
})

test('the pages of a thread contain each comment once, newest first', async () => {
  const [ann, bob] = [signUp('ann'), signUp('bob')]
  const wall = `/threads/post/player:${ann.player_id}`
  const write = (body: string) => bob.call('POST', `${wall}/comments`, { body })
  // Waits for each comment before writing the next, so that their ids rise in the order of their
  // numbers.
  for (let index = 1; index <= 25; index++) await write(`${index}`)

  const first = (await ann.call('GET', wall)).body
  // Arrives between the two page requests. If pages were counted by offset, it would push the
  // comments down by one and repeat the last one of the first page.
  await write('late')
  const second = (await ann.call('GET', `${wall}?cursor=${first.next_cursor}`)).body
  // "late" would become NaN here and break the comparison, so its absence is checked too.
  const said = [...first.items, ...second.items].map(({ body }) => Number(body))
  expect(said).toEqual(Array.from({ length: 25 }, (_, index) => 25 - index))
  // The first page's count covers the whole thread, not just that page, and was taken before the
  // late comment. A null cursor marks the last page.
  expect([first.thread.comment_count, second.next_cursor]).toEqual([25, null])

  // The wall's owner can delete all comments on it, a guest only their own.
  const [{ comment_id }] = first.items
  // Bob may not delete this one, because he neither wrote it nor owns the wall. Ann may delete
  // his, because the wall is hers.
  const own = (await ann.call('POST', `${wall}/comments`, { body: 'Mine' })).body.comment
  expect((await bob.call('DELETE', `/comments/${own.comment_id}`)).status).toBe(422)
  expect((await ann.call('DELETE', `/comments/${comment_id}`)).status).toBe(200)
})

test('followers see a player’s trade until it is hidden, and strangers never see it', async () => {
  const [ann, bob, cyd] = [signUp('ann'), signUp('bob'), signUp('cyd')]
  const { anchor_key, away, home, buy } = openMarket()
  await bob.call('PUT', `/graph/follow/${ann.player_id}`)
  // 0.4 and 0.6 add up to 1, so the two orders fill each other and become a trade.
  const order_id = buy(ann, away, 0.4)
  buy(cyd, home, 0.6)

  // Checks two places at once, the network summary of the game and the feed, since hiding a trade
  // has to work in both.
  const tradesVisibleTo = async (player: Friend, scope: string) => {
    const network = await player.call('POST', '/network/summary', {
      anchor_type: 'contest',
      anchor_keys: [anchor_key],
    })
    const feed = await player.call('GET', `/feed?scope=${scope}`)
    const feedOrderIds = feed.body.items.flatMap((post: { attachments: { ref_key: string }[] }) =>
      post.attachments.map(({ ref_key }) => ref_key),
    )
    // A game without visible trades may be missing from the summary, which counts as 0.
    return [network.body.summary[anchor_key]?.total ?? 0, feedOrderIds]
  }
  // Bob sees one trade, not two: he follows Ann, but not Cyd, who took the other side.
  expect(await tradesVisibleTo(bob, 'following')).toEqual([1, [order_id]])
  expect(await tradesVisibleTo(cyd, 'discover')).toEqual([0, []])
  // Only the player who placed an order can hide it. For others it is answered as if it didn't
  // exist.
  expect((await bob.call('PUT', '/activity/hidden', { order_id, hidden: true })).status).toBe(404)
  await ann.call('PUT', '/activity/hidden', { order_id, hidden: true })
  expect(await tradesVisibleTo(bob, 'following')).toEqual([0, []])
})

// The first text completes the test's name and the second selects the way it ends. Undefined means
// that nobody acts and the time runs out.
test.each([
  ['is declined', 'decline'],
  ['is withdrawn', 'cancel'],
  ['expires', undefined],
])('a challenge that %s refunds the whole stake', async (_ending, way) => {
  const [ann, bob] = [signUp('ann'), signUp('bob')]
  const order_id = openMarket().challenge(ann, bob)
  const orders = '/markets/v2/orders'
  const { body } = await service.call(`${orders}/h2h/requested`, { token: bob.token })
  // Bob is shown his own side. Ann's $10 at 0.4 is 25 contracts, so he would stake 25 × 0.6 = $15
  // at a price of 0.6.
  expect(body.h2h_challenges).toMatchObject([
    { order_id, status: 'pending', amount: 15, price: 0.6 },
  ])
  // Only the challenger's money is held. Bob pays nothing before he accepts.
  expect([ann.cash(), bob.cash()]).toEqual([90_00, 100_00])

  if (way === 'decline') {
    await service.call(`${orders}/h2h/decline`, { body: { order_id }, token: bob.token })
  } else if (way) {
    await service.call(`${orders}/order/cancel`, { body: { order_id }, token: ann.token })
    const inbox = await service.call('/players/v2/notifications', { token: bob.token })
    // The comparison is exact, so the original notification must have been replaced, not joined by
    // a second one.
    expect(inbox.body.notifications.map(({ title }: { title: string }) => title)).toEqual([
      'ann challenged you, but took it back',
    ])
  } else {
    // One second more than the 60 seconds that the challenge is open.
    service.world.clock.advance(61_000)
    for (const { token } of [ann, bob]) {
      const inbox = await service.call('/players/v2/notifications', { token })
      expect(inbox.body.notifications[0].title).toMatch(/Expired|time ran out/)
    }
  }
  expect([ann.cash(), bob.cash()]).toEqual([100_00, 100_00])
  // However the challenge ended, it can't be accepted afterwards, or Bob would take a side whose
  // stake has been refunded.
  const late = await service.call(`${orders}/h2h/accept`, { body: { order_id }, token: bob.token })
  expect(late.status).toBe(409)
})

test('each player of a challenge is shown their own side of it', async () => {
  const [ann, bob] = [signUp('ann'), signUp('bob', { dob: '1990-01-01' })]
  const { anchor_key, away, home, buy } = openMarket()
  // A price this close to 1 leaves Bob a tiny stake, which makes the rounding to cents visible.
  const order_id = buy(ann, away, 0.99, { amount: 50, h2h_id: bob.player_id })
  const read = async ({ token }: Friend, path: string) => (await service.call(path, { token })).body
  const latestNotification = async (player: Friend) =>
    (await read(player, '/players/v2/notifications')).notifications[0]

  const { h2h_challenges } = await read(bob, '/markets/v2/orders/h2h/requested')
  // $50 at 0.99 is about 50.505 contracts, so Bob's side costs about 50.5 cents, rounded up to
  // $0.51. His price follows from the rounded stake: 0.51 / 50.51, or about 0.0101. He holds the
  // home team because Ann bought the away team.
  const terms = { order_context_hash: home, amount: 0.51, price: expect.closeTo(0.51 / 50.51, 6) }
  expect(h2h_challenges).toMatchObject([terms])
  expect((await latestNotification(bob)).body).toBe(h2h_challenges[0].title)

  await service.call('/markets/v2/orders/h2h/accept', { body: { order_id }, token: bob.token })
  const { portfolio } = await read(ann, '/markets/v2/portfolio/me')
  const notification = await latestNotification(ann)
  // The notification has to describe Ann's own position, in the same words as her portfolio, and
  // not Bob's side.
  expect(notification.body).toBe(portfolio[away].title)
  expect(JSON.stringify(notification)).toContain(order_id)
  // An accepted challenge goes on after a block, and so its notifications stay.
  const other = await latestNotification(bob)
  await ann.call('PUT', `/blocks/${bob.player_id}`)
  expect(await latestNotification(ann)).toEqual(notification)
  expect(await latestNotification(bob)).toEqual(other)

  const result = { status: 'final', away_score: 0, home_score: 3, settle: true }
  await service.call(`/control/games/${anchor_key.split(':')[1]}`, { body: result })
  // The home team wins, so Bob gets the whole pot of both stakes: 10000 − 51 + 5051 = 15000 cents,
  // or $150.
  expect(bob.cash()).toBe(100_00 - 51 + 50_51)
})

test('the record between two rivals counts practice games, but its net is real money only', async () => {
  const [ann, bob] = [signUp('ann'), signUp('bob', { dob: '1990-01-01' })]
  const { anchor_key, away, buy } = openMarket()
  for (const [market_type, amount] of [
    ['FOR_MONEY', 10],
    ['FREE', 20],
  ]) {
    // Practice money is a separate purse that signUp leaves empty, so both players need some
    // before the FREE round.
    for (const { player_id } of [ann, bob]) {
      service.world.ledger.move('outside', purseOf(player_id, 'practice'), 100_00, 'Practice')
    }
    const order_id = buy(ann, away, 0.4, { h2h_id: bob.player_id, market_type, amount })
    const taken = { body: { order_id, location: NEW_YORK }, token: bob.token }
    expect((await service.call('/markets/v2/orders/h2h/accept', taken)).status).toBe(200)
  }
  const result = { status: 'final', away_score: 21, home_score: 14, settle: true }
  await service.call(`/control/games/${anchor_key.split(':')[1]}`, { body: result })

  const read = async ({ token }: Friend, what: string, { player_id }: Friend) =>
    (await service.call(`/markets/v2/orders/h2h/${what}/${player_id}`, { token })).body
  const { record } = await read(ann, 'record', bob)
  // Ann wins both games with the away team. Her $10 at 0.4 pays $25, a net of 15. The practice
  // game would have added 50 − 20 = 30, but it only raises the number of wins.
  expect(record).toEqual({ wins: 2, losses: 0, draws: 0, open: 0, net: 15 })
  expect((await read(bob, 'record', ann)).record).toMatchObject({ losses: 2, net: -15 })
  type Game = { market_type: string; invested: number }
  const games: Game[] = Object.values((await read(ann, 'history', bob)).history)
  // What counts as invested is the reader's own stake, so Ann sees 10 and 20, not the 15 and 30
  // that Bob put in.
  expect(games.map(({ market_type, invested }) => [market_type, invested])).toEqual([
    ['FOR_MONEY', 10],
    ['FREE', 20],
  ])
})

test('contacts are matched only by hashes, and not by an unconfirmed e-mail address', async () => {
  const me = signUp('ann')
  // The phone number is stored without a country code and the address with a capital, so a match
  // depends on both being normalized before they are hashed.
  const friend = signUp('bob', {
    phone: '5555550142',
    email: 'Bob@quorvex.example',
    verified: false,
  })
  // Fills in empty lists, so that each check sends only one kind of hash and a match can't come
  // from the other.
  const match = async (hashes: object) => {
    const body = { phone_hashes: [], email_hashes: [], ...hashes }
    const answer = await service.call('/players/v2/contacts/match', { body, token: me.token })
    return answer.body.matches.map(({ player_id }: { player_id: string }) => player_id)
  }
  // SHA-256 of "15555550142" and of "bob@quorvex.example".
  const phone = '32cb0d300a80a8470b72c9d7316ab2425cad3e7b972f28de150214f3f83858d5'
  const email = '4e49103e85375c6b316a8d8ab79289f53abe9af12943708dfc2c5c5974f12a4d'
  // The hash is also found in capitals, because hexadecimal digits mean the same in either case.
  expect(await match({ phone_hashes: [phone.toUpperCase()] })).toEqual([friend.player_id])
  // A plain number in place of a hash finds nobody, even though it is the right one.
  expect(await match({ phone_hashes: ['15555550142'] })).toEqual([])
  // Bob hasn't confirmed his e-mail address, so it could be somebody else's.
  expect(await match({ email_hashes: [email] })).toEqual([])
})
