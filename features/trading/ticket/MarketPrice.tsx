/*
 * Shows the price that a market order would get, with the money on offer at it and, where the
 * terms have a collar, how far the price may move. Everything shown is derived from the props at
 * each render; the only state is whether the longer explanation is open. With no price on offer, a
 * message takes the place of the price, and its wording depends on whether a limit order is
 * possible. The link in the explanation hands control back through `onLimit`.
 */
import { formatOdds } from '@quorvex/exchange/odds'
import type { OddsFormat } from '@quorvex/frame/player'
import { Box, formatMoney, HStack, Icon, Text, VStack } from '@quorvex/ui'
import { useState } from 'react'
import { Pressable } from 'react-native'
import type { BuyTerms } from './buy/buying'
import { ceilingWords, collarText } from './collar'

type MarketPriceProps = {
  terms: BuyTerms
  /** The player's setting, a fraction of a dollar. */
  collar: number
  /** How much is offered, in the balance that `mark` stands for. */
  available: number
  /**
   * Written in place of the dollar sign in the formatted available amount.
   */
  mark: string
  format: OddsFormat
  /** Absent where only a price that is offered can be had. */
  onLimit?: () => void
}

/** What a market order pays, and how far it may go. */
export function MarketPrice({ terms, collar, available, mark, format, onLimit }: MarketPriceProps) {
  // Survives a loss of the collar: the panel also requires `hasCollar`, so it hides while there is
  // none and comes back open if the collar returns.
  const [isExplained, setIsExplained] = useState(false)
  const { price, ceiling, hasCollar } = terms
  const priceText = formatOdds(price, format)
  // Shown only where `hasCollar` is set; otherwise the caption beside the price is "per share".
  const upTo = ceilingWords(ceiling, format)
  // With a string pattern, `replace` swaps only the first match, so this relies on a single dollar
  // sign in the formatted amount.
  const availableText = formatMoney(available).replace('$', mark)
  return (
    <VStack gap="xs">
      <HStack justify="space-between">
        <Text variant="caption" color="textSecondary">
          Market price
        </Text>
        {price > 0 && available > 0 && (
          <Text variant="caption" color="textSecondary">
            {`${availableText} available`}
          </Text>
        )}
      </HStack>
      {price > 0 ? (
        <HStack gap="sm" align="baseline">
          <Text variant="numLg" color="primary">
            {priceText}
          </Text>
          <Text variant="caption" color="textSecondary" style={{ flex: 1 }}>
            {hasCollar ? upTo : 'per share'}
          </Text>
          {hasCollar && (
            <Icon.Button
              icon="info"
              size={18}
              color="textSecondary"
              label={`Why it can fill ${upTo}`}
              reach={12}
              onPress={() => setIsExplained(!isExplained)}
            />
          )}
        </HStack>
      ) : (
        <Text color="textSecondary">
          {onLimit
            ? 'Nothing is resting here right now. Switch to a limit order to name your price.'
            : 'Nothing is on offer here right now, and Zelto Coins can’t wait for a price.'}
        </Text>
      )}
      {hasCollar && isExplained && (
        <Box padding="md" gap="sm" radius="md" background="surfaceMuted">
          <Text variant="caption" color="textSecondary">
            {`Prices move in real time, so the price showing now may already be taken by the time this reaches the server. Rather than leave you without a position, a market order keeps filling past ${priceText}, ${upTo} (${collarText(collar)}). It never pays more than that.`}
          </Text>
          {onLimit && (
            <Pressable role="button" onPress={onLimit} hitSlop={12}>
              <Text variant="caption" color="link">
                {`Want a hard ceiling at ${priceText}? Place a limit order`}
              </Text>
            </Pressable>
          )}
        </Box>
      )}
    </VStack>
  )
}
