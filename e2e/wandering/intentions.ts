import type { Chance } from './random'
import type { Control } from './sight'

/** What a player wants, and the names of what leads there: the last step first. */
export type Intention = {
  wants: string
  weight: number
  /** Where somebody may have sent them, to begin with. */
  from?: string
  steps: RegExp[]
}

const TAB = (name: string) => new RegExp(`^${name}$`)
const YOU = /^You\b/
const WALLET = /Open your wallet|^Wallet/
const CONTINUE = /^(Continue|Next|Done|Got it|Save)/

export const INTENTIONS: Intention[] = [
  {
    wants: 'to buy',
    weight: 6,
    from: '/markets/[contest_id]',
    steps: [
      /^Swipe to place/,
      /unit size|Raise the amount|^\+\$/,
      / at \d+ cents|to win|to cover|over |under /i,
      /^View (game|market)/,
      TAB('Markets'),
    ],
  },
  {
    wants: 'to sell',
    weight: 3,
    steps: [/^Swipe to (sell|place)/, /^(Sell|Max|All)\b/, /position|contracts/i, TAB('Portfolio')],
  },
  {
    wants: 'to cancel an order',
    weight: 3,
    steps: [/^Cancel/, /order|working|resting/i, TAB('Portfolio')],
  },
  {
    wants: 'to play a contest',
    weight: 6,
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
    wants: 'to make a contest',
    weight: 2,
    steps: [
      /^(Open|Create contest|Pay|Publish)/,
      CONTINUE,
      /name|title|select|add /i,
      /^(Pick'em|Squares|Bracket|Calcutta|Flash|Trivia)/,
      /^Create/,
      TAB('Contests'),
    ],
  },
  {
    wants: 'to put money in',
    weight: 3,
    from: '/wallet',
    steps: [/^Deposit \$/, /^Security code|PIN/i, /^\$\d+|^Amount/, /^Deposit|^Add funds/, WALLET],
  },
  {
    wants: 'to take money out',
    weight: 2,
    from: '/wallet',
    steps: [/^Withdraw \$/, /PIN/, /^\$\d+|^Amount|^All/, /^Withdraw|^Cash out/, WALLET],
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
    weight: 3,
    steps: [
      /^Swipe to challenge|^Accept/,
      /unit size|Raise the amount/,
      /^(Challenge|Respond|Find a game)/,
      /^(Challenges|Activity)/,
      YOU,
    ],
  },
  {
    wants: 'to find something out',
    weight: 2,
    steps: [
      /guide|how |limits|privacy|password|odds|rules|learn/i,
      /^(Account|Settings|Notifications|History|Trading history|Rules|Details)/,
      YOU,
    ],
  },
]

/**
 * What leads on from here, mostly what leads furthest: a form has several fields that wait. On the right
 * page already, nobody begins again.
 */
export function nextFor(
  { steps, from = '/[' }: Intention,
  controls: Control[],
  path: string,
  chance: Chance,
): Control[] {
  const [root = ''] = from.split('/[')
  const isThere = root !== '' && (path.startsWith(`${root}/`) || path === from)
  const ways = (isThere ? steps.slice(0, -1) : steps)
    .map(words => controls.filter(({ name }) => words.test(name)))
    .filter(way => way.length > 0)
  return ways.find(() => chance.happens(0.65)) ?? ways[0] ?? []
}
