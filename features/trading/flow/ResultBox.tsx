import { contractsText } from '@quorvex/exchange/money'
import { formatOdds, useOddsFormat } from '@quorvex/exchange/odds'
import type { OrderOutcome } from '@quorvex/exchange/orders'
import { Box, Divider, HStack, MoneyText, Text } from '@quorvex/ui'
import type { ReactNode } from 'react'

type ResultBoxProps = {
  outcome: OrderOutcome
  isSale: boolean
  /** The formatted price of the part that rests on the book. */
  asked: string
}

/** The amounts and prices of an order that has filled at least in part. */
export function ResultBox({ outcome, isSale, asked }: ResultBoxProps) {
  const format = useOddsFormat()
  const priced = (cents: number) => formatOdds(cents / 100, format)
  const {
    filledAmount,
    restingAmount,
    filledPriceCents,
    contractsSold,
    contracts,
    positionPriceCents,
    potentialWinnings,
  } = outcome
  const fill = isSale
    ? contractsSold && `Sold · ${contractsText(contractsSold)}`
    : filledPriceCents && `Filled at ${priced(filledPriceCents)}`
  const cost = positionPriceCents ? ` @ ${priced(positionPriceCents)}` : ''

  return (
    <Box padding="md" gap="sm" radius="md" background="surfaceMuted" style={{ width: '100%' }}>
      <Row label={fill || (isSale ? 'Sold' : 'Filled')}>
        <MoneyText amount={filledAmount} />
      </Row>
      {restingAmount > 0 && (
        <Row label={`Still ${isSale ? 'offered' : 'working'} at ${asked}`}>
          {isSale ? (
            <Text variant="num">{contractsText(restingAmount)}</Text>
          ) : (
            <MoneyText amount={restingAmount} />
          )}
        </Row>
      )}
      {contracts !== undefined && (
        <>
          <Divider />
          <Row label={isSale ? 'Position left' : 'Position'}>
            <Text variant="num">{contractsText(contracts) + cost}</Text>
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
