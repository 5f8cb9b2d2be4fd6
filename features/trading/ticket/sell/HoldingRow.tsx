/*
 * Renders the player's holding as one chip with its size and cost per contract, and below it a
 * chip for each share that `saleChoices` offers. It keeps no state: a press hands the choice's
 * text and Max flag to `onChoose`, and the parent passes them back as `text` and `isMax` to mark
 * the selected chip.
 */
import { formatOdds } from '@quorvex/exchange/odds'
import type { SellablePart } from '@quorvex/exchange/orders'
import type { OddsFormat } from '@quorvex/frame/player'
import { Chip, HStack, VStack } from '@quorvex/ui'
import { saleChoices } from './selling'

type HoldingRowProps = {
  held: SellablePart
  format: OddsFormat
  text: string
  /**
   * Matching text isn't enough to mark the Max chip as selected; this must be true as well.
   */
  isMax: boolean
  onChoose: (text: string, isMax: boolean) => void
}

/** Shows how many contracts the player holds, with buttons to sell a common share of them. */
export function HoldingRow({ held, format, text, isMax, onChoose }: HoldingRowProps) {
  const contracts = held.contracts.toFixed(2)
  const cost = formatOdds(held.basis, format)
  return (
    <VStack gap="sm" align="center">
      <Chip
        label={`${contracts} held @ ${cost}`}
        accessibilityLabel={`You hold ${contracts} contracts at ${cost}`}
      />
      <HStack gap="sm">
        {saleChoices(held.contracts).map(choice => (
          <Chip
            key={choice.label}
            size="sm"
            label={choice.label}
            accessibilityLabel={choice.isMax ? 'Sell all' : `Sell ${choice.label}`}
            disabled={choice.text === ''}
            selected={choice.text !== '' && choice.text === text && (isMax || !choice.isMax)}
            onPress={() => onChoose(choice.text, choice.isMax)}
          />
        ))}
      </HStack>
    </VStack>
  )
}
