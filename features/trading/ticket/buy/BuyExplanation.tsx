/*
 * Explains, in a floating panel, either how far a market order may fill past the shown price or
 * why an order splits. `explanationFor` builds the text from the current order, and
 * `BuyExplanation` displays that text below the anchor of the question. The caller must therefore
 * ask for the text first and render the panel only if there is one.
 */
import { formatMaxPrice, formatOdds } from '@quorvex/exchange/odds'
import { BALANCE_LABELS, formatMoneyWithMark } from '@quorvex/frame/balance'
import { formatMoney, Text } from '@quorvex/ui'
import { Pressable, type View } from 'react-native'
import { Explanation } from '../Explanation'
import { formatCollar } from './formatCollar'
import type { useBuy } from './useBuy'

/** What the player wants explained, and the view below which the explanation opens. */
export type Question = { about: 'collar' | 'split'; anchor: View }

type Buy = ReturnType<typeof useBuy>

type BuyExplanationProps = {
  question: Question
  text: string
  buy: Buy
  /** Switches to a limit order. */
  onLimit: () => void
  onClose: () => void
}

export function BuyExplanation({ question, text, buy, onLimit, onClose }: BuyExplanationProps) {
  // The link to a limit order goes with the collar text only, and is left out when `isPractice` is
  // set.
  const { isPractice, terms, format } = buy
  return (
    <Explanation anchor={question.anchor} onClose={onClose}>
      <Text variant="caption" color="textSecondary">
        {text}
      </Text>
      {question.about === 'collar' && !isPractice && (
        <Pressable role="button" onPress={onLimit} hitSlop={12}>
          <Text variant="caption" color="link">
            {`Want a hard ceiling at ${formatOdds(terms.price, format)}? Place a limit order`}
          </Text>
        </Pressable>
      )}
    </Explanation>
  )
}

/** Returns undefined if the question no longer applies because the order has changed. */
export function explanationFor({ about }: Question, buy: Buy): string | undefined {
  if (about === 'split') return explainSplit(buy)
  // Both checks matter: a switch to a limit order, or new terms without a collar, ends this
  // explanation even while the question is still set.
  return buy.isMarket && buy.terms.hasCollar ? explainCollar(buy) : undefined
}

function explainCollar({ terms: { price, ceiling }, collarPct, format }: Buy): string {
  return `Prices move in real time, so the price showing now may already be taken by the time this reaches the server. Rather than leave you without a position, a market order keeps filling past ${formatOdds(price, format)}, ${formatMaxPrice(ceiling, format)} (${formatCollar(collarPct)}). It never pays more than that.`
}

/**
 * The resting part is described as an offer of the opposite outcome, so its price is the
 * complement: with a price of 0.6, it rests at 0.4. Without a collar, the last entry is `false`,
 * and the filter drops it so that the word "false" doesn't end up in the joined text.
 */
function explainSplit({ split, terms, balanceKind, collarPct, format }: Buy): string | undefined {
  if (!split) return undefined
  const { mark } = BALANCE_LABELS[balanceKind]
  const { price, ceiling, hasCollar } = terms
  return [
    `There is only ${formatMoney(split.offered)} resting at this price right now, so ${formatMoneyWithMark(split.fills, mark)} of your order fills immediately.`,
    `The other ${formatMoneyWithMark(split.rests, mark)} becomes your own offer on the other side, at ${formatOdds(1 - price, format)}. It works until someone takes it or it expires, and you can cancel it any time from your portfolio.`,
    hasCollar &&
      `It keeps its ${formatCollar(collarPct)} collar while it rests, so it can still fill ${formatMaxPrice(ceiling, format)}.`,
  ]
    .filter(Boolean)
    .join('\n\n')
}
