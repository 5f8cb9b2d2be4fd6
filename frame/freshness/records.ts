import type {
  EngagementInvite,
  EngagementRecord,
  H2HChallenge,
  OrderActivity,
  SportsEvent,
} from '@quorvex/api'

/** What the service tells over the socket. */
export type News =
  | 'balance'
  /** An entry with a challenge in it, or one that had it before. */
  | 'challenge'
  /** An entry has left the books: its game may have settled. */
  | 'closing'
  | 'orderbook'
  /** Nothing is offered any more on a game or tournament: it may be over. */
  | 'game'
  /** The same, for what tells of several. */
  | 'gameListed'
  /** A notification about a contest: an invitation, a result, one that was called off. */
  | 'contests'
  /** A notification about the player's account: a decision on who they are. */
  | 'account'
  /** A group that the player is in, or was until now. */
  | 'group'
  /** Something was said in a thread that is on the screen, or liked, or taken back. */
  | 'thread'
  /** A contest has changed that is on the screen, whatever has changed it. */
  | 'contest'
  /** The same, for what tells of several. */
  | 'contestListed'
  /** A notification that the device showed, and the player opened. */
  | 'notification'

/** What the player does. Each write names its own kind: `meta: { changes: 'order' }`. */
export type Change =
  | 'order'
  | 'parlay'
  | 'challenge'
  | 'contest'
  | 'transfer'
  | 'paymentMethod'
  | 'paymentLimit'
  | 'address'
  | 'identity'
  | 'profile'
  | 'reward'
  | 'setting'
  /** What is sent to the player, by category. */
  | 'preference'
  | 'inbox'
  | 'follow'
  | 'block'
  | 'group'
  /** The player leaves a group, or ends it: its page is on its way out. */
  | 'farewell'
  | 'groupContest'
  | 'sharing'
  | 'hiding'
  | 'comment'
  | 'reaction'
  | 'post'
  | 'markets'

type Causes<Name extends string> = {
  /** With a subject, news reaches only the record whose key names it. */
  news?: News[]
  /** What a push holds of its subject is put into it: it is read anew only for news that holds nothing. */
  takesPushes?: true
  changes?: Change[]
  /** Changes whose answer is put into it: it is read anew only after one that ends without an answer. */
  patchedBy?: Change[]
  /** It is worked out of these records: what changes one of them may change it. */
  follows?: Name[]
  /**
   * What was pushed before the line was up, or while it was down, is never repeated. "rooms" anyone may
   * join, "player" is the player's own line; either way the first reads leave before it is up. What no
   * push tells is read again only after an "outage", and when everybody reads at once, it comes last.
   */
  line?: 'rooms' | 'player' | 'outage'
  /** The times in an answer from which on it may no longer be true. */
  moments?: (answer: never) => (string | undefined)[]
  /** The next press is about it: a write that changes it is under way until it has been read anew. */
  isAwaited?: true
}

/**
 * What makes a record stale: one row for every record that the app keeps, named by the first words of
 * its query key. A record that isn't here can't be read: the compiler asks for its row. What is on the
 * screen is read anew at once, anything else when it is next shown. Time alone makes every record stale
 * too: how soon stands with its read.
 */
export const RECORDS = table({
  // The exchange
  board: { line: 'rooms', changes: ['markets'] },
  orderbook: { line: 'rooms', news: ['orderbook'] },
  'contest event': { changes: ['markets'] },
  sportsEvent: {
    line: 'outage',
    news: ['game'],
    // An order that was refused may be the first to find it closed.
    changes: ['markets', 'order'],
    moments: (event: SportsEvent | null) => [event?.scheduled_datetime],
  },
  'popular events': { line: 'outage', news: ['gameListed'], moments: startsOf },
  'schedule events': { line: 'outage', news: ['gameListed'], moments: startsOf },
  tournaments: {},
  'trade-history': {},
  'trades closing': {},

  // What the player has on it
  portfolioV2: {
    line: 'player',
    changes: ['challenge'],
    patchedBy: ['order', 'parlay'],
  },
  orderActivity: {
    line: 'player',
    news: ['gameListed'],
    follows: ['portfolioV2'],
    moments: ({ order }: OrderActivity) => [order?.expire_datetime],
  },
  'orders activity': { follows: ['portfolioV2'] },
  // Once its game is over nobody copies it any more.
  'orders shared': { follows: ['sportsEvent'] },
  parlayActivity: { line: 'outage', follows: ['portfolioV2'], changes: ['parlay'] },
  openParlays: { changes: ['parlay'] },
  'parlay validate': {},
  h2h: {
    line: 'player',
    news: ['challenge', 'closing'],
    changes: ['challenge', 'block'],
    moments: endsOf,
  },
  portfolioHistory: { line: 'outage', news: ['closing'] },
  'portfolio contests': {},

  // Money
  'wallet balance': {
    line: 'player',
    changes: ['order', 'parlay', 'challenge', 'contest', 'transfer', 'identity', 'reward'],
  },
  // Pushed each time that money moves or clears, also when the cash stays the same.
  'wallet limits': {
    line: 'player',
    news: ['balance'],
    changes: ['transfer', 'identity'],
  },
  'wallet orders': { line: 'player', news: ['balance'], changes: ['transfer', 'identity'] },
  'wallet accounts': {
    line: 'outage',
    changes: ['transfer', 'identity', 'paymentMethod'],
    isAwaited: true,
  },
  'wallet settings': { line: 'outage', changes: ['transfer', 'identity'] },
  'wallet restraints': { changes: ['transfer', 'paymentLimit'], isAwaited: true },
  'wallet snooze': { changes: ['transfer'] },
  'wallet items': {},
  catalogue: {},
  addresses: { changes: ['address'], isAwaited: true },
  verification: { line: 'outage', news: ['account'], changes: ['identity'], isAwaited: true },

  // Contests
  'engagements detail': {
    line: 'rooms',
    news: ['contests', 'contest'],
    takesPushes: true,
    changes: ['contest'],
    moments: lockingOf,
    isAwaited: true,
  },
  'engagements picks': {
    line: 'rooms',
    news: ['contests', 'contest'],
    changes: ['contest'],
    isAwaited: true,
  },
  'engagements privacy': { news: ['contests'], changes: ['contest'], isAwaited: true },
  'engagements leaderboard': {
    line: 'rooms',
    news: ['contests', 'contest'],
    changes: ['contest'],
  },
  'engagements field': {
    line: 'rooms',
    news: ['contests', 'contest'],
    changes: ['contest'],
  },
  'engagements discover': {
    line: 'rooms',
    news: ['contests', 'contestListed'],
    changes: ['contest'],
    moments: closingsOf,
  },
  'engagements me': {
    line: 'rooms',
    news: ['contests', 'contestListed'],
    changes: ['contest'],
    moments: closingsOf,
  },
  'engagements invites': {
    line: 'player',
    news: ['contests', 'contestListed'],
    changes: ['contest', 'block'],
    moments: ({ invites = [] }: { invites?: EngagementInvite[] }) =>
      invites.flatMap(({ engagement }) => closingOf(engagement)),
  },
  'engagements onGame': { line: 'rooms', news: ['contestListed'], changes: ['contest'] },
  engagementCode: {},
  'flash quote': {},
  'pickboard events': { line: 'outage', news: ['contestListed'], moments: startsOf },
  'create tradedLines': {},

  // The player
  'auth me': {
    line: 'outage',
    news: ['account'],
    changes: ['identity', 'profile', 'reward'],
    isAwaited: true,
  },
  'referral mine': { follows: ['auth me'], changes: ['reward'], isAwaited: true },
  'referral code': {},
  settings: { changes: ['setting', 'preference'], isAwaited: true },
  guidance: {},
  availability: {},
  'promos my-code': {},
  device: {},

  // What the player is told
  'notificationsV2 inbox': {
    line: 'player',
    news: ['notification'],
    changes: ['block'],
    patchedBy: ['inbox'],
  },
  'notificationsV2 unread': {
    line: 'player',
    news: ['notification'],
    changes: ['block'],
    patchedBy: ['inbox'],
  },
  'notificationsV2 preferences': {
    line: 'outage',
    changes: ['setting'],
    patchedBy: ['preference'],
  },
  'notificationsV2 devices': { line: 'outage' },

  // People
  'social profile': { news: ['closing'], changes: ['follow', 'block'], isAwaited: true },
  'social graph': { changes: ['block'] },
  'social suggestions': { changes: ['follow', 'block'] },
  'social network': { changes: ['follow', 'block', 'sharing', 'hiding'] },
  'social network-summary': { changes: ['follow', 'block', 'sharing', 'hiding'] },
  'social feed': { changes: ['block', 'hiding', 'post'] },
  'social thread': { line: 'rooms', news: ['thread'], changes: ['block', 'comment', 'reaction'] },
  'social privacy': { news: ['group'], changes: ['block', 'group', 'farewell', 'sharing'] },
  'social hidden-orders': { patchedBy: ['hiding'] },
  'groups mine': { line: 'player', news: ['group'], changes: ['block', 'group', 'farewell'] },
  // Whoever has left sees the page until it has gone. A refusal may mean that the group is no more.
  'groups one': {
    line: 'player',
    news: ['group'],
    changes: ['block', 'group', 'groupContest'],
    patchedBy: ['farewell'],
  },
  'groups members': { line: 'player', news: ['group'], changes: ['block', 'group'] },
  'groups standings': {
    line: 'rooms',
    news: ['contests', 'contestListed'],
    changes: ['block', 'contest', 'groupContest'],
  },
  'groups engagements': {
    line: 'rooms',
    news: ['group', 'contests', 'contestListed'],
    changes: ['block', 'contest', 'groupContest'],
  },
  'groups code': { changes: ['block'] },
  'groups people': { changes: ['block'] },
  'players search': { changes: ['block'] },
  'players bulk': {},

  // What changes with the season
  'reference leagues': {},
  'reference markets': {},
})

export type RecordName = keyof typeof RECORDS

type KeyOf<Name> = Name extends `${infer First} ${infer Second}`
  ? readonly [First, Second, ...unknown[]]
  : readonly [Name, ...unknown[]]

/** What the key of a player's own record begins with. */
export type OwnKey = KeyOf<RecordName>

/** What every query key begins with. */
export type RecordKey = OwnKey | readonly [typeof SIGNED_OUT, ...OwnKey]

export const SIGNED_OUT = 'signedOut'

/** Signed out, one sees other answers: they stand apart, under the same names. */
export function signedOutKey(key: OwnKey): RecordKey {
  return [SIGNED_OUT, ...key]
}

/** Lets the rows name each other, and nothing else. */
function table<Name extends string>(
  rows: Record<Name, Causes<NoInfer<Name>>>,
): Record<Name, Causes<Name>> {
  return rows
}

function startsOf({ events = [] }: { events?: SportsEvent[] }) {
  return events.map(({ scheduled_datetime }) => scheduled_datetime)
}

function endsOf({ h2h_challenges = [] }: { h2h_challenges?: H2HChallenge[] }) {
  return h2h_challenges.map(({ expire_datetime }) => expire_datetime)
}

type Locking = {
  engagement?: EngagementRecord
  detail?: { picks_lock_at?: string; auction_closes_at?: string }
}

function lockingOf({ engagement, detail }: Locking) {
  return [...closingOf(engagement), detail?.picks_lock_at, detail?.auction_closes_at]
}

/** Entries close by themselves, and with the start at the latest. */
function closingOf(engagement: EngagementRecord | undefined) {
  return [engagement?.close_datetime, engagement?.scheduled_datetime]
}

type ContestList = { engagements?: EngagementRecord[] }

function closingsOf(answer: ContestList | { pages: ContestList[] }) {
  const lists = 'pages' in answer ? answer.pages : [answer]
  return lists.flatMap(({ engagements = [] }) => engagements.flatMap(closingOf))
}
