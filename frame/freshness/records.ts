import type {
  EngagementDetail,
  EngagementInvite,
  EngagementRecord,
  OrderActivity,
  PaymentAccount,
  SportsEvent,
} from '@quorvex/api'
import type { DateValue } from '@quorvex/ui'

/** What the service tells over the socket. */
export type News =
  | 'balance'
  /** An entry with a challenge in it, or one that had it before. */
  | 'challenge'
  /** An entry has left the books: its game may have settled. */
  | 'closing'
  | 'orderbook'
  /** Nothing is offered on a game any more: it may be over, or off. */
  | 'ending'
  /** A board of squares takes no more bids, or has gone on since. */
  | 'squares'
  /** A notification about a contest: an invitation, a result, one that was called off. */
  | 'contests'
  /** A notification about the player's account: a decision on who they are. */
  | 'account'
  /** A notification that the device showed, and the player opened. */
  | 'notification'

/** What the player does. Each write names its own kind: `meta: { changes: 'order' }`. */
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
  changes?: Change[]
  /**
   * Changes that are under way until it has been read anew, however long that takes: the next press is about it, and
   * must not offer again what has just been done.
   */
  awaitedBy?: Change[]
  /** Changes whose answer is put into it: it is read anew only after one that ends without an answer. */
  patchedBy?: Change[]
  /** It is worked out of these records: what changes one of them may change it. */
  follows?: Name[]
  /** Pushes may change it several times a second: what follows it is then read now and then, not each time. */
  isBusy?: true
  /**
   * No push tells of all that happens to it: in sight, it is read again and again for as long as its answer
   * is like this, or for as long as that record is whose state it shares.
   */
  isLive?: ((answer: never) => boolean) | Name
  /** Of what is live: when it next becomes something else by itself. It is read anew right after. */
  changesAt?: (answer: never) => DateValue[]
  /**
   * What was pushed before the line was up, or while it was down, is never repeated. "rooms" anyone may
   * join, "player" is the player's own line; either way the first reads leave before it is up.
   */
  line?: 'rooms' | 'player'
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
  // Its rooms tell of what it lists, and not of new games.
  'board league': { line: 'rooms', changes: ['markets'], isLive: () => true },
  // Nobody pushes it, and what the player offers is taken off it: both are to be of the same moment.
  'board popular': {
    news: ['ending'],
    changes: ['markets'],
    follows: ['portfolioV2'],
    isLive: () => true,
  },
  orderbook: { line: 'rooms', news: ['orderbook'] },
  // An order is refused when its game has ended, and nobody here has heard of that yet.
  'contest event': {
    line: 'rooms',
    news: ['ending'],
    changes: ['markets', 'order'],
    isLive: hasUnfinished,
  },
  // Of matches and tournaments no score is shown: it is enough to hear of their end. Only those put off may go on.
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

  // What the player has on it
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
  // What is sold out stands there too, though its outcome may still be in the books.
  portfolioHistory: { follows: ['portfolioV2'] },
  'portfolio contests': {
    isLive: (games: { status?: string }[]) => games.some(isUnfinished),
  },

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
  // What comes in on another device counts against the player's own limits, too.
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
  // Both stand on one page: who joins, buys or is paid is in the one as soon as in the other.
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
  // Anyone opens contests on a game at any time.
  engagementsForContest: { changes: ['contest'], isLive: () => true },
  engagementCode: {},
  'flash quote': {},
  // A game that starts takes no more picks.
  'pickboard events': { isLive: (games: { status?: string }[]) => games.some(isUnfinished) },
  'create tradedLines': { changes: ['order'] },

  // The player
  // Nobody pushes what the player changes on another device.
  'auth me': {
    news: ['account'],
    changes: ['identity'],
    awaitedBy: ['profile', 'reward'],
    isLive: () => true,
  },
  'referral mine': { follows: ['auth me'], awaitedBy: ['reward'] },
  'referral code': {},
  settings: { changes: ['setting', 'preference'] },
  // The service sees for itself what ends some of the tips.
  guidance: { changes: ['challenge', 'hiding'] },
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
  // The count in an answer may be older than one that was pushed meanwhile.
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
  // People talk there at any time.
  'social thread': { changes: ['block', 'comment', 'reaction'], isLive: () => true },
  'social privacy': { changes: ['block', 'group', 'farewell', 'sharing'] },
  'social hidden-orders': { patchedBy: ['hiding'] },
  // Groups end, and let their members go, at any time.
  'groups mine': {
    changes: ['block', 'group', 'farewell', 'groupContest'],
    isLive: () => true,
  },
  // Whoever has left sees the page until it has gone. A refusal may mean that the group is no more.
  'groups one': {
    changes: ['block', 'group', 'groupContest'],
    patchedBy: ['farewell'],
    isLive: 'groups members',
  },
  // People come, go and get other roles at any time.
  'groups members': { changes: ['block', 'group'], isLive: () => true },
  'groups standings': {
    changes: ['block', 'contest', 'group', 'groupContest'],
    isLive: 'groups engagements',
  },
  // Any member adds contests at any time.
  'groups engagements': {
    changes: ['block', 'contest', 'groupContest'],
    isLive: () => true,
  },
  'groups code': { changes: ['block', 'group', 'farewell', 'groupContest'] },
  'groups people': { changes: ['follow', 'block', 'group', 'farewell'] },
  'players search': { changes: ['block'] },
  'players bulk': { changes: ['profile'] },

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

function hasUnfinished({ events = [] }: { events?: SportsEvent[] }): boolean {
  return events.some(isUnfinished)
}

/** The player may finish the link there at any time. */
function isAtBank({ status }: PaymentAccount): boolean {
  return status === 'redirect'
}

/** Also before its start: a game may begin early, or be put off and played after all. */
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

/** Entries close, and the picks of a bracket. */
function closingsOf({ engagement, detail }: Partial<EngagementDetail<'bracket'>>): DateValue[] {
  return [engagement?.close_datetime ?? engagement?.scheduled_datetime, detail?.picks_lock_at]
}
