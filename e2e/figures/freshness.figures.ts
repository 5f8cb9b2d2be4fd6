/*
 * Runs writes of every listed kind against one seeded service and compares the JSON of all
 * readable records before and after. A record whose response differs must be marked stale by the
 * app's freshness table, through the change itself, a record it depends on, or a push. `openScene`
 * routes the API client's `fetch` into the service and collects the ids that `readsOf` and
 * `writesOf` build their requests from. Data carries over between changes, so the order of the
 * table in `writesOf` matters. The set `lines` is shared: the service's outbox fills it, and the
 * test empties it before each change.
 */
import * as api from '@quorvex/api'
import { type Change, type RecordName, recordsWhere } from '@quorvex/frame/freshness'
import { seedContests, seedPlayedContests } from '@quorvex/service/contests'
import { seedExchange } from '@quorvex/service/exchange'
import { seedPayments } from '@quorvex/service/payments'
import { newGuidance, openSession, seedPlayers, signUpWithCode } from '@quorvex/service/players'
import { seedPeople, seedSocial } from '@quorvex/service/social'
import { contestById, scheduleContest } from '@quorvex/service/sports'
import { openService } from '@quorvex/service/testing'
import { API_ENV, PROXY_ORIGIN } from '@quorvex/settings'

const { NotificationsV2Api: inbox } = api

const LEAGUE = '11'
const NEW_YORK = { latitude: 40.7128, longitude: -74.006 }
/**
 * The range spans the fixed clock by decades on both sides, so the dates never decide which orders
 * the history contains.
 */
const ALL_TIME = { from: '2000-01-01T00:00:00Z', to: '2100-01-01T00:00:00Z' }

/** The clock is fixed, so that records only change because of writes. */
const NOW = Date.parse('2027-01-08T23:00:00Z')

/**
 * A record may need one request or several. With several, the responses are compared by position,
 * so a `Read` must return them in the same order at each call.
 */
type Read = () => Promise<unknown> | Promise<unknown>[]
/**
 * What a write returns is ignored, but a rejected write ends the test, because the loop awaits it
 * without a catch.
 */
type Write = () => Promise<unknown>

// The check goes one way. A record that is marked stale without having changed passes; only a
// change that the app would miss, or a kind of change without any effect, is reported.
test('the app refetches every record that a write has changed, or receives it as a push', async () => {
  const scene = await openScene()
  const { world, lines, close } = scene
  const reads = Object.entries(readsOf(scene)) as [RecordName, Read][]
  // `Object.entries` keeps the order in which these keys are written, so the changes run from the
  // top of the table to the bottom. Moving an entry can take away what a later one needs.
  const writes = Object.entries(writesOf(scene)) as [Change, Write[]][]
  // The reads may run at the same time, because no write is under way during a round. The result
  // maps each record's name to the texts of its responses.
  const readAll = async () => new Map(await Promise.all(reads.map(readRecord)))

  // Problems are gathered rather than thrown at once, so a single run names all the records that
  // lack a rule.
  const missing: string[] = []
  let before = await readAll()
  for (const [change, each] of writes) {
    // Without this, a push from an earlier change would excuse a record that this change leaves
    // stale.
    lines.clear()
    // The writes run one after another, since a later one may build on what an earlier one stored.
    for (const write of each) await write()
    // Pushes may still be waiting in the outbox. They have to reach `deliver` before `lines` is
    // consulted below.
    world.outbox.flush()
    const after = await readAll()
    // Compares the texts position by position and skips refused reads. With [A, refused] before
    // and [refused, B] after, the first position is skipped, but the second counts as a change,
    // because B differs from undefined.
    const hasChanged = (name: RecordName) =>
      after.get(name)?.some((response, index) => response && response !== before.get(name)?.[index])
    const changed = reads.map(([name]) => name).filter(hasChanged)
    // Any one of three reasons is enough. `dependsOn` is held against the records that really
    // changed, not those marked stale, so it reaches one step: if A depends on B and B on C, a
    // change in C alone doesn't mark A. A record without a `pushSource` looks up undefined in
    // `lines`, which is never added there.
    const markedStale = recordsWhere(
      ({ changedBy, awaitedBy, patchedBy, dependsOn, pushSource }) =>
        [changedBy, awaitedBy, patchedBy].some(kinds => kinds?.includes(change)) ||
        dependsOn?.some(name => changed.includes(name)) ||
        lines.has(pushSource),
    )
    // Such a change would otherwise pass without testing any rule, for example after its write has
    // stopped having an effect on the seed data.
    if (changed.length === 0) missing.push(`${change} changes nothing`)
    for (const name of changed)
      if (!markedStale.has(name)) missing.push(`${change} changes '${name}'`)
    // The next change is measured against the state that this one left, so a difference is blamed
    // on one kind of change only.
    before = after
  }
  expect(missing).toEqual([])
  await close()
}, 120_000)

/**
 * Reads a record. If the service refuses, the player has no page left that shows the
 * record, so it counts as unchanged.
 */
async function readRecord([name, read]: [RecordName, Read]) {
  // `flat` turns a single promise and a list of promises into the same shape. Each rejection
  // becomes undefined on its own, so one refused request doesn't hide the other responses of the
  // record.
  const texts = [read()].flat().map(response => response.then(JSON.stringify, () => undefined))
  return [name, await Promise.all(texts)] as const
}

/** The player, and the other players, games, orders and contests that the requests below are about. */
type Scene = Awaited<ReturnType<typeof openScene>>

/**
 * For each record in the app's cache, the requests that read it. The app reads
 * `device` from the phone instead.
 */
const readsOf = (scene: Scene): Record<Exclude<RecordName, 'device'>, Read> => {
  // The ids are taken from the scene once, but the requests are functions, so each round sends
  // them anew.
  const { me, friend, stranger, group, contests, game, outcome, trade, challenge, card } = scene
  const people = [me, friend, stranger]
  // Several records below share this request, so a change to the game's event shows up in all of
  // them, and each needs its own rule.
  const event = () => api.getBulkEvents({ attribute: 'event_id', values: [game] })
  return {
    board: () => api.getMarketBoard({ contest_id: game, contest_type: 'team' }),
    'board league': () => api.getMarketBoard({ league_id: LEAGUE }),
    'board popular': () => api.getPopularBoard(5),
    orderbook: () => api.getOrderbookDepth(outcome),
    'contest event': event,
    'contest state': () => api.getActiveMatches(),
    'popular events': event,
    'schedule events': () => api.getEventsByDate(LEAGUE, scene.today),
    tournaments: () => api.getTournamentsV2([LEAGUE]),
    'trade-history': () => api.getTradeHistory(outcome),
    'trades closing': () => api.getClosingLine(outcome),

    portfolioV2: () => api.getPortfolioV2(),
    orderActivity: () => [trade, challenge].map(api.getOrderActivity),
    'orders activity': () => api.getOrderActivity(trade),
    'orders shared': () => api.getOrderById(trade),
    parlayActivity: () => api.getParlayActivityV2(scene.parlay),
    openParlays: () => api.getOpenParlaysV2(),
    'parlay validate': () => api.validateParlayV2(scene.legs),
    // `friend` is also the opponent in the first of the `challenge` writes. A difference in any of
    // the four responses marks the whole record as changed.
    h2h: () => [
      api.getH2HRequestedV2(),
      api.getH2HSentV2(),
      api.getH2HRecordV2(friend),
      api.getH2HHistoryV2(friend),
    ],
    portfolioHistory: () => api.getPortfolioHistoryV2({ ...ALL_TIME, market_type: 'FOR_MONEY' }),
    'portfolio contests': event,

    'wallet balance': () => api.getPlayerBalance(),
    'wallet limits': () => [api.getMyDepositLimit(), api.getMyWithdrawLimit()],
    'wallet orders': () => api.getMyOrders(0),
    'wallet accounts': () => api.getMyAccounts(),
    'wallet settings': () => api.getWalletSettings(),
    'wallet restraints': () => [api.getAccountLimit(card), api.getAccountSnooze(card)],
    'wallet items': () => api.getItemsByIds([scene.item]),
    catalogue: () => api.getItemByIdentifier('deposit'),
    addresses: () => api.getMyAddresses(),
    verification: () => api.getVerificationStatus(),

    'engagements detail': () => contests.map(api.getEngagement),
    'engagements picks': () => contests.map(api.getMyCompetitionPicks),
    'engagements privacy': () => api.getEngagementPrivacy(),
    'engagements leaderboard': () => contests.map(key => api.getEngagementLeaderboard(key)),
    'engagements field': () => contests.map(key => api.getFieldPicks(key)),
    'engagements discover': () => api.discoverEngagements(),
    'engagements me': () => [api.getMyEngagements('active'), api.getMyEngagements('history')],
    'engagements invites': () => api.getMyEngagementInvites(),
    engagementsForContest: () => api.getEngagementsForContest('team', game),
    engagementCode: () => api.checkEngagementCodeAvailable('FREECODE'),
    'flash quote': () => api.FlashApi.quoteFlashMarket(scene.flash, 5),
    'pickboard events': event,
    'create tradedLines': () => api.getTradedLines('team', game),

    'auth me': () => api.getPlayerProfile(),
    'referral mine': () => api.getMyReferral(),
    'referral code': () => api.getReferralByCode('kickoff'),
    settings: () => api.getMySettings(),
    guidance: () => api.getGuidance(),
    availability: () =>
      api.validatePlayerAttribute({ attribute: 'username', attribute_value: 'free' }),
    'promos my-code': () => api.getMyCodeRequest(),

    'notificationsV2 inbox': () => inbox.getNotifications(),
    'notificationsV2 unread': () => inbox.getUnreadCount(),
    'notificationsV2 preferences': () => inbox.getNotificationPreferences(),
    'notificationsV2 devices': () => inbox.getDevices(),

    'social profile': () => people.map(api.getSocialProfile),
    'social graph': () => people.flatMap(id => [api.getFollowers(id), api.getFollowing(id)]),
    'social suggestions': () => api.getSuggestions(),
    'social network': () => api.getNetworkOnAnchor('contest', `team:${game}`),
    'social network-summary': () => api.getNetworkSummary('contest', [`team:${game}`]),
    'social feed': () => [api.listFeed('following'), api.listFeed('discover')],
    'social thread': () => api.getThread('contest', `team:${game}`),
    'social privacy': () => api.getPrivacyGroups(),
    'social hidden-orders': () => api.getHiddenOrders([trade]),
    'groups mine': () => api.getMySocialGroups(),
    'groups one': () => api.getGroup(group),
    'groups members': () => api.getGroupMembers(group),
    'groups standings': () => api.getGroupStandings(group),
    'groups engagements': () => api.getGroupEngagements(group),
    'groups code': () => api.getGroupByCode(scene.code),
    'groups people': () => api.suggestPeople({ limit: 20 }),
    'players search': () => api.searchPlayersByValue('a', 0),
    'players bulk': () => api.getPlayersByIds(people),

    'reference leagues': () => api.getLeagues(),
    'reference markets': () => api.getAllMarkets(),
  }
}

/**
 * For each kind of change in the app's table of stale records, writes that cause it.
 * Later writes rely on earlier ones.
 */
const writesOf = (scene: Scene): Record<Change, Write[]> => {
  const { friend, stranger, group, game, outcome, trade, card, pickem } = scene
  // The outcome comes from a position that the player already holds, which gives the sale among
  // the `order` writes something to sell.
  const order = {
    order_context_hash: outcome,
    market_type: 'FOR_MONEY',
    location: NEW_YORK,
  } as const
  // Fetched only when the reaction is sent, because the `comment` write adds to this thread after
  // the table has been built.
  const comments = async () => (await api.getThread('contest', `team:${game}`)).items ?? []
  return {
    profile: [() => api.updatePlayerUsername({ username: 'renamed' })],
    identity: [api.resolveBankLink],
    reward: [
      async () => api.claimReferralReward((await api.getMyReferral())?.code_request_id ?? ''),
    ],
    setting: [() => api.saveMySetting('5', 'off')],
    preference: [
      () => inbox.updateNotificationPreferences({ quiet_start: '22:00', quiet_end: '07:00' }),
    ],
    inbox: [
      () => inbox.markNotificationsRead({ all: true }),
      () => inbox.archiveNotifications([scene.notification]),
    ],
    address: [() => api.saveVerificationAddress({ ...scene.address, street: '2 Pier Road' })],
    paymentMethod: [() => api.updateDefaultAccount(card)],
    paymentLimit: [() => api.createAccountLimit(scene.limit)],
    transfer: [() => api.createOrder(scene.deposit, scene.payment)],
    markets: [() => api.activateEvent(scene.unopened)],

    order: [
      () => api.placeOrderV2({ ...order, price: 0.99, amount: 5 }),
      () => api.placeOrderV2({ ...order, price: 0.02, amount: 5 }),
      () => api.sellOrderV2({ ...order, price: 0.01, amount: 5 }),
      () => api.cancelOrderV2({ order_id: scene.offer }),
    ],
    hiddenOrders: [() => api.setOrderHidden(trade, true)],
    parlay: [
      () => api.cancelParlayV2(scene.parlay),
      () =>
        api.takeParlayV2({
          parlay_id: scene.openParlay,
          amount: 2,
          region: '',
          location: NEW_YORK,
        }),
    ],
    challenge: [
      () => api.placeOrderV2({ ...order, price: 0.5, amount: 5, h2h_id: friend }),
      () => api.acceptH2HV2(scene.challenge),
      () => api.cancelOrderV2({ order_id: scene.sentChallenge }),
    ],

    contest: [
      () => api.joinEngagement(pickem),
      () => api.createCompetitionPick({ engagement_key: pickem, order_context_hash: scene.pick }),
      () => api.updateEngagement(scene.ownContest, { title: 'Another name' }),
      () => api.respondToEngagementInvite(scene.invite, 'decline'),
    ],
    anonymity: [
      () => api.setEngagementPrivacy({ engagement_type: 'competition', anonymous: true }),
    ],

    follow: [() => api.follow(stranger), () => api.unfollow(friend)],
    post: [() => api.createPost({ body: 'Hello' })],
    comment: [() => api.addComment('contest', `team:${game}`, 'Hello')],
    reaction: [async () => api.react('comment', (await comments())[0]?.comment_id ?? '', 'like')],
    sharing: [() => api.setGroupShareActivity(group, true)],
    groupContest: [() => api.attachGroupEngagement(group, pickem)],
    group: [
      () => api.updateGroup(group, { name: 'Another name' }),
      () => api.removeGroupMember(group, friend),
      () => api.transferGroupOwnership(group, stranger),
    ],
    groupExit: [() => api.leaveGroup(group)],
    block: [() => api.blockPlayer(friend)],
  }
}

/**
 * Starts a service with its seed data, and finds the records there that the requests need, such as a
 * position, a group and a card.
 */
async function openScene() {
  // Must come before the service is opened and seeded, so that whatever reads `Date.now` there
  // gets the same time as the later requests.
  jest.spyOn(Date, 'now').mockReturnValue(NOW)
  const { world, call, close } = await openService()
  const player = await seedPlayers(world)
  const people = seedPeople(world)
  const others = people.map(({ player_id }) => player_id)
  const me = player.player_id
  seedExchange(world, me, others, () => seedPlayedContests(world, me, others))
  seedContests(world, me, others)
  seedSocial(world, player, people)
  await seedPayments(world, player)

  // The player can still verify their identity, claim a reward, dismiss tips and, as an admin, open a game.
  Object.assign(player, {
    vouched_status: 'unverified',
    bank_holder: 'Rosa Delmar',
    guidance: newGuidance(),
    role: 'admin',
  })
  signUpWithCode(world, player, 'kickoff')

  const { access_token: token } = openSession(world, player, 'install')
  // Takes the place of the network: strips the proxy's origin, passes the rest to the service with
  // the player's token, and returns just the parts of a response listed here. A status of 200
  // gives `ok: true`, one of 404 gives false.
  globalThis.fetch = (async (address: string, { method, body }: RequestInit) => {
    const url = address.replace(PROXY_ORIGIN, '')
    const response = await call(url, { method, body, token } as Parameters<typeof call>[1])
    const text = async () => JSON.stringify(response.body)
    return { ok: response.status < 400, status: response.status, headers: new Headers(), text }
  }) as typeof fetch
  api.APIOverrides.setEnvironment(API_ENV)

  const entries = Object.values((await api.getPortfolioV2()).portfolio ?? {})
  // An entry without an event or without filled positions can't supply the game, the outcome and
  // the trade that are taken from it below.
  const position = requireOne(entries, ({ event_id, positions }) => event_id && positions?.length)
  const offers = entries.flatMap(({ resting_buy_orders = [] }) => resting_buy_orders)
  const { engagements: running } = await api.getMyEngagements()
  const { engagements: open } = await api.discoverEngagements()
  // Found by its exact title, curly apostrophe included, so renaming the seeded contest makes the
  // scene fail here.
  const pickem = requireOne(open, ({ title }) => title === 'Tonight’s five').engagement_key
  // Comes from the player's own contests, whereas `pickem` comes from the discoverable ones and is
  // joined only by a write.
  const bracket = requireOne(running, each => each.engagement_type === 'bracket').engagement_key
  const { detail } = await api.getEngagement(pickem)
  const group = requireOne((await api.getMySocialGroups()).groups)
  const { item } = await api.getItemByIdentifier('deposit')
  const card = requireOne(
    (await api.getMyAccounts()).accounts,
    each => each.account_type === 'card',
  )
  const game = contestById(world, String(position.event_id))

  const { league, competitors, starts_at } = game
  // A second game with the same league, competitors and start, which the `markets` write activates
  // later. The game above already has positions on it.
  const unopened = scheduleContest(world, {
    contest_type: 'team',
    league,
    competitors,
    starts_at,
  })

  // The kinds of socket subscription that received a push: "player" for the
  // player's own, "rooms" for public ones.
  const lines = new Set<string | undefined>()
  // One push can add both names: having a room and carrying the player's id are checked
  // separately. Only the push's own top-level values are searched for the id.
  world.outbox.deliver = push => {
    if ('room' in push) lines.add('rooms')
    if (Object.values(push).includes(me)) lines.add('player')
  }

  return {
    world,
    lines,
    close,
    me,
    friend: requireOne(others),
    stranger: requireOne(others.slice(1)),
    game: game.contest_id,
    unopened: unopened.contest_id,
    today: world.clock.iso().slice(0, 10),
    outcome: position.order_context_hash,
    trade: String(requireOne(position.positions).order_id),
    offer: requireOne(offers, ({ h2h }) => !h2h).order_id,
    challenge: requireOne((await api.getH2HRequestedV2()).h2h_challenges).order_id,
    sentChallenge: requireOne((await api.getH2HSentV2()).h2h_challenges).order_id,
    parlay:
      requireOne(entries, ({ parlay }) => parlay?.status === 'approved').parlay?.parlay_id ?? '',
    openParlay: requireOne((await api.getOpenParlaysV2()).offers).parlay_id,
    legs: [{ order_context_hash: position.order_context_hash, odds: 110, title: '' }],
    contests: [pickem, bracket],
    pickem,
    pick: requireOne((detail as { contracts?: { order_context_hash: string }[] }).contracts)
      .order_context_hash,
    ownContest: requireOne(running, ({ admin_id, status }) => admin_id === me && status === 'open')
      .engagement_key,
    invite: requireOne((await api.getMyEngagementInvites()).invites).engagement_invite_id,
    flash:
      requireOne(open, ({ engagement_type }) => engagement_type === 'flash').engagement_id ?? '',
    group: group.group_id,
    code: group.invite_code ?? '',
    notification: requireOne((await inbox.getNotifications()).notifications).notification_id,
    card: card.account_id,
    item: item?.item_id ?? '',
    address: requireOne((await api.getMyAddresses()).player_addresses),
    limit: { account_id: card.account_id, limit_amount: 100, limit_days: 7 } as api.AccountLimit,
    deposit: {
      items: [{ item_id: item?.item_id, quantity: 1, amount: 30 }],
      amount: 30,
      total_amount: 31.35,
      location: NEW_YORK,
    } as api.ItemOrder,
    payment: {
      account_id: card.account_id,
      qv_client_id: '1',
      cvv: '123',
      billing_address_id: card.default_billing_address_id,
    } as api.PaymentTransaction,
  }
}

/** Returns the first matching item. Throws if there is none, because the test would then check nothing. */
function requireOne<Item>(items: Item[] = [], isMatch: (item: Item) => unknown = () => true): Item {
  // Any truthy result is a match, so a condition that ends in a length of 0 rejects the item. A
  // missing list is treated as an empty one and throws as well.
  const found = items.find(isMatch)
  // The message contains the source text of the condition, which tells which lookup failed.
  if (!found) throw new Error(`Not there: ${isMatch}`)
  return found
}
