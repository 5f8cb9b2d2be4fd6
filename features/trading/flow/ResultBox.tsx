/*
 * Draws the figures of an order outcome: first what has filled, then what still rests, the
 * position and the potential winnings, where the outcome has them. The outcome's own prices are in
 * cents and are formatted here, while `restingPrice` arrives ready to show.
 */
import { formatContracts } from '@quorvex/exchange/money'
import { formatOdds, useOddsFormat } from '@quorvex/exchange/odds'
import type { OrderOutcome } from '@quorvex/exchange/orders'
import { Box, Divider, HStack, MoneyText, Text } from '@quorvex/ui'
import type { ReactNode } from 'react'

type ResultBoxProps = {
  outcome: OrderOutcome
  /**
   * Also decides the unit of `restingAmount`: a number of contracts for a sale, money for a buy.
   */
  isSale: boolean
  /** The formatted price of the part that rests on the book. */
  restingPrice: string
}

/** The amounts and prices of an order that has filled at least in part. */
export function ResultBox({ outcome, isSale, restingPrice }: ResultBoxProps) {
  const format = useOddsFormat()
  // Odds are formatted from a price in dollars, so 55 cents is passed on as 0.55.
  const formatPrice = (cents: number) => formatOdds(cents / 100, format)
  const {
    filledAmount,
    restingAmount,
    filledPriceCents,
    contractsSold,
    contracts,
    positionPriceCents,
    potentialWinnings,
  } = outcome
  // A missing or zero value makes this falsy, and the row then falls back to plain "Sold" or
  // "Filled". That fallback needs `||`, because `??` would let a 0 through as the label.
  const fillLabel = isSale
    ? contractsSold && `Sold · ${formatContracts(contractsSold)}`
    : filledPriceCents && `Filled at ${formatPrice(filledPriceCents)}`
  // Without a position price, the row shows just the number of contracts.
  const costText = positionPriceCents ? ` @ ${formatPrice(positionPriceCents)}` : ''

  return (
    <Box padding="md" gap="sm" radius="md" background="surfaceMuted" style={{ width: '100%' }}>
      <Row label={fillLabel || (isSale ? 'Sold' : 'Filled')}>
        <MoneyText amount={filledAmount} />
      </Row>
      {restingAmount > 0 && (
        <Row label={`Still ${isSale ? 'offered' : 'working'} at ${restingPrice}`}>
          {isSale ? (
            <Text variant="num">{formatContracts(restingAmount)}</Text>
          ) : (
            <MoneyText amount={restingAmount} />
          )}
        </Row>
      )}
      {contracts !== undefined && (
        <>
          <Divider />
          <Row label={isSale ? 'Position left' : 'Position'}>
            <Text variant="num">{formatContracts(contracts) + costText}</Text>
          </Row>
        </>
      )}
      {potentialWinnings !== undefined && (
        <Row label="To win">
          <MoneyText amount={potentialWinnings} />
        </Row>
      )}
    </Box>
  )
}

function Row({ label, children }: { label: string; children: ReactNode }) {
  return (
    <HStack justify="space-between">
      <Text variant="caption" color="textSecondary" style={{ flex: 1 }}>
        {label}
      </Text>
      {children}
    </HStack>
  )
}
