/*
 * Holds the texts of the guide as data, in the same shape as the tips. The list page shows the
 * array in its written order, and the topic page finds a single entry through the map built from
 * it at the end. The ids are also used from outside: they are part of the guide's routes, and tips
 * name them in learnMore, which is a plain string. The type checker will not notice a renamed id,
 * and the tip's link would then end at the message for a missing guide. The price limits in the
 * first topic come from the exchange's constants, so that text follows them.
 */
import { MAX_PRICE_CENTS, MIN_PRICE_CENTS } from '@quorvex/exchange/money'
import type { GuidanceItem } from '../items'

/**
 * Joins the paragraphs with an empty line, the same separator at which the topic page splits them
 * again: three paragraphs become one body with two separators, and then three texts. A paragraph
 * must not contain an empty line itself, or it would be shown as two. The const assertion keeps
 * kind as the literal 'topic', since a plain string would not fit GuidanceItem. The priority does
 * not sort anything here, so a new topic also has to be put in the right place in the array.
 */
const topic = (id: string, priority: number, title: string, paragraphs: string[]) =>
  ({ id, kind: 'topic', version: 1, priority, title, body: paragraphs.join('\n\n') }) as const

/** The topics of the guide, the most important first. */
export const TOPICS: GuidanceItem[] = [
  topic('prices', 100, 'Prices and contracts', [
    `Every outcome has a price between ${MIN_PRICE_CENTS}¢ and ${MAX_PRICE_CENTS}¢. Read it as a chance: 62¢ means that players think it is about 62% likely.`,
    'A contract pays $1.00 if the outcome happens and nothing if it does not. Buy it at 62¢ and a win earns you 38¢, a loss costs you the 62¢.',
    'The two sides of a market add up to about a dollar, because somebody else is always on the other side. That is another player, never a house.',
  ]),
  topic('market-vs-limit', 90, 'Taking a price, or setting one', [
    'A market order takes a price that is already on the book. It fills at once, as far as there is money at that price.',
    'A limit order names your own price. It waits on the book until another player takes it or it expires, and you can cancel it from Portfolio at any time.',
    'A limit order that nobody takes costs nothing: the money that was held for it comes back to you.',
  ]),
  topic('selling', 80, 'Selling a position back', [
    'You can sell a position at any time until the game ends, at the price the market pays for it then.',
    'Selling early takes a smaller profit, or keeps a loss from growing: who wins no longer matters to what you have sold.',
    'A head-to-head cannot be sold back: it stays between you and the other player until the game is over.',
  ]),
  topic('expiry', 70, 'Expiry and cancelling', [
    'Every order has an expiry. When it is reached, what has not filled stops waiting and the money held for it is free again.',
    'You can cancel a working order earlier, from Portfolio or on the order’s own page.',
    'An order may fill in part. Your portfolio then shows both: the position you hold and the rest that still waits.',
  ]),
  topic('portfolio', 60, 'Positions and working orders', [
    'A working order is money you have committed but not put at risk yet: nobody has taken the other side.',
    'A position is money at risk. It stays so until the game is decided or you sell.',
    'On the board, a ring marks an outcome you have a working order on, and a solid dot one you hold a position in.',
  ]),
  topic('promo-vs-cash', 55, 'Promo bucks and cash', [
    'Promo bucks trade like cash, but a fill uses them up and they cannot be withdrawn. What you win with them is cash.',
    'Cash comes from deposits and winnings and can be withdrawn. Verifying your identity unlocks it.',
    'When an order does not fill, the money goes back to where it came from: promo bucks to promo bucks, cash to cash.',
  ]),
  topic('contests', 50, 'Contests', [
    'Pick’em: choose winners from a list of games. The most correct picks win, or the best return when picks carry a stake.',
    'Squares: buy squares on a ten by ten board. At the end of each period the last digits of the score pick the winning square.',
    'Brackets: call every round of a tournament before it begins. Later rounds count for more.',
    'Calcutta: bid for the teams of a tournament. The further your team goes, the larger your share of the pot.',
    'Any of these can be run for a group, and counts toward the group’s standings.',
  ]),
  topic('groups', 45, 'Groups', [
    'A group is a lasting circle of players that contests can belong to.',
    'Anyone with the invite link or the code can join. Owners and admins run contests, look after members and change the settings.',
    'Every settled contest of the group adds to its all-time table.',
  ]),
  topic('h2h', 40, 'Head-to-head', [
    'A head-to-head is a price aimed at one player by name. Nobody else can take it.',
    'The other player accepts or declines until it expires. Once accepted, both stakes are held until the game is settled.',
    'A head-to-head cannot be sold back early.',
  ]),
  topic('record-privacy', 35, 'Your record, and who can see it', [
    'Your record is made of settled positions only. Open trades never count.',
    'Calibration compares the prices you paid with what happened: of the outcomes you bought around 60¢, about 60% should have come true.',
    'You choose who sees your trades: everyone, your followers or nobody. You can also hide a single trade. It still counts in your record.',
  ]),
]

/**
 * Built once, when the module loads. Ids have to be unique: of two topics with the same id the map
 * keeps the later one, while the list would show both and open that one from either row.
 */
export const TOPIC_BY_ID = new Map(TOPICS.map(each => [each.id, each]))
