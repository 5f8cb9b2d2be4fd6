import type { Chance } from './random'
import type { Control } from './visiblePage'
import type { WriteCounts } from './writes'

/** A player's goal, and the labels of the controls that lead there. The last step comes first. */
export type Goal = {
  description: string
  weight: number
  /**
   * The name under which writes.ts counts the writes that reach this goal. Players prefer
   * goals that were reached less often.
   */
  countedAs?: string
  /** The page on which the player may start, as if they had followed a link. */
  startPath?: string
  steps: RegExp[]
}

const TAB = (name: string) => new RegExp(`^${name}$`)
const YOU = /^You\b/
const WALLET = /Open your wallet|^(Open w|Set up your w|W)allet/
const PRICE = / at \d+ cents/
const STAKE = /unit size|^Raise the amount/
const JOIN = /^(Join|Add funds)\b/

export const SIGN_IN_GOAL: Goal = {
  description: 'to sign in',
  weight: 1,
  startPath: '/sign-in',
  steps: [/^Sign in$/, /^Password/, /^Username/, /^(Sign in|Log in)/],
}

export const GOALS: Goal[] = [
  {
    description: 'to buy',
    countedAs: 'orders',
    weight: 4,
    startPath: '/markets/[contest_id]',
    steps: [/^Swipe to/, STAKE, PRICE, /^View (game|market)/, TAB('Markets')],
  },
  {
    description: 'to sell',
    countedAs: 'sales',
    weight: 4,
    startPath: '/portfolio',
    steps: [/^Swipe to/, /^Sell (all|\d)/, /^Sell position/, /\d @ /, /At stake/, TAB('Portfolio')],
  },
  {
    description: 'to cancel an order',
    countedAs: 'cancellations',
    weight: 3,
    startPath: '/portfolio',
    steps: [/^Cancel (order|\d)/, /^Cancel working/, /· working/, TAB('Portfolio')],
  },
  {
    description: 'to play a contest',
    countedAs: 'entries',
    weight: 4,
    startPath: '/contests/[engagement_key]',
    steps: [
      /^(Pay|Join|Save|Submit|Buy|Bid|Place|Lock|Confirm)\b/,
      /^(They|Seven|Six|Row)|^\d|to win|to cover|over |under |^Z5|Your (stake|answer)|Opens at/i,
      /competition \d|squares \d|bracket \d|calcutta \d|flash \d|poll \d|^View/i,
      /^Discover|^Browse contests/,
      TAB('Contests'),
    ],
  },
  {
    description: 'to bid for squares',
    countedAs: 'bids for squares',
    weight: 3,
    startPath: '/contests/[squares]',
    steps: [
      /^(Bid \S\d|Place sealed)/,
      /^Review bids/,
      /^Row \d+, column/,
      /^squares \d/,
      TAB('Contests'),
    ],
  },
  {
    description: 'to bid for a team in an auction',
    countedAs: 'calcutta bids',
    weight: 3,
    startPath: '/contests/[calcutta]',
    steps: [/^Place bid/, /Opens at|High bid/, JOIN, /^calcutta \d/, TAB('Contests')],
  },
  {
    description: 'to stake on an answer',
    countedAs: 'flash stakes',
    weight: 3,
    startPath: '/contests/[flash]',
    steps: [/ returns /, /^Z\d+$/, /^flash \d/, TAB('Contests')],
  },
  {
    description: 'to enter a bracket',
    weight: 3,
    startPath: '/contests/[bracket]',
    steps: [
      /^(Pay|Save picks)/,
      /^\d+ [A-Z]/,
      /^(Start a|Add another) bracket/,
      JOIN,
      /^bracket \d/,
      TAB('Contests'),
    ],
  },
  {
    description: 'to create a contest',
    countedAs: 'opened contests',
    weight: 4,
    startPath: '/contests/create',
    steps: [
      /^(Create & open|Retry)/,
      /^(Name|Description)$/,
      /^Add all/,
      /^Continue$/,
      /\d markets?$|\d:\d\d [AP]M/,
      /^(Pick'em|Wager|Auction Squares)/,
      /^Create$/,
      TAB('Contests'),
    ],
  },
  {
    description: 'to deposit money',
    countedAs: 'deposits',
    weight: 3,
    startPath: '/wallet',
    steps: [
      /^Deposit \$/,
      /authorised user/,
      /^Security code|PIN/,
      /^\$\d+|^Amount/,
      /^(Deposit|Add funds)$/,
      WALLET,
    ],
  },
  {
    description: 'to withdraw money',
    countedAs: 'withdrawals',
    weight: 3,
    startPath: '/wallet',
    steps: [/^Confirm$/, /^PIN/, /^Withdraw \$/, /^\$\d+|^Amount|^(All|Max)/, /^Withdraw$/, WALLET],
  },
  {
    description: 'to find people',
    weight: 2,
    steps: [
      /^(Follow|Post|Send|Like|Report|Join)\b/,
      /^Say something|comment|^Chat|^Wall|^@|search/i,
      /^(Activity|Groups|Find friends|Following|Followers)/,
      YOU,
    ],
  },
  {
    description: 'to challenge somebody',
    countedAs: 'challenges',
    weight: 4,
    startPath: '/h2h/[opponent_id]',
    steps: [/^Swipe to/, STAKE, PRICE, /^View (game|market)/, /^Challenge \S/, TAB('Markets')],
  },
  {
    description: 'to accept a challenge',
    countedAs: 'accepted challenges',
    weight: 2,
    startPath: '/h2h',
    steps: [/^(Confirm ·|Accept)/, /Respond\.$/, /^(Challenges|Activity)/, YOU],
  },
  {
    description: 'to take a parlay',
    countedAs: 'parlays',
    weight: 3,
    startPath: '/markets/parlays',
    steps: [/^(Take|House) it$/, /^(Take|House) this parlay/, /parlays/i, TAB('Markets')],
  },
  {
    description: 'to read about something',
    weight: 2,
    steps: [
      /guide|how |limits|privacy|password|odds|rules|learn/i,
      /^(Account|Settings|Notifications|History|Trading history|Rules|Details)/,
      YOU,
    ],
  },
]

/**
 * Chooses the player's next goal. A goal without `countedAs` has no write that could be counted, so it
 * counts as reached as soon as it is chosen.
 */
export function chooseGoal(chance: Chance, writeCounts: WriteCounts): Goal {
  const countOf = ({ countedAs, description }: Goal) =>
    writeCounts.get(countedAs ?? description) ?? 0
  const next = chance.pick(GOALS, each => each.weight / (1 + countOf(each)))
  if (!next.countedAs) writeCounts.set(next.description, 1 + countOf(next))
  return next
}

/**
 * Returns the controls that bring the player closer to the goal. Mostly, these belong to the
 * latest step that is possible now. Sometimes they belong to an earlier step, because a form
 * may have several fields to fill in.
 *
 * Controls that are already selected or filled in are mostly left out. The first step is left out if the
 * player is already on the right page.
 */
export function controlsTowards(
  { steps, startPath = '/[' }: Goal,
  controls: Control[],
  path: string,
  chance: Chance,
): Control[] {
  const [root = ''] = startPath.split('/[')
  const isOnPage = root !== '' && (path.startsWith(`${root}/`) || path === startPath)
  const includesDone = chance.happens(0.1)
  const candidates = controls.filter(({ isDone }) => includesDone || !isDone)
  const controlsByStep = (isOnPage ? steps.slice(0, -1) : steps)
    .map(label => candidates.filter(({ name }) => label.test(name)))
    .filter(matching => matching.length > 0)
  return controlsByStep.find(() => chance.happens(0.8)) ?? controlsByStep[0] ?? []
}
