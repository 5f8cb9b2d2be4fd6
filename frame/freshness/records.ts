import type {
  EngagementDetail,
  EngagementInvite,
  EngagementRecord,
  OrderActivity,
  PaymentAccount,
  SportsEvent,
} from '@quorvex/api'
import type { DateValue } from '@quorvex/ui'

/** Messages of the service that make records stale. */
export type PushTopic =
  | 'balance'
  /** A portfolio entry with a challenge has changed, for example because an opponent has accepted it. */
  | 'challenge'
  /** An entry has left the player's portfolio: its game may have settled. */
  | 'closedEntry'
  | 'orderbook'
  /** A game has no offers any more: it may be over or cancelled. */
  | 'noOffers'
  /**
   * The auction of a squares contest has ended, or its pot may have reached the limit for a fee, which only
   * the service knows.
   */
  | 'squares'
  /** A notification about a contest: an invitation, a result or a cancellation. */
  | 'contests'
  /** A notification about the player's account, such as the result of the identity check. */
  | 'account'
  /** The player has opened a push notification of the device. */
  | 'openedNotification'

/** What the player changes. Each write names its kind of change: `meta: { changes: 'order' }`. */
export type Change =
  | 'order'
  | 'parlay'
  | 'challenge'
  | 'contest'
  /** Whether other entrants see the player's name. */
  | 'anonymity'
  | 'transfer'
  | 'paymentMethod'
  | 'paymentLimit'
  | 'address'
  | 'identity'
  | 'profile'
  | 'reward'
  | 'setting'
  /** Which categories of notifications the player gets. */
  | 'preference'
  | 'inbox'
  | 'follow'
  | 'block'
  | 'group'
  /** The player leaves a group or deletes it, so its page closes. */
  | 'groupExit'
  | 'groupContest'
  | 'sharing'
  | 'hiddenOrders'
  | 'comment'
  | 'reaction'
  | 'post'
  | 'markets'

type StalenessRules<Name extends string> = {
  /**
   * Messages that make it stale. A message about one subject, such as an order book, only affects the
   * queries with that subject in their key.
   */
  pushes?: PushTopic[]
  changedBy?: Change[]
  /**
   * Like `changedBy`, but the write also stays pending until this record has been refetched, however long
   * that takes. For records that decide what the player can press next: the page must not offer again what
   * the player has just done.
   */
  awaitedBy?: Change[]
  /** Changes whose response the app applies to the cached record. It is refetched only if the write fails. */
  patchedBy?: Change[]
  /** Records that this one depends on. It is refetched when the cached data of one of them changes. */
  dependsOn?: Name[]
  /** Pushes may change it several times a second, so refetches of records that depend on it are throttled. */
  changesOften?: true
  /**
   * Whether it is polled while it is visible, because it also changes without a push. Either a function of
   * its response, or the name of another record: then it is polled whenever that one is.
   */
  isPolled?: ((response: never) => boolean) | Name
  /**
   * The times at which it changes by itself, for example because a contest closes.
   * It is refetched right after them.
   */
  changesAt?: (response: never) => DateValue[]
  /**
   * Where the pushes that keep it current come from: socket rooms, which anyone may join, or the player's own
   * channel. Pushes are lost while the socket isn't connected, and the first fetches start before it is. So
   * the record is refetched after every connect.
   */
  pushSource?: 'rooms' | 'player'
}

/**
 * Defines what makes cached data stale. A record is one kind of cached data, named by the first one or
 * two words of its query key. The compiler rejects a query key without a row here. Stale data is
 * refetched at once if it is visible, otherwise when it is shown next. Data also gets stale with time:
 * each query sets its own `staleTime`.
 */
export const RECORDS = defineRecords({
  // The exchange
  board: { pushSource: 'rooms', changedBy: ['markets'] },
  // Its socket rooms report changes of the listed games, but no new games.
  'board league': { pushSource: 'rooms', changedBy: ['markets'], isPolled: () => true },
  // No push brings its new ranking. The app subtracts the player's own offers from it, so it is
  // refetched whenever the portfolio changes.
  'board popular': {
    pushes: ['noOffers'],
    changedBy: ['markets'],
    dependsOn: ['portfolioV2'],
    isPolled: () => true,
  },
  orderbook: { pushSource: 'rooms', pushes: ['orderbook'] },
  // Refetched after an order too: if the game has ended without a push reaching
  // this device, the order is refused.
  'contest event': {
    pushSource: 'rooms',
    pushes: ['noOffers'],
    changedBy: ['markets', 'order'],
    isPolled: hasUnfinishedGame,
  },
  // The app shows no scores of matches and tournaments, so it is enough to know when they end. Only postponed
  // ones are polled, because they may go on at any time.
  'contest state': {
    pushSource: 'rooms',
    pushes: ['noOffers'],
    changedBy: ['markets', 'order'],
    isPolled: ({ events }: { events: SportsEvent[] }) =>
      events.some(({ status = '' }) => /^postponed$/i.test(status)),
  },
  'popular events': { pushes: ['noOffers'], isPolled: hasUnfinishedGame },
  'schedule events': { pushes: ['noOffers'], isPolled: hasUnfinishedGame },
  tournaments: { isPolled: () => true },
  'trade-history': { dependsOn: ['portfolioV2'], isPolled: () => true },
  'trades closing': {},

  // Orders and positions
  portfolioV2: {
    pushSource: 'player',
    changedBy: ['order', 'parlay', 'challenge'],
  },
  orderActivity: {
    pushSource: 'player',
    pushes: ['noOffers'],
    dependsOn: ['portfolioV2'],
    changedBy: ['order', 'challenge'],
    isPolled: ({ contest }: OrderActivity) => !!contest && isGameUnfinished(contest),
  },
  'orders activity': { dependsOn: ['portfolioV2'] },
  'orders shared': {},
  parlayActivity: { dependsOn: ['portfolioV2'], changedBy: ['parlay'] },
  openParlays: { changedBy: ['parlay', 'block'], isPolled: () => true },
  'parlay validate': { pushes: ['noOffers'] },
  h2h: {
    pushSource: 'player',
    pushes: ['challenge', 'closedEntry'],
    changedBy: ['challenge', 'block'],
  },
  // Sold positions appear here too, although their outcome may still be in the portfolio.
  portfolioHistory: { dependsOn: ['portfolioV2'] },
  'portfolio contests': {
    isPolled: (games: { status?: string }[]) => games.some(isGameUnfinished),
  },

  // Money
  'wallet balance': {
    pushSource: 'player',
    changedBy: ['order', 'parlay', 'challenge', 'contest', 'transfer', 'identity', 'reward'],
  },
  // The service pushes the balance each time that money moves or clears, even if
  // the amount of cash stays the same.
  'wallet limits': {
    pushSource: 'player',
    pushes: ['balance'],
    changedBy: ['transfer', 'identity'],
  },
  'wallet orders': {
    pushSource: 'player',
    pushes: ['balance'],
    changedBy: ['transfer', 'identity', 'paymentMethod'],
  },
  'wallet accounts': {
    changedBy: ['transfer', 'identity'],
    awaitedBy: ['paymentMethod'],
    isPolled: ({ accounts = [] }: { accounts?: PaymentAccount[] }) =>
      accounts.some(isLinkingAtBank),
  },
  'wallet settings': { changedBy: ['transfer', 'identity'] },
  // A deposit from another device counts towards the player's own limits too.
  'wallet restraints': {
    pushSource: 'player',
    pushes: ['balance'],
    changedBy: ['transfer'],
    awaitedBy: ['paymentLimit'],
  },
  'wallet items': {},
  catalogue: {},
  addresses: { awaitedBy: ['address'] },
  verification: { pushes: ['account'], changedBy: ['identity'] },

  // Contests
  'engagements detail': {
    pushSource: 'rooms',
    pushes: ['squares', 'contests'],
    changedBy: ['anonymity', 'profile'],
    awaitedBy: ['contest'],
    changesOften: true,
    isPolled: isContestRunning,
    changesAt: closingTimesOf,
  },
  'engagements picks': { awaitedBy: ['contest'], isPolled: 'engagements detail' },
  'engagements privacy': { awaitedBy: ['anonymity'] },
  // The contest's page also shows the leaderboard, so a player who has joined or been paid must appear in
  // both at the same time.
  'engagements leaderboard': {
    dependsOn: ['engagements detail'],
    changedBy: ['contest', 'anonymity'],
    isPolled: 'engagements detail',
  },
  'engagements field': { changedBy: ['contest'], isPolled: 'engagements detail' },
  'engagements discover': { changedBy: ['contest'], isPolled: hasRunningContest },
  'engagements me': { pushes: ['contests'], changedBy: ['contest'], isPolled: hasRunningContest },
  'engagements invites': {
    pushSource: 'player',
    pushes: ['contests'],
    changedBy: ['contest', 'block'],
    isPolled: ({ invites = [] }: { invites?: EngagementInvite[] }) =>
      invites.some(isContestRunning),
  },
  // Any player may open a contest on a game at any time.
  engagementsForContest: { changedBy: ['contest'], isPolled: () => true },
  engagementCode: {},
  'flash quote': {},
  // A game takes no more picks once it has started.
  'pickboard events': { isPolled: (games: { status?: string }[]) => games.some(isGameUnfinished) },
  'create tradedLines': { changedBy: ['order'] },

  // The player

  // No push reports what the player changes on another device.
  'auth me': {
    pushes: ['account'],
    changedBy: ['identity'],
    awaitedBy: ['profile', 'reward'],
    isPolled: () => true,
  },
  'referral mine': { dependsOn: ['auth me'], awaitedBy: ['reward'] },
  'referral code': {},
  settings: { changedBy: ['setting', 'preference'] },
  // After these changes, the service itself marks some of the tips as done.
  guidance: { changedBy: ['challenge', 'hiddenOrders'] },
  availability: {},
  'promos my-code': {},
  device: {},

  // Notifications
  'notificationsV2 inbox': {
    pushSource: 'player',
    pushes: ['openedNotification'],
    changedBy: ['block'],
    patchedBy: ['inbox'],
  },
  // Refetched even after changes to the inbox: the unread count in the response to such a change may be older
  // than one that was pushed meanwhile.
  'notificationsV2 unread': {
    pushSource: 'player',
    pushes: ['openedNotification'],
    changedBy: ['block', 'inbox'],
  },
  'notificationsV2 preferences': {
    pushSource: 'player',
    pushes: ['openedNotification'],
    changedBy: ['setting'],
    patchedBy: ['preference'],
  },
  'notificationsV2 devices': { pushSource: 'player', pushes: ['openedNotification'] },

  // People
  'social profile': { pushes: ['closedEntry'], changedBy: ['follow', 'block'] },
  'social graph': { changedBy: ['follow', 'block'] },
  'social suggestions': { changedBy: ['follow', 'block'] },
  'social network': { changedBy: ['follow', 'block', 'sharing', 'hiddenOrders'] },
  'social network-summary': { changedBy: ['follow', 'block', 'sharing', 'hiddenOrders'] },
  'social feed': { changedBy: ['follow', 'block', 'hiddenOrders', 'post'] },
  // Anyone may comment at any time.
  'social thread': { changedBy: ['block', 'comment', 'reaction'], isPolled: () => true },
  'social privacy': { changedBy: ['block', 'group', 'groupExit', 'sharing'] },
  'social hidden-orders': { patchedBy: ['hiddenOrders'] },
  // A group may be deleted, or remove the player, at any time.
  'groups mine': {
    changedBy: ['block', 'group', 'groupExit', 'groupContest'],
    isPolled: () => true,
  },
  // A player who has left still sees the page while it closes, so a refetch would show an error there. If
  // leaving was refused, a refetch shows whether the group still exists.
  'groups one': {
    changedBy: ['block', 'group', 'groupContest'],
    patchedBy: ['groupExit'],
    isPolled: 'groups members',
  },
  // Anyone may join, leave or get another role at any time.
  'groups members': { changedBy: ['block', 'group'], isPolled: () => true },
  'groups standings': {
    changedBy: ['block', 'contest', 'group', 'groupContest'],
    isPolled: 'groups engagements',
  },
  // Any member may add a contest at any time.
  'groups engagements': {
    changedBy: ['block', 'contest', 'groupContest'],
    isPolled: () => true,
  },
  'groups code': { changedBy: ['block', 'group', 'groupExit', 'groupContest'] },
  'groups people': { changedBy: ['follow', 'block', 'group', 'groupExit'] },
  'players search': { changedBy: ['block'] },
  'players bulk': { changedBy: ['profile'] },

  // Reference data
  'reference leagues': {},
  'reference markets': {},
})

export type RecordName = keyof typeof RECORDS

type KeyOf<Name> = Name extends `${infer First} ${infer Second}`
  ? readonly [First, Second, ...unknown[]]
  : readonly [Name, ...unknown[]]

/** The query key of a record, as signed-in players use it. It begins with the record's name. */
export type PlayerRecordKey = KeyOf<RecordName>

/** Every query key: that of a signed-in player, or that of a visitor. */
export type RecordKey = PlayerRecordKey | readonly [typeof SIGNED_OUT, ...PlayerRecordKey]

export const SIGNED_OUT = 'signedOut'

/** Returns the query key for a visitor, who gets other responses than a signed-in player. */
export function signedOutKey(key: PlayerRecordKey): RecordKey {
  return [SIGNED_OUT, ...key]
}

/** Type-checks the table: rows may only refer to records that have a row too. */
function defineRecords<Name extends string>(
  rows: Record<Name, StalenessRules<NoInfer<Name>>>,
): Record<Name, StalenessRules<Name>> {
  return rows
}

function hasUnfinishedGame({ events = [] }: { events?: SportsEvent[] }): boolean {
  return events.some(isGameUnfinished)
}

/** Whether the player is still linking the account on the bank's website. That may end at any time. */
function isLinkingAtBank({ status }: PaymentAccount): boolean {
  return status === 'redirect'
}

/** Whether the game can still change. Games may begin early, and postponed games may still be played. */
function isGameUnfinished({ status = '' }: { status?: string }): boolean {
  return !/^(final|closed|completed?|ended|cancelled|unnecessary)$/i.test(status)
}

function isContestRunning({ engagement }: { engagement?: EngagementRecord }): boolean {
  return ['open', 'locked', 'paused'].includes(engagement?.status ?? '')
}

type ContestList = { engagements?: EngagementRecord[] }

function hasRunningContest(response: ContestList | { pages: ContestList[] }): boolean {
  const lists = 'pages' in response ? response.pages : [response]
  return lists.some(({ engagements = [] }) =>
    engagements.some(engagement => isContestRunning({ engagement })),
  )
}

/** When the contest closes for new entries, and when the picks of a bracket lock. */
function closingTimesOf({ engagement, detail }: Partial<EngagementDetail<'bracket'>>): DateValue[] {
  return [engagement?.close_datetime ?? engagement?.scheduled_datetime, detail?.picks_lock_at]
}
