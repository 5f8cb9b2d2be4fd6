/*
 * Shows the best bid in the player's odds format, or a message if there is none.
 */
import { formatOdds } from '@quorvex/exchange/odds'
import type { OddsFormat } from '@quorvex/frame/player'
import { HStack, Text, VStack } from '@quorvex/ui'

/**
 * A `price` of 0 means that there is no bid. `isClosed` matters only then: it drops the advice to
 * switch to a limit sale. With a bid, the price shows whether or not the contest is closed.
 */
type BestBidProps = { price: number; isClosed: boolean; format: OddsFormat }

/** Shows the price that a market sale would get. */
export function BestBid({ price, isClosed, format }: BestBidProps) {
  return (
    <VStack gap="xs">
      <Text variant="caption" color="textSecondary">
        Best bid
      </Text>
      {price > 0 ? (
        <HStack gap="sm" align="baseline">
          <Text variant="numLg" color="primary">
            {formatOdds(price, format)}
          </Text>
          <Text variant="caption" color="textSecondary" style={{ flex: 1 }}>
            sells now at this or better
          </Text>
        </HStack>
      ) : (
        <Text color="textSecondary">
          {isClosed
            ? 'No one is bidding any more.'
            : 'No one is bidding right now. Switch to a limit sale to name your ask.'}
        </Text>
      )}
    </VStack>
  )
}
