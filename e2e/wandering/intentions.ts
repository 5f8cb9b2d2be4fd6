import type { Chance } from './random'
import type { Control } from './sight'
import type { Moved } from './writes'

/** A player's goal, and the labels of the controls that lead there. The last step comes first. */
export type Intention = {
  wants: string
  weight: number
  /**
   * The name under which writes.ts counts what the player then does. Players prefer goals that were reached
   * less often.
   */
  does?: string
  /** The page on which the player may start, as if they had followed a link. */
  from?: string
  steps: RegExp[]
}

const TAB = (name: string) => new RegExp(`^${name}$`)
const YOU = /^You\b/
const WALLET = /Open your wallet|^(Open w|Set up your w|W)allet/
const PRICE = / at \d+ cents/
const STAKE = /unit size|^Raise the amount/
const JOIN = /^(Join|Add funds)\b/

export const SIGNING_IN: Intention = {
  wants: 'to sign in',
  weight: 1,
  from: '/sign-in',
  steps: [/^Sign in$/, /^Password/, /^Username/, /^(Sign in|Log in)/],
}

export const INTENTIONS: Intention[] = [
  {
    wants: 'to buy',
    does: 'orders',
    weight: 4,
    from: '/markets/[contest_id]',
    steps: [/^Swipe to/, STAKE, PRICE, /^View (game|market)/, TAB('Markets')],
  },
  {
    wants: 'to sell',
    does: 'sales',
    weight: 4,
    from: '/portfolio',
    steps: [/^Swipe to/, /^Sell (all|\d)/, /^Sell position/, /\d @ /, /At stake/, TAB('Portfolio')],
  },
  {
    wants: 'to cancel an order',
    does: 'cancellations',
    weight: 3,
    from: '/portfolio',
    steps: [/^Cancel (order|\d)/, /^Cancel working/, /· working/, TAB('Portfolio')],
  },
  {
    wants: 'to play a contest',
    does: 'entries',
    weight: 4,
    from: '/contests/[engagement_key]',
    steps: [
      /^(Pay|Join|Save|Submit|Buy|Bid|Place|Lock|Confirm)\b/,
      /^(They|Seven|Six|Row)|^\d|to win|to cover|over |under |^Z5|Your (stake|answer)|Opens at/i,
      /competition \d|squares \d|bracket \d|calcutta \d|flash \d|poll \d|^View/i,
      /^Discover|^Browse contests/,
      TAB('Contests'),
    ],
  },
  {
    wants: 'to bid for squares',
    does: 'bids for squares',
    weight: 3,
    from: '/contests/[squares]',
    steps: [
      /^(Bid \S\d|Place sealed)/,
      /^Review bids/,
      /^Row \d+, column/,
      /^squares \d/,
      TAB('Contests'),
    ],
  },
  {
    wants: 'to bid for a team in an auction',
    does: 'calcutta bids',
    weight: 3,
    from: '/contests/[calcutta]',
    steps: [/^Place bid/, /Opens at|High bid/, JOIN, /^calcutta \d/, TAB('Contests')],
  },
  {
    wants: 'to stake on an answer',
    does: 'flash stakes',
    weight: 3,
    from: '/contests/[flash]',
    steps: [/ returns /, /^Z\d+$/, /^flash \d/, TAB('Contests')],
  },
  {
    wants: 'to enter a bracket',
    weight: 3,
    from: '/contests/[bracket]',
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
    wants: 'to create a contest',
    does: 'opened contests',
    weight: 4,
    from: '/contests/create',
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
    wants: 'to deposit money',
    does: 'deposits',
    weight: 3,
    from: '/wallet',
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
    wants: 'to withdraw money',
    does: 'withdrawals',
    weight: 3,
    from: '/wallet',
    steps: [/^Confirm$/, /^PIN/, /^Withdraw \$/, /^\$\d+|^Amount|^(All|Max)/, /^Withdraw$/, WALLET],
  },
  {
    wants: 'to find people',
    weight: 2,
    steps: [
      /^(Follow|Post|Send|Like|Report|Join)\b/,
      /^Say something|comment|^Chat|^Wall|^@|search/i,
      /^(Activity|Groups|Find friends|Following|Followers)/,
      YOU,
    ],
  },
  {
    wants: 'to challenge somebody',
    does: 'challenges',
    weight: 4,
    from: '/h2h/[opponent_id]',
    steps: [/^Swipe to/, STAKE, PRICE, /^View (game|market)/, /^Challenge \S/, TAB('Markets')],
  },
  {
    wants: 'to accept a challenge',
    does: 'accepted challenges',
    weight: 2,
    from: '/h2h',
    steps: [/^(Confirm ·|Accept)/, /Respond\.$/, /^(Challenges|Activity)/, YOU],
  },
  {
    wants: 'to take a parlay',
    does: 'parlays',
    weight: 3,
    from: '/markets/parlays',
    steps: [/^(Take|House) it$/, /^(Take|House) this parlay/, /parlays/i, TAB('Markets')],
  },
  {
    wants: 'to read about something',
    weight: 2,
    steps: [
      /guide|how |limits|privacy|password|odds|rules|learn/i,
      /^(Account|Settings|Notifications|History|Trading history|Rules|Details)/,
      YOU,
    ],
  },
]

/**
 * Chooses the player's next goal. A goal without `does` has no write to count, so it counts as reached at
 * once.
 */
export function nextIntention(chance: Chance, moved: Moved): Intention {
  const timesOf = ({ does, wants }: Intention) => moved.get(does ?? wants) ?? 0
  const next = chance.pick(INTENTIONS, each => each.weight / (1 + timesOf(each)))
  if (!next.does) moved.set(next.wants, 1 + timesOf(next))
  return next
}

/**
 * Returns the controls that bring the player closer to the goal, mostly those of the latest possible step.
 * Now and then it returns those of an earlier step, because a form may have several fields to fill in.
 * Controls that are already selected or filled in are mostly left out, and so is the first step if the player
 * is already on the right page.
 */
export function nextFor(
  { steps, from = '/[' }: Intention,
  controls: Control[],
  path: string,
  chance: Chance,
): Control[] {
  const [root = ''] = from.split('/[')
  const isThere = root !== '' && (path.startsWith(`${root}/`) || path === from)
  const isAgain = chance.happens(0.1)
  const left = controls.filter(({ isDone }) => isAgain || !isDone)
  const ways = (isThere ? steps.slice(0, -1) : steps)
    .map(words => left.filter(({ name }) => words.test(name)))
    .filter(way => way.length > 0)
  return ways.find(() => chance.happens(0.8)) ?? ways[0] ?? []
}
