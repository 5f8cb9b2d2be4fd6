import { formatMaxPrice, formatOdds } from '@quorvex/exchange/odds'
import type { OddsFormat } from '@quorvex/frame/player'
import { formatMoney, HStack, Icon, Text, VStack } from '@quorvex/ui'
import { useRef } from 'react'
import { View } from 'react-native'
import type { BuyTerms } from './buying'

type MarketPriceProps = {
  terms: BuyTerms
  /** Dollars offered at this price, whichever balance the player trades with. */
  available: number
  format: OddsFormat
  /** Opens an explanation below the given view: why the order may pay more than this price. */
  onExplain: (price: View) => void
}

/** Shows the price of a market order, and the maximum that it may pay. */
export function MarketPrice(props: MarketPriceProps) {
  const { terms, available, format, onExplain } = props
  const line = useRef<View>(null)
  const { price, ceiling, hasCollar } = terms
  const upTo = formatMaxPrice(ceiling, format)
  return (
    <VStack gap="xs">
      <HStack justify="space-between" style={{ flexWrap: 'wrap' }}>
        <Text variant="caption" color="textSecondary">
          Market price
        </Text>
        {available > 0 && (
          <Text variant="caption" color="textSecondary">
            {`${formatMoney(available)} available`}
          </Text>
        )}
      </HStack>
      {price > 0 ? (
        <View ref={line}>
          <HStack gap="sm" align="baseline">
            <Text variant="numLg" color="primary">
              {formatOdds(price, format)}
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
                onPress={() => line.current && onExplain(line.current)}
              />
            )}
          </HStack>
        </View>
      ) : (
        <Text color="textSecondary">
          Nothing is resting here right now. Switch to a limit order to name your price.
        </Text>
      )}
    </VStack>
  )
}
