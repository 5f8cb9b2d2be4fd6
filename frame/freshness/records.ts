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
export type News =
  | 'balance'
  /** A portfolio entry with a challenge has changed, for example because an opponent has accepted it. */
  | 'challenge'
  /** An entry has left the player's portfolio: its game may have settled. */
  | 'closing'
  | 'orderbook'
  /** A game has no offers any more: it may be over or cancelled. */
  | 'ending'
  /** The auction of a squares contest has ended, or only the service knows its new fee. */
  | 'squares'
  /** A notification about a contest: an invitation, a result or a cancellation. */
  | 'contests'
  /** A notification about the player's account, such as the result of the identity check. */
  | 'account'
  /** The player has opened a push notification of the device. */
  | 'notification'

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
  | 'farewell'
  | 'groupContest'
  | 'sharing'
  | 'hiding'
  | 'comment'
  | 'reaction'
  | 'post'
  | 'markets'

type Causes<Name extends string> = {
  /**
   * Messages that make it stale. A message about one subject, such as an order book, only affects the
   * queries with that subject in their key.
   */
  news?: News[]
  changes?: Change[]
  /**
   * Like `changes`, but the write also stays pending until this record has been refetched, however
   * long that takes. For records that decide what the player can press next: the page must not offer
   * again what the player has just done.
   */
  awaitedBy?: Change[]
  /** Changes whose response the app applies to the cached record. It is refetched only if the write fails. */
  patchedBy?: Change[]
  /** Records that this one depends on. It is refetched when the cached data of one of them changes. */
  follows?: Name[]
  /** Pushes may change it several times a second, so refetches of the records that follow it are throttled. */
  isBusy?: true
  /**
   * Whether it is polled while it is visible, because it also changes without a push. Either a function of
   * its response, or the name of another record: then it is polled whenever that one is.
   */
  isLive?: ((answer: never) => boolean) | Name
  /**
   * The times at which it changes by itself, for example because a contest closes.
   * It is refetched right after them.
   */
  changesAt?: (answer: never) => DateValue[]
  /**
   * Where the pushes that keep it current come from: socket rooms, which anyone may join, or the player's own
   * channel. Pushes are lost while the socket isn't connected, and the first fetches start before it is. So
   * the record is refetched after every connect.
   */
  line?: 'rooms' | 'player'
}

/**
 * Defines what makes cached data stale. A record is one kind of cached data, named by the first one or
 * two words of its query key. The compiler rejects a query key without a row here. Stale data is
 * refetched at once if it is visible, otherwise when it is shown next. Data also gets stale with time:
 * each query sets its own `staleTime`.
 */
export const RECORDS = table({
  // The exchange
  board: { line: 'rooms', changes: ['markets'] },
  // Its socket rooms report changes of the listed games, but no new games.
  'board league': { line: 'rooms', changes: ['markets'], isLive: () => true },
  // No push brings its new ranking. The app subtracts the player's own offers from it, so it is
  // refetched whenever the portfolio changes.
  'board popular': {
    news: ['ending'],
    changes: ['markets'],
    follows: ['portfolioV2'],
    isLive: () => true,
  },
  orderbook: { line: 'rooms', news: ['orderbook'] },
  // Refetched after an order too: if the game has ended without a push reaching
  // this device, the order is refused.
  'contest event': {
    line: 'rooms',
    news: ['ending'],
    changes: ['markets', 'order'],
    isLive: hasUnfinished,
  },
  // The app shows no scores of matches and tournaments, so it is enough to know when they end. Only postponed
  // ones are polled, because they may go on at any time.
  'contest state': {
    line: 'rooms',
    news: ['ending'],
    changes: ['markets', 'order'],
    isLive: ({ events }: { events: SportsEvent[] }) =>
      events.some(({ status = '' }) => /^postponed$/i.test(status)),
  },
  'popular events': { news: ['ending'], isLive: hasUnfinished },
  'schedule events': { news: ['ending'], isLive: hasUnfinished },
  tournaments: { isLive: () => true },
  'trade-history': { follows: ['portfolioV2'], isLive: () => true },
  'trades closing': {},

  // Orders and positions
  portfolioV2: {
    line: 'player',
    changes: ['order', 'parlay', 'challenge'],
  },
  orderActivity: {
    line: 'player',
    news: ['ending'],
    follows: ['portfolioV2'],
    changes: ['order', 'challenge'],
    isLive: ({ contest }: OrderActivity) => !!contest && isUnfinished(contest),
  },
  'orders activity': { follows: ['portfolioV2'] },
  'orders shared': {},
  parlayActivity: { follows: ['portfolioV2'], changes: ['parlay'] },
  openParlays: { changes: ['parlay', 'block'], isLive: () => true },
  'parlay validate': { news: ['ending'] },
  h2h: {
    line: 'player',
    news: ['challenge', 'closing'],
    changes: ['challenge', 'block'],
  },
  // Sold positions appear here too, although their outcome may still be in the portfolio.
  portfolioHistory: { follows: ['portfolioV2'] },
  'portfolio contests': {
    isLive: (games: { status?: string }[]) => games.some(isUnfinished),
  },

  // Money
  'wallet balance': {
    line: 'player',
    changes: ['order', 'parlay', 'challenge', 'contest', 'transfer', 'identity', 'reward'],
  },
  // The service pushes the balance each time that money moves or clears, even if
  // the amount of cash stays the same.
  'wallet limits': {
    line: 'player',
    news: ['balance'],
    changes: ['transfer', 'identity'],
  },
  'wallet orders': {
    line: 'player',
    news: ['balance'],
    changes: ['transfer', 'identity', 'paymentMethod'],
  },
  'wallet accounts': {
    changes: ['transfer', 'identity'],
    awaitedBy: ['paymentMethod'],
    isLive: ({ accounts = [] }: { accounts?: PaymentAccount[] }) => accounts.some(isAtBank),
  },
  'wallet settings': { changes: ['transfer', 'identity'] },
  // A deposit from another device counts towards the player's own limits too.
  'wallet restraints': {
    line: 'player',
    news: ['balance'],
    changes: ['transfer'],
    awaitedBy: ['paymentLimit'],
  },
  'wallet items': {},
  catalogue: {},
  addresses: { awaitedBy: ['address'] },
  verification: { news: ['account'], changes: ['identity'] },

  // Contests
  'engagements detail': {
    line: 'rooms',
    news: ['squares', 'contests'],
    changes: ['anonymity', 'profile'],
    awaitedBy: ['contest'],
    isBusy: true,
    isLive: isRunning,
    changesAt: closingsOf,
  },
  'engagements picks': { awaitedBy: ['contest'], isLive: 'engagements detail' },
  'engagements privacy': { awaitedBy: ['anonymity'] },
  // The contest's page shows both, so a player who has joined or been paid must
  // appear in both at the same time.
  'engagements leaderboard': {
    follows: ['engagements detail'],
    changes: ['contest', 'anonymity'],
    isLive: 'engagements detail',
  },
  'engagements field': { changes: ['contest'], isLive: 'engagements detail' },
  'engagements discover': { changes: ['contest'], isLive: hasRunning },
  'engagements me': { news: ['contests'], changes: ['contest'], isLive: hasRunning },
  'engagements invites': {
    line: 'player',
    news: ['contests'],
    changes: ['contest', 'block'],
    isLive: ({ invites = [] }: { invites?: EngagementInvite[] }) => invites.some(isRunning),
  },
  // Any player may open a contest on a game at any time.
  engagementsForContest: { changes: ['contest'], isLive: () => true },
  engagementCode: {},
  'flash quote': {},
  // A game takes no more picks once it has started.
  'pickboard events': { isLive: (games: { status?: string }[]) => games.some(isUnfinished) },
  'create tradedLines': { changes: ['order'] },

  // The player
  // No push reports what the player changes on another device.
  'auth me': {
    news: ['account'],
    changes: ['identity'],
    awaitedBy: ['profile', 'reward'],
    isLive: () => true,
  },
  'referral mine': { follows: ['auth me'], awaitedBy: ['reward'] },
  'referral code': {},
  settings: { changes: ['setting', 'preference'] },
  // After these changes, the service itself marks some of the tips as done.
  guidance: { changes: ['challenge', 'hiding'] },
  availability: {},
  'promos my-code': {},
  device: {},

  // Notifications
  'notificationsV2 inbox': {
    line: 'player',
    news: ['notification'],
    changes: ['block'],
    patchedBy: ['inbox'],
  },
  // Refetched even after changes to the inbox, because the count in their response may be older
  // than one that was pushed meanwhile.
  'notificationsV2 unread': {
    line: 'player',
    news: ['notification'],
    changes: ['block', 'inbox'],
  },
  'notificationsV2 preferences': {
    line: 'player',
    news: ['notification'],
    changes: ['setting'],
    patchedBy: ['preference'],
  },
  'notificationsV2 devices': { line: 'player', news: ['notification'] },

  // People
  'social profile': { news: ['closing'], changes: ['follow', 'block'] },
  'social graph': { changes: ['follow', 'block'] },
  'social suggestions': { changes: ['follow', 'block'] },
  'social network': { changes: ['follow', 'block', 'sharing', 'hiding'] },
  'social network-summary': { changes: ['follow', 'block', 'sharing', 'hiding'] },
  'social feed': { changes: ['follow', 'block', 'hiding', 'post'] },
  // Anyone may comment at any time.
  'social thread': { changes: ['block', 'comment', 'reaction'], isLive: () => true },
  'social privacy': { changes: ['block', 'group', 'farewell', 'sharing'] },
  'social hidden-orders': { patchedBy: ['hiding'] },
  // A group may be deleted, or remove the player, at any time.
  'groups mine': {
    changes: ['block', 'group', 'farewell', 'groupContest'],
    isLive: () => true,
  },
  // A player who has left still sees the page while it closes, so a refetch would show an error there. If
  // leaving was refused, a refetch shows whether the group still exists.
  'groups one': {
    changes: ['block', 'group', 'groupContest'],
    patchedBy: ['farewell'],
    isLive: 'groups members',
  },
  // Anyone may join, leave or get another role at any time.
  'groups members': { changes: ['block', 'group'], isLive: () => true },
  'groups standings': {
    changes: ['block', 'contest', 'group', 'groupContest'],
    isLive: 'groups engagements',
  },
  // Any member may add a contest at any time.
  'groups engagements': {
    changes: ['block', 'contest', 'groupContest'],
    isLive: () => true,
  },
  'groups code': { changes: ['block', 'group', 'farewell', 'groupContest'] },
  'groups people': { changes: ['follow', 'block', 'group', 'farewell'] },
  'players search': { changes: ['block'] },
  'players bulk': { changes: ['profile'] },

  // Reference data
  'reference leagues': {},
  'reference markets': {},
})

export type RecordName = keyof typeof RECORDS

type KeyOf<Name> = Name extends `${infer First} ${infer Second}`
  ? readonly [First, Second, ...unknown[]]
  : readonly [Name, ...unknown[]]

/** The query key of a record, as signed-in players use it. It begins with the record's name. */
export type OwnKey = KeyOf<RecordName>

/** Every query key: that of a signed-in player, or that of a visitor. */
export type RecordKey = OwnKey | readonly [typeof SIGNED_OUT, ...OwnKey]

export const SIGNED_OUT = 'signedOut'

/** Returns the query key for a visitor, who gets other responses than a signed-in player. */
export function signedOutKey(key: OwnKey): RecordKey {
  return [SIGNED_OUT, ...key]
}

/** Type-checks the table: rows may only refer to records that have a row too. */
function table<Name extends string>(
  rows: Record<Name, Causes<NoInfer<Name>>>,
): Record<Name, Causes<Name>> {
  return rows
}

function hasUnfinished({ events = [] }: { events?: SportsEvent[] }): boolean {
  return events.some(isUnfinished)
}

/** Whether the player is still linking the account on the bank's website. That may end at any time. */
function isAtBank({ status }: PaymentAccount): boolean {
  return status === 'redirect'
}

/** Whether the game can still change. Games may begin early, and postponed games may still be played. */
function isUnfinished({ status = '' }: { status?: string }): boolean {
  return !/^(final|closed|completed?|ended|cancelled|unnecessary)$/i.test(status)
}

function isRunning({ engagement }: { engagement?: EngagementRecord }): boolean {
  return ['open', 'locked', 'paused'].includes(engagement?.status ?? '')
}

type ContestList = { engagements?: EngagementRecord[] }

function hasRunning(answer: ContestList | { pages: ContestList[] }): boolean {
  const lists = 'pages' in answer ? answer.pages : [answer]
  return lists.some(({ engagements = [] }) =>
    engagements.some(engagement => isRunning({ engagement })),
  )
}

/** When the contest closes for new entries, and when the picks of a bracket lock. */
function closingsOf({ engagement, detail }: Partial<EngagementDetail<'bracket'>>): DateValue[] {
  return [engagement?.close_datetime ?? engagement?.scheduled_datetime, detail?.picks_lock_at]
}
